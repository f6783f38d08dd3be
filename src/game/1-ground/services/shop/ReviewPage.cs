namespace Tollaven;

/// <summary>Opens the web page where players rate the game, if there is one.</summary>
public sealed class ReviewPage(string address) : IReviewService
{
    public bool IsAvailable => address != "";

    public void Ask() => WebPage.Open(address);
}
