using Tollaven.Engine;

namespace Tollaven;

/// <summary>A golden "VIP" on the corner of a button whose reward the pass pays out, with the number that is left today.</summary>
public sealed class VipRewardBadge : Component
{
    const double Interval = 0.25;
    const float LeastShare = 0.029f; // of the window's height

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

    protected override void Enabled() => next = 0;

    protected override void LateUpdate()
    {
        if (App.Real.Now < next || ((Element)Node).Bounds.Height <= 0)
            return;
        next = App.Real.Now + Interval;
        var covered = StationVip.Covers(key);
        if (covered && sticker == null)
            Build((Element)Node);
        sticker?.Active = covered;
        if (!covered)
            return;
        if (StationVip.ClaimsLeft(key) is > 0 and var left)
            label!.Show($"VIP {left}");
        else
            label!.Show("VIP");
    }

    void Build(Element button)
    {
        // The tablet's measures are so small that the words would be lost.
        var legible = LeastShare * App.Size.Y / button.Canvas!.PixelsPerUnit;
        var height = MathF.Max(Math.Clamp(button.Bounds.Height * 0.46f, 24, 58), legible);
        var width = 2.15f * height;
        sticker = Node.Add(new Element("VIP reward sticker")
        {
            Anchor = Anchor.TopRight,
            Pivot = new(0.5f),
            Offset = new(-0.38f * width, -0.1f * height),
            Size = new(width, height),
            Floats = true,
            Verbatim = true,
        }.On(Style.Selected, 14));
        label = sticker.Add(new Label("", VipLook.Bold(0.62f * height, VipLook.Cream).Brown()));
    }
}
