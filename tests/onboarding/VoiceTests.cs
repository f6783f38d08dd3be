using Tollaven.Engine;
using Xunit;
using Ending = Tollaven.MurmurLine.Ending;

namespace Tollaven.Tests;

public sealed class VoiceTests : StationTest
{
    static readonly Instruction pay = new("TAKE A CARD PAYMENT", "Enter <b>$12.35</b> on the terminal."), wait = new("WAIT A MOMENT");

    int stage;
    Instruction? shown;

    bool IsHeard => Player.App.Audio.Playing.Any(speaker => speaker.Bus == Player.App.Audio.Speech);

    StationOnboardingVoice AddVoice()
    {
        var panel = new Canvas();
        var voice = panel.Add(new StationOnboardingVoice(() => stage, () => shown));
        panel.Add(new VoiceButton(voice));
        Station.Add(panel);
        return voice;
    }

    bool Speaks(Instruction instruction)
    {
        shown = instruction;
        Player.Wait(0.1);
        return Player.Until(() => IsHeard, 0.5);
    }

    [Fact]
    public void SyllablesAndPausesAreFoundInEveryScript()
    {
        (string Text, int Syllables, Ending[] Endings)[] lines =
        [
            ("Good morning, <b>boss</b>!", 4, [Ending.Comma, Ending.Exclamation]),
            ("WAIT\nPay $12.35 now?", 7, [Ending.Stop, Ending.Question]),
            ("Öl für Ümit.", 4, [Ending.Stop]),
            ("Доброе утро!", 4, [Ending.Exclamation]),
            ("おはよう、店長！", 6, [Ending.Comma, Ending.Exclamation]),
            ("좋은 아침", 4, [Ending.Stop]),
            ("صباح الخير؟", 5, [Ending.Question]),
            ("…", 0, []),
        ];
        Assert.All(lines, line =>
        {
            var beats = new MurmurLine(line.Text).Beats;
            Assert.Equal(line.Syllables, beats.Count);
            Assert.Equal(line.Endings, beats.Select(MurmurLine.EndingOf).OfType<Ending>());
        });
    }

    [Fact]
    public async Task EverySyllableIsHeardWithoutClicksAndSentencesHavePauses()
    {
        var line = new MurmurLine("Good morning, Boss! The station is all yours. Shall we open up?");
        foreach (var voice in (Sound[])[Sounds.murmurHelper, Sounds.murmurStoryteller])
        {
            var sung = new Recording(Player.App.Assets.Recording(voice.Clip), line.Length, line.Sing);
            await sung.Prepare();
            var samples = sung.Samples.ToArray();
            int Peak(float from) => samples.Skip((int)(from * sung.Rate)).Take(sung.Rate / 50).Max(sample => Math.Abs((int)sample));

            Assert.All(line.Beats, beat => Assert.InRange(Peak(beat.At + 0.08f), 2000, 25000));
            Assert.InRange(Peak(line.Beats[4].At - 0.1f), 0, 100);
            Assert.InRange(samples.Zip(samples.Skip(1), (one, next) => Math.Abs(next - one)).Max(), 0, 2500);
        }
    }

    [Fact]
    public void AnInstructionIsSpokenOncePerStageAndPausesWhileHidden()
    {
        var voice = AddVoice();
        Assert.True(Speaks(pay));
        shown = null;
        Player.Wait(20);
        Assert.False(IsHeard || voice.IsSpeaking);
        Assert.True(Speaks(pay));
        Assert.True(Player.Until(() => !voice.IsSpeaking, 10));

        Assert.False(Speaks(pay with { Body = pay.Body.Replace("12.35", "7.10") }));
        Assert.True(Speaks(wait));
        Assert.False(Speaks(pay));
        stage++;
        Assert.True(Speaks(pay));
    }

    [Fact]
    public void MutingIsSavedAndUnmutingSpeaksAtOnce()
    {
        AddVoice();
        Assert.True(Speaks(pay));
        Player.Tap("U");
        Assert.False(IsHeard);

        Player.LosePower();
        AddVoice();
        Assert.False(Speaks(wait));
        Player.Tap("U");
        Assert.True(Player.Until(() => IsHeard, 0.05));
    }
}
