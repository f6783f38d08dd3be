using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Changes the texts of the money case's window while the VIP pass replaces the advert. It finds the button and the labels by their
/// names, which are their usual texts.
/// </summary>
public sealed class VipMoneyCaseWords : Component
{
    public const string ButtonWords = "WATCH AD";
    public const string LineWords = "Watch a short ad and get a cash reward!", FootWords = "Collect after the video.";
    const double Interval = 0.25;

    static readonly (string Usual, string Vip)[] words =
    [
        (ButtonWords, "COLLECT"),
        (LineWords, "No ad needed with your VIP Pass!"),
        (FootWords, "Free claims left today: {0}"),
    ];

    readonly Throttle refreshes = new(Interval);
    int shown = -1;

    public static void Attach(Element popup)
    {
        if (popup.Get<VipMoneyCaseWords>() == null)
            popup.Add(new VipMoneyCaseWords());
    }

    protected override void Enabled() => refreshes.Reset();

    protected override void LateUpdate()
    {
        if (!refreshes.Allows(App.Real))
            return;
        var left = StationVip.IsActive ? StationVip.ClaimsLeft(StationVip.MoneyCaseKey) : 0;
        if (left == shown)
            return;
        shown = left;
        foreach (var (usual, vip) in words)
        {
            var text = left > 0 ? vip.Replace("{0}", $"{left}") : usual;
            if (Node.FindDeep(usual) is StationButton button)
                (button.Text, button.Icon) = (text, left > 0 ? "VipTick" : "Video");
            else if (Node.FindDeep(usual) is Label label)
                label.Text = text;
        }
    }
}
