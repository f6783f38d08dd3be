namespace Tollaven;

/// <summary>Sends the player to the web page where the game is rated, if there is one.</summary>
public sealed class ReviewPage(string address) : IReviewService
{
    public bool IsAvailable => address != "";

    public void Ask() => WebPage.Open(address);
}
