using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A page that is shown instead of goods and cart. Its data is refreshed once a second.</summary>
public abstract class TabletPage : Element
{
    protected const float PageWidth = 1450;

    readonly Label subtitleLabel;

    /// <param name="headWidth">Width of the heading. Other elements can begin to the right of it.</param>
    protected TabletPage(string title, string icon, string subtitle = "", float headWidth = 986) : base(title)
    {
        this.Put(324, 202, PageWidth, 930);
        Add(Icon(icon)).Put(10, 6, 56, 56);
        Add(new Label(title, Text(44, Ink))).Put(84, subtitle == "" ? 9 : -5, 900, 50);
        subtitleLabel = Add(new Label(subtitle, Plain(24, NavInk))).Put(86, 51, headWidth - 86, 30);
        Add(new Watcher(this));
    }

    protected string Subtitle { set => subtitleLabel.Text = value; }

    /// <summary>The currency whose balance the header shows with this page.</summary>
    public virtual Currency Balance => Currency.Cash;
    /// <summary>True if the shop doesn't open with this page again. It shows the market instead.</summary>
    public virtual bool ReturnsToMarket => false;

    /// <summary>Called when the tablet switches between the boat market's shop and the station's.</summary>
    public virtual void SetHarbour(bool on) { }

    protected virtual void RefreshLiveData() { }

    sealed class Watcher(TabletPage page) : Component
    {
        readonly Throttle refreshes = new(1);

        protected override void Enabled() => refreshes.Reset();

        protected override void LateUpdate()
        {
            if (!refreshes.Allows(Clock))
                return;
            page.RefreshLiveData();
        }
    }
}
