namespace Tollaven;

/// <summary>Lets players rate the game where they got it.</summary>
public interface IReviewService
{
    /// <summary>Without a shop behind the game nobody is asked.</summary>
    bool IsAvailable { get; }
    void Ask();
}

/// <summary>Tells what brought a new player here.</summary>
public interface IReferrerService
{
    /// <summary>Null when nobody knows.</summary>
    string? Referrer { get; }
}

/// <summary>The game was started from a folder: there is no shop to ask.</summary>
public sealed class NoShop : IReviewService, IReferrerService
{
    public bool IsAvailable => false;
    public void Ask() { }
    public string? Referrer => null;
}
