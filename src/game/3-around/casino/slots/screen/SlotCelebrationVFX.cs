using Tollaven.Engine;

namespace Tollaven;

/// <summary>Banknotes that fly over the slot machine, but behind the text of a banner. After a large win, more of them rain down.</summary>
public sealed class SlotCelebrationVFX : FlyingCoins
{
    float showerRemaining, emissionRate, emissionClock;

    SlotCelebrationVFX(Canvas layer) : base(layer, CasinoCashRewardHUD.MoneySprite, Capacity) { }

    public static SlotCelebrationVFX Make(Node owner, string name)
    {
        var layer = owner.Add(NewLayer(name, SlotScreen.NotesLevel));
        return layer.Add(new SlotCelebrationVFX(layer));
    }

    /// <summary>Begins with a burst of notes, then lets more rain down.</summary>
    /// <param name="intensity">0 or higher. The higher it is, the more notes there are and the longer it rains.</param>
    public void Celebrate(int intensity)
    {
        Burst(Middle, 28 + 10 * intensity);
        (showerRemaining, emissionRate) = (1.4f + 0.45f * intensity, 14 + 5 * intensity);
    }

    public override void Clear()
    {
        base.Clear();
        showerRemaining = emissionClock = 0;
    }

    protected override void Update()
    {
        if (IsCollecting)
            showerRemaining = 0;
        if (showerRemaining > 0)
        {
            showerRemaining -= Clock.Delta;
            for (emissionClock += emissionRate * Clock.Delta; emissionClock >= 1; emissionClock--)
                Rain();
        }
        base.Update();
    }
}
