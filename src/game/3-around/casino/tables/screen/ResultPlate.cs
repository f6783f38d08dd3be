using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>
/// The plate at the top of a table's screen. It shows the game's name, then the result of the round, and sometimes a warning for a few
/// seconds. It also has a portrait of the dealer, because it covers the head of the dealer at the table.
/// </summary>
public sealed class ResultPlate : Element
{
    const float FaceSize = 96, FaceMargin = 8;
    const float FanWidth = 105, FanHeight = 63, FanMargin = 10;

    static readonly Colour warning = new(0.64f, 0.12f, 0.075f);
    static readonly Finish halo = new(FaceSize / 2, new Coat(0, Gold, "#F08A3C"));

    readonly RoulettePanel plate;
    readonly Label words;
    (string Text, Colour Ink, Colour Face) said;
    Tween? motion, warned;

    /// <param name="dealer">The file name of the dealer's portrait.</param>
    public ResultPlate(string dealer) : base("Result")
    {
        plate = Add(Plate(Teal));
        plate.Border = Gold;
        var portrait = Add(new Element("Dealer") { Anchor = Anchor.BottomLeft, Offset = new(FaceMargin, -2), Size = new(FaceSize) });
        portrait.Add(new Panel(halo) { Margin = new(5, 7, 5, 3) });
        portrait.Add(new PictureView(Game.App.Assets.Picture("casino/table/" + dealer)));
        var fan = Add(new PictureView(Fan)
        { Anchor = Anchor.Right, Offset = new(-FanMargin, 0), Size = new(FanWidth, FanHeight), Angle = 180 });
        words = Add(new Label("", Words(38, Cream))).Span(0, 0.04f, 1, 0.96f);
        Add(new EachFrame(() =>
        {
            const float Left = FaceSize + FaceMargin, Right = FanWidth + FanMargin;
            fan.Active = words.Fit(float.MaxValue).X < Bounds.Width - Left - Right - 2 * FanMargin;
            words.Margin = new(Left, 0, fan.Active ? Right : 2 * FanMargin, 0);
        }));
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
