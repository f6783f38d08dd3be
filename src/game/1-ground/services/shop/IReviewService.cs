namespace Tollaven;

/// <summary>Lets players rate the game where they got it.</summary>
public interface IReviewService
{
    /// <summary>Without a shop behind the game nobody is asked.</summary>
    bool IsAvailable { get; }
    void Ask();
}
