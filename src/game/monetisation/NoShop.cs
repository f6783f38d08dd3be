namespace Tollaven;

/// <summary>The game was started from a folder: there is no shop to ask.</summary>
public sealed class NoShop : IReviewService, IReferrerService
{
    public bool IsAvailable => false;
    public void Ask() { }
    public string? Referrer => null;
}
