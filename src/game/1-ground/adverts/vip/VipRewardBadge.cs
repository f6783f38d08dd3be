using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A golden "VIP" in the corner of a button, shown while the pass gives its reward. Limited rewards also show how many are left today.
/// </summary>
public sealed class VipRewardBadge(Button button, string key) : Component
{
    const double Interval = 0.25;

    readonly Throttle refreshes = new(Interval);
    ButtonSticker? sticker;

    public static void Attach(Button button, string vipKey) => button.Add(new VipRewardBadge(button, vipKey));

    protected override void Enabled() => refreshes.Reset();

    protected override void LateUpdate()
    {
        if (button.Bounds.Height <= 0 || !refreshes.Allows(App.Real))
            return;
        if (!StationVip.Covers(key))
        {
            sticker?.Active = false;
            return;
        }
        sticker ??= button.Add(new ButtonSticker(button, Style.Selected, static size => VipLook.Bold(size, VipLook.Cream).Brown()));
        sticker.Active = true;
        if (StationVip.ClaimsLeft(key) is > 0 and var left)
            sticker.Label.Show($"VIP {left}");
        else
            sticker.Label.Show("VIP");
    }
}
