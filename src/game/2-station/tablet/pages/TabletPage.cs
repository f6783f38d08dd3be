using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A page that takes the place of goods and cart. What it tells is looked up once a second.</summary>
public abstract class TabletPage : Element
{
    protected const float PageWidth = 1450;

    readonly Label subtitleLabel;

    /// <param name="headWidth">What lies beside the title begins here.</param>
    protected TabletPage(string title, string icon, string subtitle = "", float headWidth = 986) : base(title)
    {
        this.Put(324, 202, PageWidth, 930);
        Add(Icon(icon)).Put(10, 6, 56, 56);
        Add(new Label(title, Text(44, Ink))).Put(84, subtitle == "" ? 9 : -5, 900, 50);
        subtitleLabel = Add(new Label(subtitle, Plain(24, NavInk))).Put(86, 51, headWidth - 86, 30);
        Add(new Watcher(this));
    }

    protected string Subtitle { set => subtitleLabel.Text = value; }

    /// <summary>What the header counts while it is shown.</summary>
    public virtual Currency Balance => Currency.Cash;
    /// <summary>The player comes here for one thing: when he next opens the shop, it shows the market again.</summary>
    public virtual bool IsForErrand => false;

    /// <summary>The tablet has become the boat market's shop, or the station's again.</summary>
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
