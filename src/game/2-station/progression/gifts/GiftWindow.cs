using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A window that gives something. Whoever closes it takes the gift along; an advert doubles it.</summary>
public abstract class GiftWindow : StationWindow
{
    readonly string view, placement;
    readonly AdvertButton twice;

    protected GiftWindow(string view, string title, Vector2 size, float coverage, string placement) : base(view, title, size, coverage)
    {
        this.view = view;
        this.placement = placement;
        var content = (Column)Content;
        content.Padding = content.Padding with { Top = 96 };
        content.Gap = 20;
        Gifts = content.Add(new Row("Gifts") { Gap = 20, Height = 250 });
        twice = new AdvertButton("2x COLLECT", placement, () =>
        {
            Take(2);
            Leave();
        })
        { Grow = 1 };
        twice.Add(new ButtonKey(twice, "collect twice"));
        var once = new StationButton("COLLECT", Style.Buy, Close) { Grow = 1, Key = "confirm" };
        Buttons = content.Add(new Row("Buttons") { Gap = 20, Height = 108, Content = { once, twice } });
    }

    protected Row Gifts { get; }
    protected Row Buttons { get; }

    /// <summary>A card with what there is, for its picture to be where the coins come from.</summary>
    protected GiftCard AddGift(string icon) => Gifts.Add(new GiftCard(icon) { Grow = 1 });

    /// <summary>Lets the gifts pop in, one after the other.</summary>
    protected static void PopIn(params ReadOnlySpan<Element> gifts)
    {
        for (var i = 0; i < gifts.Length; i++)
        {
            var gift = gifts[i];
            gift.Opacity = 0;
            gift.Tween("pop", 0.35, t => (gift.Opacity, gift.Zoom) = (MathF.Min(2 * t, 1), 0.5f + 0.5f * t))
                .Ease(Ease.BackOut).Wait(0.08 * i);
        }
    }

    public override void Close()
    {
        if (twice.IsWaiting)
            return;
        Take(1);
        Leave();
    }

    void Take(int times)
    {
        Deeds.Tell(new PopupOfferTaken(view));
        // One write: a crash can neither lose the gift nor give it twice.
        using var _ = StationPreferenceBatch.Begin();
        Grant(times);
        StationPreferenceBatch.Save();
    }

    /// <summary>The window stays open for another gift, which is an offer of its own.</summary>
    protected void ReportNextOffer()
    {
        Deeds.Tell(new AdvertOfferGone(placement, "user_closed"));
        Deeds.Tell(new AdvertOffered(placement));
    }

    /// <summary>Gives the gift so many times and notes that it was given.</summary>
    protected abstract void Grant(int times);

    /// <summary>The window goes, after the gift was taken.</summary>
    protected virtual void Leave() => base.Close();
}
