namespace Tollaven;

/// <summary>The normal button for a rewarded advert.</summary>
public sealed class AdvertButton : StationButton
{
    readonly AdvertOffer offer;

    public AdvertButton(string text, string placement, Action reward) : base(text, Style.Secondary)
    {
        Icon = "Video";
        offer = Add(new AdvertOffer(this, placement, reward));
        if (text != "") // a button with only an icon has no room for it
            Add(new AdvertRestBadge(this));
    }

    public string hiddenReason { set => offer.hiddenReason = value; }
    public bool IsPopup { init => offer.isPopup = value; }
    public bool IsWaiting => offer.IsWaiting;
}
