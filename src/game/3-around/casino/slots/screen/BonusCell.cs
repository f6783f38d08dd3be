using Tollaven.Engine;

namespace Tollaven;

/// <summary>Covers one cell of a reel during hold-and-win, and shows money symbols rolling past.</summary>
public sealed class BonusCell : Element
{
    const float Speed = 1 / ReelView.SpinCycleInterval; // symbols per second
    const float RunUpTime = 0.2f, BrakeTime = 0.38f, BounceTime = 0.12f;

    // Symbols that only roll past are darkened, so that the locked ones stand out.
    static readonly Colour shade = new(0.52f, 0.4f, 0.58f, 0.9f);

    readonly SlotSymbolView resting, current, next;
    readonly SlotSymbolDefinition[] pool;
    readonly Chance visualRandom = Game.App.Random("reels");
    SlotSymbolDefinition? result;
    float offset;

    public BonusCell(SlotSymbolView resting, SlotSymbolDefinition[] pool) : base("BonusCellStrip")
    {
        this.resting = resting;
        this.pool = pool;
        Clips = true;
        Active = false;
        current = Add(new SlotSymbolView());
        next = Add(new SlotSymbolView());
    }

    public bool Running => Active;
    /// <summary>The symbol in this cell before hold-and-win. Null if it was wild or a money symbol.</summary>
    public SlotSymbolDefinition? IdleSymbol { get; private set; }
    public float SoundIntensity { get; private set; }

    public void Begin()
    {
        if (Running)
            return;
        IdleSymbol = resting.CurrentSymbol is { tier: SlotSymbolTier.Character } symbol ? symbol : null;
        current.SetSymbol(resting.CurrentSymbol);
        next.SetSymbol(visualRandom.Pick(pool));
        resting.SetSymbol(null);
        result = null;
        offset = 0;
        Active = true;
        Run(Turn());
    }

    public void Land(SlotSymbolDefinition symbol) => result ??= symbol;

    /// <summary>Stops at once, on the result if there is one yet. If that is a money symbol, it is locked.</summary>
    public void Cancel()
    {
        if (!Running)
            return;
        (Active, SoundIntensity) = (false, 0);
        resting.SetSymbol(result ?? current.CurrentSymbol);
        resting.SetLocked(result is { IsMoney: true });
    }

    IEnumerator<Wait> Turn()
    {
        for (var elapsed = 0f; result == null; elapsed += Clock.Delta)
        {
            var runUp = Geometry.Smooth(MathF.Min(elapsed / RunUpTime, 1));
            (SoundIntensity, Tint) = (Geometry.Lerp(0.25f, 1, runUp), Colour.White.Mix(shade, runUp));
            for (offset += SoundIntensity * Speed * Clock.Delta; offset >= 1; offset--)
                MoveDown(visualRandom.Pick(pool));
            Shift(offset);
            yield return Wait.Frame;
        }

        // Two more symbols move in: the one that is already on its way, then the result.
        var crossed = 0;
        for (var elapsed = Clock.Delta; elapsed < BrakeTime + BounceTime; elapsed += Clock.Delta)
        {
            var left = MathF.Max(1 - elapsed / BrakeTime, 0);
            var place = 2 - left * left * (2 - offset);
            (SoundIntensity, Tint) = (left, Colour.White.Mix(shade, left));
            while (crossed < (int)place)
                MoveDown(++crossed == 1 ? result : null);
            Shift(left > 0 ? place - crossed : 0.025f * ReelView.Bounce((elapsed - BrakeTime) / BounceTime));
            yield return Wait.Frame;
        }
        Cancel();
    }

    void MoveDown(SlotSymbolDefinition? symbol)
    {
        current.SetSymbol(next.CurrentSymbol);
        next.SetSymbol(symbol);
    }

    void Shift(float cells) =>
        (current.Position, next.Position) = (new(0, cells * ReelView.Pitch, 0), new(0, (cells - 1) * ReelView.Pitch, 0));
}
