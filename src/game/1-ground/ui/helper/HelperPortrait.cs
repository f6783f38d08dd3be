using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The portrait of the station's helper, with the proportions 4 : 5. It moves its lips during speech, and blinks or smiles now and then.
/// </summary>
public sealed class HelperPortrait : PictureView
{
    public enum Face { Neutral, Blink, Happy, Talk, Wink }

    const double LipTime = 0.11;
    const double BlinkTime = 0.45, SmileTime = 1.6;

    static readonly Face[] whims = [Face.Blink, Face.Happy, Face.Wink];

    readonly Picture[] faces = [.. Enum.GetNames<Face>().Select(face => Game.App.Assets.Picture($"helper/{face}"))];
    readonly Chance chance = Game.App.Random("helper's face");
    readonly Func<bool> isSpeaking;
    Face mood;
    double moodEnds, nextWhim;
    long lastSeen = -2;

    public HelperPortrait(Func<bool> isSpeaking) : base(null, "Helper")
    {
        this.isSpeaking = isSpeaking;
        Picture = faces[0];
        Add(new EachFrame(Animate));
    }

    public Face Shown { get; private set; }

    /// <summary>Makes the helper smile for a moment.</summary>
    public void Cheer() => SetMood(Face.Happy);

    void SetMood(Face face)
    {
        mood = face;
        moodEnds = Clock.Now + (face == Face.Blink ? BlinkTime : SmileTime);
        nextWhim = moodEnds + chance.Between(4, 7);
    }

    void Animate()
    {
        var now = Clock.Now;
        if (App.Frame > lastSeen + 1)
            (moodEnds, nextWhim) = (0, now + chance.Between(3, 5)); // the portrait has just appeared
        lastSeen = App.Frame;
        if (isSpeaking())
            nextWhim = Math.Max(nextWhim, now + 1);
        else if (now >= nextWhim)
            SetMood(chance.Pick(Array.FindAll(whims, whim => whim != mood)));
        Shown = now < moodEnds ? mood : isSpeaking() && (long)(now / LipTime) % 2 == 0 ? Face.Talk : Face.Neutral;
        Picture = faces[(int)Shown];
    }
}
