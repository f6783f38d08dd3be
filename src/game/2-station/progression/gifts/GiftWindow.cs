using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A window with a gift. The player gets it by closing the window, and twice as much by watching an advert.</summary>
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

    /// <summary>Adds a card for a gift. Coins can fly from its picture.</summary>
    protected GiftCard AddGift(string icon) => Gifts.Add(new GiftCard(icon) { Grow = 1 });

    /// <summary>Makes the gifts pop up one after another.</summary>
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
        // The gift is saved in a single write, so that a crash can't lose it or give it twice.
        using var _ = StationPreferenceBatch.Begin();
        Grant(times);
        StationPreferenceBatch.Save();
    }

    /// <summary>Has to be called if the window stays open for another gift, because its advert is reported as a new offer.</summary>
    protected void ReportNextOffer()
    {
        Deeds.Tell(new AdvertOfferGone(placement, "user_closed"));
        Deeds.Tell(new AdvertOffered(placement));
    }

    /// <summary>Gives the gift this many times, and saves that it was given.</summary>
    protected abstract void Grant(int times);

    /// <summary>Closes the window after the gift was given.</summary>
    protected virtual void Leave() => base.Close();
}
