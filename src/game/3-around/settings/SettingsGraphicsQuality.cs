using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets the player choose low, medium or high graphics quality. A green pill slides to the chosen one.</summary>
public sealed class SettingsGraphicsQuality : Element
{
    static readonly string[] words = ["LOW", "MEDIUM", "HIGH"];
    static readonly TextStyle
        chosen = StationUITheme.TextOn(Style.Buy, 23),
        other = StationUITheme.Text(TextRole.Action, size: 23) with { Colour = StationUITheme.ChoiceInk };

    readonly StationUISurface pill = new(Style.Buy, 20);
    readonly List<Label> labels = [];
    float at = -1;

    public SettingsGraphicsQuality() : base("Quality")
    {
        Size = new(366, 60);
        this.On(Style.Well, 24);
        Add(pill);
        for (var i = 0; i < words.Length; i++)
        {
            var level = i;
            var button = Add(new Button(null, words[i]) { Anchor = Third(i) });
            labels.Add(button.Add(new Label(words[i], other) { Margin = new(10, 0, 10, 2) }));
            button.Add(new ButtonFeel(button));
            button.Clicked.Add(() => DeviceQualityTier.ApplyAndSave(level));
        }
    }

    static Anchor Third(float number) => new(number / 3, 0, (number + 1) / 3, 1);

    public void Show(int level)
    {
        if (labels[level].Style == chosen)
            return;
        for (var i = 0; i < labels.Count; i++)
            labels[i].Style = i == level ? chosen : other;
        Slide(at < 0 ? level : at, level);
    }

    void Slide(float from, float to) =>
        this.Tween("pill", 0.16, t => pill.Anchor = Third(at = Geometry.Lerp(from, to, t))).Ease(Ease.CubicOut);
}
