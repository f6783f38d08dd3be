/*
 * Builds the privacy window from the state of a PrivacyFlow, as either the notice or the options
 * page. The page is chosen once, in the constructor, and its buttons only call the flow: to save
 * an answer, switch pages or continue playing. Once opened, the card listens to
 * PrivacyFlow.Changed and removes itself when the flow needs no screen or wants the other page. A
 * card therefore never turns from one page into the other, and changing pages takes a new card.
 */
using Tollaven.Engine;
using static Tollaven.StationUITheme;

namespace Tollaven;

/// <summary>
/// Asks the player whether the telemetry partner may collect data. The card first shows a notice. "Manage options" leads to a switch.
/// </summary>
public sealed class StationPrivacyCard : StationWindow
{
    const string Disclosure =
        "With your permission, we share gameplay data with {0} to improve your game experience. " +
        "{0} also uses this data as an independent data controller to train and improve its own algorithms. " +
        "You can change your choice anytime in Settings > Privacy settings.";

    static readonly string[] promises =
        ["Helps us make the game better", "We use it only for analytics and game improvement", "Change it anytime in Settings"];

    /// <summary>
    /// The card opened last. It isn't cleared when that card is destroyed, so read it through
    /// Shown, which filters it with Alive.
    /// </summary>
    static StationPrivacyCard? shown;

    readonly PrivacyFlow flow;
    /// <summary>
    /// The page this card was built with. Follow compares it with flow.ShowOptions, which can
    /// change while the card is open.
    /// </summary>
    readonly bool renderedOptions;
    /// <summary>
    /// A null or empty name in the settings falls back to the default. The name fills {0} in the
    /// texts below.
    /// </summary>
    readonly string partner = Services.Settings.Partner is { Length: > 0 } name ? name : "Veltrix";

    public StationPrivacyCard(PrivacyFlow flow)
        : base("privacy", flow.ShowOptions ? "MANAGE OPTIONS" : "YOUR PRIVACY", new(1280, 860), 0.9f)
    {
        this.flow = flow;
        renderedOptions = flow.ShowOptions;
        Level = CanvasLevels.Privacy;
        // Players who have answered before can close the card and keep their answer.
        CloseButton.Active = flow.State.HasCurrentChoice;
        CloseButton.Clicked.Add(flow.ContinuePlaying);

        var halves = Content.Add(new Row { Grow = 1, Gap = 30 });
        var hero = halves.Add(new Element("Hero") { Width = 380 }.On(Style.Card, 28));
        var picture = hero.Add(new Element { Margin = 7, Clips = true, ClipRadius = 21 });
        picture.Add(new PictureView(Game.App.Assets.Picture("Loading")) { Sizing = Sizing.Cover });
        picture.Add(new TeamPicture(["Worker_Fueler"], 370));
        var body = halves.Add(new Column("Body") { Grow = 1, Gap = 12 });
        body.Add(new LocalizedText(Disclosure, Sentence(31) with { Down = Align.Start, LeastSize = 20 }, partner) { Grow = 1 });
        if (renderedOptions)
            AddOptions(body);
        else
            AddNotice(body);

        var footer = Content.Add(new Row("Footer") { Height = 62, Gap = 26, Margin = new(0, 12, 0, 0) });
        if (renderedOptions)
            footer.Add(Link("BACK", "privacy options", flow.BackToNotice));
        else
            footer.Add(Link("MANAGE OPTIONS", "privacy options", flow.ManageOptions));
        footer.Add(Link("PRIVACY POLICY", "privacy policy", () => WebPage.Open(PrivacyFlow.PolicyUrl)));
        if (Services.Settings.Terms != "")
            footer.Add(Link("TERMS OF SERVICE", "terms", () => WebPage.Open(Services.Settings.Terms)));
    }

    public static StationPrivacyCard? Shown => shown.Alive();

    protected override void Opened()
    {
        shown = this;
        // Follow is added on opening, not in the constructor, so a card that was built but not
        // opened doesn't react to the flow.
        PrivacyFlow.Changed.Add(Follow);
    }

    // Closes this card when the player has answered, or has changed between notice and options. On all other changes it stays open, so
    // that its switch keeps its position.
    void Follow()
    {
        if (flow.NeedsScreen && flow.ShowOptions == renderedOptions)
            return;
        // Changed is static and would otherwise keep calling this card after it is destroyed.
        // Removing the handler first also keeps Follow from running again if closing leads to
        // another change.
        PrivacyFlow.Changed.Remove(Follow);
        Close();
        Destroy();
    }

    void AddNotice(Column body)
    {
        foreach (var promise in promises)
        {
            var mark = new IconView("Check") { Width = 44 };
            body.Add(new Row { Height = 58, Gap = 16, Content = { mark, new Label(promise, Sentence(28)) { Grow = 1 } } });
        }
        // Agreeing here saves a yes directly, without a visit to the options page.
        body.Add(Answer("AGREE AND PLAY", () => flow.Save(true)));
    }

    void AddOptions(Column body)
    {
        // Created before the switch, because ShowStatus, which is handed to the switch, writes to
        // this text.
        var status = new LocalizedText("", Sentence(26)) { Height = 58, Margin = new(8, 0) };
        // A saved no (0) starts the switch off. A saved yes (1) or no saved answer (-1) starts it
        // on, as PrivacyState compares the choice with 0 only.
        var sharing = new StationSwitch(flow.State.OptionsInitiallySelected, ShowStatus);
        var style = Text(TextRole.Action, size: 28) with { Across = Align.Start };
        var caption = new LocalizedText("Gameplay analytics ({0})", style, partner) { Grow = 1 };
        var row = new Row { Padding = new(28, 25), Gap = 20, Content = { caption, sharing } }.On(Style.Row);
        // The whole row is a button that passes its click to the switch, so the caption can be
        // pressed too.
        var whole = body.Add(new Button(sharing.Click, "Gameplay analytics") { Height = 106, Content = { row } });
        whole.Add(new ButtonKey(whole, "share"));
        body.Add(status);
        // The position is read when the button is pressed, not when the card is built, so the last
        // position counts. Nothing is saved until then.
        body.Add(Answer("SAVE AND PLAY", () => flow.Save(sharing.IsOn)));
        // The status text starts empty, so it is filled in once here to match the first position.
        ShowStatus(sharing.IsOn);

        void ShowStatus(bool on) => status.Set(on ? "On: share gameplay data with {0}" : "Off: play without sharing with {0}", partner);
    }

    static TextStyle Sentence(float size) => Text(TextRole.Body, size: size) with { Wrap = true, Across = Align.Start, LineHeight = 1.25f };

    static StationButton Answer(string text, Action clicked) =>
        new(text, Style.Buy, clicked) { Height = 104, Radius = 34, TextSize = 46, Key = "confirm", Margin = new(0, 10, 0, 0) };

    static StationButton Link(string text, string key, Action clicked) =>
        new(text, Style.Secondary, clicked) { Grow = 1, TextSize = 25, Key = key };
}
