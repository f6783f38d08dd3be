using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The small card of a pack that the player gets for watching an advert.</summary>
sealed class AdPack : Element
{
    public AdPack(string amount, string icon, string adKey, Action<Element> reward) : base(adKey)
    {
        Add(new Panel(White));
        Add(new Sunburst("#F2E4FF", "#E2C4FF", 16).Put(10, 10, 126, 160)).Add(Icon(icon, margin: 20));
        Add(new Label("WATCH AD", Text(21, "#8710D4"))).Put(150, 12, 198, 30);
        Add(new Label(amount, Heavy(30, Ink, Align.Start))).Put(150, 42, 198, 38);
        Add(new TabletAdvertButton($"Free {icon}", "FREE", adKey, () => reward(this)).Put(148, 106, 199, 62));
    }
}
