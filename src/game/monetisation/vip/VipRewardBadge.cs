using Tollaven.Engine;

namespace Tollaven;

/// <summary>A golden "VIP" on the corner of a button whose reward the pass pays out, with the number that is left today.</summary>
public sealed class VipRewardBadge : Component
{
    const double Interval = 0.25;

    string key = "";
    double next;
    Element? sticker;
    Label? label;

    public static VipRewardBadge Attach(Button button, string vipKey)
    {
        var badge = button.Get<VipRewardBadge>() ?? button.Add(new VipRewardBadge());
        (badge.key, badge.next) = (vipKey, 0);
        return badge;
    }

    protected override void LateUpdate()
    {
        if (App.Real.Now < next)
            return;
        next = App.Real.Now + Interval;
        var covered = StationVip.Covers(key);
        if (covered && sticker == null)
            Build();
        if (sticker == null)
            return;
        sticker.Active = covered;
        var left = StationVip.IsUnlimited(key) ? 0 : StationVip.ClaimsLeft(key);
        label!.Text = left == 0 ? "VIP" : $"VIP {left}";
    }

    void Build()
    {
        sticker = Node.Add(new Row("VIP reward sticker")
        {
            Anchor = Anchor.TopRight,
            Pivot = new(0.7f, 0.4f),
            Height = 34,
            Padding = new(12, 2, 12, 4),
        });
        sticker.On(Style.Selected, 14);
        label = sticker.Add(new Label("VIP", StationUITheme.Text(TextRole.Action, light: true, size: 22)) { Verbatim = true });
    }
}
