/*
 * Holds the dialogue, a hint card and a badge on one canvas. A line or a choice hides the hint
 * first, but ShowHint and ShowBadge hide nothing, so a caller that wants one thing at a time has
 * to hide the others itself. A handler that runs each frame blanks the hint behind other screens
 * and keeps the badge moving. A press on the badge only vibrates and raises Resumed; the badge
 * stays until HideBadge.
 */
using Tollaven.Engine;
using static Tollaven.CasinoIntroStyle;

namespace Tollaven;

/// <summary>Shows the owner's story on the screen: his words, a hint, or the badge that continues the story, one at a time.</summary>
public sealed class CasinoIntroPresentation : Canvas
{
    public const string ResumeKey = "open invitation";

    readonly Row hint;
    readonly Label hintText;
    readonly Button badge;
    /// <summary>
    /// Null until the first ShowBadge, which also activates the badge. The frame handler checks
    /// badge.Active first and so never meets the null.
    /// </summary>
    Tween? badgeMotion;

    public CasinoIntroPresentation() : base("Casino owner conversation")
    {
        Level = CanvasLevels.Guidance;
        Clock = Game.App.Real;
        hintText = new("", Lettering(26, Cream) with { Wrap = true, Across = Align.Start });
        hint = new("Welcome guidance")
        {
            Anchor = Anchor.BottomLeft,
            Offset = Home,
            Padding = new(20, 19, 22, 19),
            Gap = 17,
            Active = false,
            Content = { new CasinoDialogueGlass(22), new CasinoTransitionCrown { Size = new(31, 28) }, hintText },
        };
        var guidance = Add(new Element("Guidance") { Content = { hint } });

        badge = Add(new Button(null, "Saved invitation") { Anchor = new(0, 0.55f), Pivot = new(0, 0.5f), Offset = new(30, 0) });
        badge.Size = new(326, 88);
        badge.Active = false;
        badge.Add(new RoulettePanel(Cream) { SoftStyle = true, Border = Gold, Radius = 23, BorderWidth = 3 });
        badge.Add(new CasinoInvitationGlyph().Put(19, 17, 60, 54));
        badge.Add(new Label("Your invitation", Lettering(26, Ink)) { Margin = new(96, 10, 18, 10) });
        var feel = badge.Add(new ButtonFeel(badge));
        badge.Add(new ButtonKey(badge, ResumeKey));
        badge.Clicked.Add(Vibrations.Light);
        badge.Clicked.Add(Resumed.Raise);

        Dialogue = Add(new CasinoDialogue());
        Add(new EachFrame(() =>
        {
            // Uses opacity instead of Active, so that Hint still returns the text while the card
            // can't be seen.
            guidance.Opacity = OnboardingModalScope.BlocksTaskHud || CheckoutPaymentScreens.AnyOpen ? 0 : 1;
            // The idle motion waits for the zoom of ShowBadge, so that the two don't run together.
            if (badge.Active && badgeMotion!.IsDone)
                feel.Idle(Clock.Now * 0.65);
        }));
    }

    public CasinoDialogue Dialogue { get; }
    /// <summary>Raised when the player presses the badge.</summary>
    public Signal Resumed { get; } = new();
    /// <summary>The current hint in English. Empty if there is none.</summary>
    public string Hint => hint.Active ? hintText.Text : "";
    public bool ShowsBadge => badge.Active;
    /// <summary>Pins and pointers must not cover these elements.</summary>
    public Element[] Cards => [hint, badge];

    public void ShowLine(CasinoIntroLines.Line line, Action onContinue)
    {
        HideHint();
        Dialogue.ShowLine(line, onContinue);
    }

    public void ShowChoice(string text, Action onAccept)
    {
        HideHint();
        Dialogue.ShowChoice(text, onAccept);
    }

    public void ShowHint(string text)
    {
        const float Widest = 528;
        // Repeating the visible hint doesn't restart its animation. A hidden hint reads as empty,
        // so the same text can appear again after HideHint.
        if (Hint == text)
            return;
        (hint.Active, hintText.Text) = (true, text);
        // Measures the translated text, because its length differs from the English. Rounding up
        // and adding 2 leaves some slack: 301.2 becomes 304.
        hintText.Width = MathF.Ceiling(hintText.Style.Measure(Loc.T(text), Widest).X) + 2;
        Deeds.Tell(new CasinoHintShown());
        hint.FadeFrom(0, 1, 0.18);
        hint.ZoomFrom(0.95f, 1, 0.3, Ease.BackOut);
    }

    public void ShowBadge()
    {
        if (badge.Active)
            return;
        badge.Active = true;
        badge.FadeFrom(0, 1, 0.2);
        badgeMotion = badge.ZoomFrom(0.8f, 1, 0.4, Ease.BackOut);
    }

    public void HideHint() => hint.Active = false;
    public void HideBadge() => badge.Active = false;

    public void HideAll()
    {
        Dialogue.Hide();
        HideHint();
        HideBadge();
    }
}
