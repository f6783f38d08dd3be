/*
 * Shows one spoken line or one question at a time on a card and hands the player's answer back
 * through a callback. ShowLine and ShowChoice both fill the card through Show, which first ends
 * any earlier speech. A line then runs on the clock, and Animate moves it on each frame until
 * FinishLine, while a question can be read and answered at once. Taps on the card and on its
 * button both reach OnDialogueTapped. Answering does not close the card, so the callback's owner
 * has to call Hide or show something else.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.CasinoIntroStyle;

namespace Tollaven;

/// <summary>
/// The card with the owner's words, which appear while he murmurs them. It counts as a window, so it gets the keys and frees the mouse.
/// </summary>
public sealed class CasinoDialogue : Canvas
{
    public const string Window = "casino_dialogue", ContinueKey = "answer the owner";
    /// <summary>The <see cref="ChatId"/> of the question that the owner asks when he invites the player again.</summary>
    public const string Invitation = "casino_invitation";

    const float CardWidth = 690, Side = 26;
    static readonly Vector2 OverReels = new(0, 12);

    readonly Murmur murmur = new(Sounds.murmurOwner);
    readonly Button card, answer;
    readonly ButtonFeel answerFeel;
    readonly Label speakerText, bodyText, answerText;
    readonly Element voiceIndicator, voiceTrack;
    readonly Element[] voiceDots = new Element[3];
    Action? continueAction;
    /// <summary>
    /// Null for a question. It must be set before Show, which reads it to choose the dots and the
    /// card's position.
    /// </summary>
    CasinoIntroLines.Line? line;
    double voiceStarted, voiceDuration;
    Tween? punch;

    public CasinoDialogue() : base("Conversation")
    {
        Level = CanvasLevels.Story;
        Active = false;
        Hit = Hit.Shield;
        card = Add(new Button(OnDialogueTapped, "Owner speech card") { Anchor = Anchor.BottomLeft, Hinge = new(0, 1) });
        card.Add(new CasinoDialogueGlass(26));
        card.Add(new CasinoTransitionCrown().Put(24, 16, 28, 24));
        var name = Lettering(21, new(1, 0.83f, 0.49f)) with { Across = Align.Start, Spacing = 0.03f };
        speakerText = card.Add(new Label("", name, "Host name").Put(64, 11, CardWidth - 88, 34));
        bodyText = card.Add(new Label("", Speech, "Live subtitles") { Margin = new(Side, 56, Side, 98) });

        voiceIndicator = card.Add(new Element("Speaking indicator") { Anchor = Anchor.BottomLeft, Offset = new(Side, -28) });
        voiceIndicator.Size = new(80, 28);
        for (var i = 0; i < voiceDots.Length; i++)
            voiceDots[i] = voiceIndicator.Add(new Panel(new(4, new Coat(0, Gold))).Put(15 * i + 4, 6, 8, 12));
        voiceTrack = card.Add(new Panel(new(1, new Coat(0, new(1, 0.83f, 0.46f, 0.24f))), "Sentence progress"));
        voiceTrack.Anchor = Anchor.BottomLeft;
        voiceTrack.Offset = new(Side, -8);
        voiceTrack.Size = new(CardWidth - 2 * Side, 2);
        // Hinged at its left edge, so that the scale set in Animate fills the track from left to
        // right.
        voiceTrack.Hinge = new(0, 0.5f);

        answer = card.Add(new Button(null, "Continue conversation") { Anchor = Anchor.BottomRight, Offset = new(-22, -17) });
        answer.Add(new RoulettePanel(Teal) { SoftStyle = true, Glossy = true, Border = Gold, Radius = 19, BorderWidth = 2 });
        answerText = answer.Add(new Label("", TableStyle.WordsOn(Teal, 29)) { Margin = new(12, 1, 12, 4) });
        answerFeel = answer.Add(new ButtonFeel(answer));
        answer.Add(new ButtonKey(answer, ContinueKey));
        answer.Clicked.Add(OnDialogueTapped);

        Add(murmur);
        Add(new EachFrame(Animate));
    }

    public static bool VoiceEnabled => CasinoAudio.SoundEnabled && !Murmur.IsMuted;

    public Signal<bool> SpeakingChanged { get; } = new();

    /// <summary>True while the words are still appearing, even if the sound is off.</summary>
    public bool IsSpeaking
    {
        get;
        private set
        {
            // StopSpeech runs before every new text and on Hide, so listeners are told only about
            // real changes.
            if (field == value)
                return;
            field = value;
            SpeakingChanged.Raise(value);
        }
    }

    /// <summary>The Id of the line on the card. Empty while the card is hidden.</summary>
    public string ChatId => Active ? line?.Id ?? Invitation : "";

    public static void PlayGiftCue()
    {
        Sounds.invitationChime.Play();
        Vibrations.Soft();
    }

    public void ShowLine(CasinoIntroLines.Line line, Action onContinue)
    {
        this.line = line;
        Show(CasinoIntroLines.Speaker, line.Text, line.Direct ? line.Button : CasinoIntroLines.Reveal, onContinue);
        Deeds.Tell(new OwnerLineBegan(line.Id, Answerable: line.Direct));
        // The text runs on the clock and not on the sound, so it also appears when the voice is
        // off. The minimum keeps very short lines readable and the divisor in Animate above zero:
        // a length of 0.3 gives 0.4, a length of 3 gives 2.92.
        var words = Loc.T(line.Text);
        (voiceStarted, voiceDuration) = (Clock.Now, Math.Max(0.4, new MurmurLine(words).Length - 0.08));
        if (VoiceEnabled)
            murmur.Say(words);
        IsSpeaking = true;
        // Show has just made all letters visible. Without this call the whole text could flash up
        // before the first frame hides it.
        Animate();
    }

    public void ShowChoice(string text, Action onAccept)
    {
        line = null;
        Show(CasinoIntroLines.Giver, text, CasinoIntroLines.Accept, onAccept);
        Deeds.Tell(new OwnerLineBegan(Invitation, Answerable: true));
        PlayGiftCue();
    }

    public void Hide()
    {
        StopSpeech();
        (continueAction, Active) = (null, false);
    }

    void Show(string speaker, string text, string button, Action onContinue)
    {
        StopSpeech();
        speakerText.Text = speaker;
        bodyText.Text = text;
        continueAction = onContinue;
        (Active, voiceIndicator.Active) = (true, line != null);
        // The 162 covers the text's margins of 56 and 98 and leaves 8 over. A text 40 high keeps
        // the minimum of 222, one 100 high gives 262.
        card.Size = new(CardWidth, MathF.Max(222, MathF.Ceiling(Speech.Measure(Loc.T(text), CardWidth - 2 * Side).Y) + 162));
        SetAnswer(button);
        OnboardingModalScope.Watch(this, Window);

        Sounds.dialogueOpen.Play();
        card.FadeFrom(0, 1, 0.2);
        card.ZoomFrom(0.975f, 1, 0.32, Ease.BackOut);
        // At the slot machine, the card covers the machine's title, so that the win stays visible.
        var (anchor, home) = CasinoIntroLines.AfterSpin.Contains(line) ? (Anchor.Top, OverReels) : (Anchor.BottomLeft, Home);
        (card.Anchor, card.Offset) = (anchor, home + new Vector2(0, 14));
        card.Tween("rise", 0.32, share => card.Offset = home + new Vector2(0, 14 * (1 - share))).Ease(Ease.CubicOut);
    }

    void SetAnswer(string text)
    {
        answerText.Text = text;
        // Measures the translated words, since their width differs by language. A width of 150
        // stays at 230, a width of 300 gives 352.
        answer.Size = new(MathF.Max(230, answerText.Style.Measure(Loc.T(text)).X + 52), 72);
    }

    /// <summary>
    /// Unlike FinishLine, this does not report the line as said.
    /// </summary>
    void StopSpeech()
    {
        murmur.Stop();
        (bodyText.ShownLetters, IsSpeaking) = (int.MaxValue, false);
    }

    void FinishLine()
    {
        (bodyText.ShownLetters, IsSpeaking) = (int.MaxValue, false);
        Deeds.Tell(new OwnerLineSaid());
        SetAnswer(line!.Button);
    }

    void OnDialogueTapped()
    {
        // Only ShowLine starts speech, so the line is not null here. A direct line skips this
        // branch and is answered even in mid-sentence.
        if (IsSpeaking && !line!.Direct)
        {
            murmur.Stop();
            FinishLine();
            Vibrations.Selection();
        }
        else if (continueAction is { } action)
        {
            // Cleared before the call, so that a second tap cannot answer twice, and so that a new
            // callback set by the action is not wiped out.
            continueAction = null;
            Vibrations.Light();
            Deeds.Tell(new OwnerLineAnswered());
            action();
        }
    }

    void Animate()
    {
        var said = IsSpeaking ? (float)((Clock.Now - voiceStarted) / voiceDuration) : 1;
        // FinishLine ends the speaking state, so this branch runs once per line.
        if (IsSpeaking && said >= 1)
        {
            FinishLine();
            punch = answer.Punch(0.055f, 0.25);
        }
        else if (IsSpeaking && !Loc.IsArabic) // Arabic letters change their shape when the next one appears
            bodyText.ShownLetters = (int)MathF.Ceiling(said * bodyText.LetterCount);

        voiceTrack.Scale = new(MathF.Min(said, 1), 1, 1);
        // Each dot swings between 0.5 and 1.8 of its height, 1.6 radians ahead of the one before,
        // and rests at 0.5.
        for (var i = 0; i < voiceDots.Length; i++)
            voiceDots[i].Scale = new(1, IsSpeaking ? 1.15f + 0.65f * (float)Math.Sin(1.6 * i + 15 * Clock.Now) : 0.5f, 1);
        // The idle motion waits until the punch is over, so that the two don't move the button at
        // the same time.
        if (!IsSpeaking && punch is not { IsDone: false })
            answerFeel.Idle(Clock.Now);
    }
}
