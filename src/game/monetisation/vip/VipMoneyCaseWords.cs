using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Rewords the money case's window while the VIP pass opens it without a spot. Its button and labels are named by their words.
/// </summary>
public sealed class VipMoneyCaseWords : Component
{
    const double Interval = 0.25;

    static readonly (string Usual, string Vip)[] words =
    [
        ("WATCH AD", "COLLECT"),
        ("Watch a short ad and get a cash reward!", "No ad needed with your VIP Pass!"),
        ("Collect after the video.", "Free claims left today: {0}"),
    ];

    double next;

    public static void Attach(Element popup)
    {
        if (popup.Get<VipMoneyCaseWords>() == null)
            popup.Add(new VipMoneyCaseWords());
    }

    protected override void LateUpdate()
    {
        if (App.Real.Now < next)
            return;
        next = App.Real.Now + Interval;
        var covered = StationVip.Covers(StationVip.MoneyCaseKey);
        foreach (var (usual, vip) in words)
        {
            var text = covered ? vip.Replace("{0}", $"{StationVip.ClaimsLeft(StationVip.MoneyCaseKey)}") : usual;
            if (Node.FindDeep(usual) is StationButton button)
                button.Text = text;
            else if (Node.FindDeep(usual) is Label label)
                label.Text = text;
        }
    }
}
