namespace Tollaven;

/// <summary>Lets players rate the game where they got it.</summary>
public interface IReviewService
{
    /// <summary>False if there is no place to rate the game. Then nobody is asked.</summary>
    bool IsAvailable { get; }
    void Ask();
}
