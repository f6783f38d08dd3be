using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The body of a guest or of one of the staff: it takes its place, bets, cheers and sulks, and says for how much.</summary>
public sealed partial class CasinoPatronView : Component
{
    public const float Size = 0.8f; // of the townspeople: the casino is built to life
    const float MoneyShown = 1.6f;

    public static readonly Gait Gait = new(0.28f);

    static readonly TextStyle moneyStyle = new(StationUITheme.TitleFont, 38) { Outline = 0.12f, OutlineColour = "#2E0B40" };

    public enum Gestures { Lose = -1, Bet, Win }

    readonly Canvas sign = new("Money") { UnitsPerMetre = 200, Size = new(260, 60), Active = false, Verbatim = true };
    readonly Label money = new("", moneyStyle);
    Sitting sitting = null!;
    Bones bones = null!;
    Vector3 target;
    float moneyTime, gestureTime;

    public Gestures Gesture { get; private set; }
    public bool IsGesturing => gestureTime > 0;
    public bool IsSeated => sitting.IsSeated;
    public bool IsChangingSeat => sitting.IsChangingSeat;

    float GestureDuration => Gesture switch { Gestures.Bet => 1.4f, Gestures.Win => 3.6f, _ => 4.6f };

    public static CasinoPatronView Make(string template, float speed)
    {
        var person = Townspeople.Make($"casino/guest_{template}", speed, Gait, motions: Sitting.Motion);
        person.Scale *= Size;
        var view = new CasinoPatronView { sitting = person.Add(new Sitting()), bones = person.Get<Bones>()! };
        view.sign.Add(view.money);
        view.sign.Add(new EachFrame(() => view.sign.WorldRotation = Game.App.Look.Camera.Turn * Geometry.Turn(180)));
        person.Add(view.sign);
        return person.Add(view);
    }

    /// <summary>Takes his place where he stands, facing the game; seated, if there is a seat.</summary>
    public void PlayAt(Vector3 target, Vector3? seat, bool immediate)
    {
        (this.target, gestureTime) = (target, 0);
        var way = (target - (seat ?? Node.WorldPosition)).Flat();
        sitting.Settle(way.LengthSquared() < 0.001f ? Node.WorldRotation.Yaw() : way.Yaw(), seat, immediate);
        if (immediate)
            Get<Animator>()!.Time = App.Random("casino guests").Between(0, Get<Animator>()!.Length); // nobody breathes in step
    }

    public void Stand()
    {
        Calm();
        sitting.Stand();
    }

    public void Bet(int amount) => React(Gestures.Bet, $"-{amount}", new(1, 0.77f, 0.27f));
    public void Reward(int amount) => React(Gestures.Win, $"+{amount}", new(0.4f, 1, 0.63f));
    public void Lose() => React(Gestures.Lose, "NO WIN", new(1, 0.48f, 0.38f));

    void React(Gestures gesture, string text, Colour colour)
    {
        money.Text = text;
        money.Tint = colour;
        moneyTime = MoneyShown;
        if (IsChangingSeat)
            return;
        Gesture = gesture;
        gestureTime = GestureDuration;
    }

    void Calm()
    {
        gestureTime = 0;
        moneyTime = 0;
        sign.Active = false;
    }

    protected override void Disabled() => Calm();

    protected override void Update()
    {
        moneyTime = MathF.Max(moneyTime - Clock.Delta, 0);
        sign.Active = moneyTime > 0;
        if (sign.Active)
        {
            sign.Position = new(0, Geometry.Lerp(2.55f, 1.88f, sitting.SeatWeight) + 0.12f * (MoneyShown - moneyTime), 0);
            sign.Opacity = MathF.Min(moneyTime / 0.25f, 1);
        }
        if (!IsGesturing)
            return;
        gestureTime = MathF.Max(gestureTime - Clock.Delta, 0);
        if (!IsSeated)
            sitting.Lift(Jump);
    }
}
