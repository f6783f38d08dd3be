using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>The plate at the head of a table's screen: the game's name, then how the round went. A warning covers it for a while.</summary>
public sealed class ResultPlate : Element
{
    const float FanWidth = 105, FanHeight = 63, FanMargin = 10;

    static readonly Colour warning = new(0.64f, 0.12f, 0.075f);

    readonly RoulettePanel plate;
    readonly Label words;
    readonly Element fans;
    (string Text, Colour Ink, Colour Face) said;
    Tween? motion, warned;

    public ResultPlate() : base("Result")
    {
        plate = Add(Plate(Teal));
        plate.Border = Gold;
        fans = Add(new Element { Margin = new(FanMargin, 0) });
        fans.Add(new PictureView(Fan) { Anchor = Anchor.Left, Size = new(FanWidth, FanHeight) });
        fans.Add(new PictureView(Fan) { Anchor = Anchor.Right, Size = new(FanWidth, FanHeight), Angle = 180 });
        words = Add(new Label("", Words(38, Cream))).Span(0.04f, 0.04f, 0.96f, 0.96f);
        Add(new EachFrame(() => fans.Active = words.Fit(float.MaxValue).X < Bounds.Width - 2 * (FanWidth + FanMargin)));
    }

    public bool IsWarning => warned is { IsDone: false };

    public void Say(string text, Colour ink, Colour face)
    {
        said = (text, ink, face);
        motion?.Stop();
        words.Zoom = 1;
        DropWarning();
    }

    public void Pulse() => motion = words.ScaleTo(new(1.055f, 1.055f, 1), 0.55).Ease(Ease.SineInOut).Repeat(backAndForth: true);
    public void Punch() => motion = words.Punch(0.13f, 0.45);

    public void Warn(string text)
    {
        Show(text, Cream, warning);
        Zoom = 1;
        this.Punch(0.035f, 0.32);
        warned = this.Tween("warning", 2.38, _ => { }).Then(DropWarning);
    }

    public void DropWarning()
    {
        warned?.Stop();
        Show(said.Text, said.Ink, said.Face);
    }

    void Show(string text, Colour ink, Colour face)
    {
        words.Text = text;
        words.Style = WordsOn(face, 38) with { Colour = ink, Lines = 2, LineHeight = 1.1f };
        plate.Colour = face;
    }
}
