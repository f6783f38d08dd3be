using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The body of a guest or employee. It stands or sits at a game and shows bets, wins and losses, with gestures and with the amount above
/// its head.
/// </summary>
public sealed class CasinoPatronView : Component
{
    public const float Size = 0.8f; // compared with people in town, where everything is larger than life
    const float MoneyDuration = 1.6f;
    const float HighestHop = 0.24f;

    public static readonly Gait Gait = new(0.28f);

    static readonly TextStyle moneyStyle = new(StationUITheme.TitleFont, 38) { Outline = 0.12f, OutlineColour = "#2E0B40" };

    static readonly (float Way, string Hand, string Thigh, string Shin)[] sides =
        [(-1, "rig:LeftHand", "rig:LeftUpLeg", "rig:LeftLeg"), (1, "rig:RightHand", "rig:RightUpLeg", "rig:RightLeg")];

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
    float Elapsed => GestureDuration - gestureTime;
    Vector3 Head => bones.Place("rig:Head");
    /// <summary>How high the guest is in the air. Winners who are standing jump twice.</summary>
    float Jump => Gesture == Gestures.Win && !IsSeated ? Hop(0.4f, 0.65f, HighestHop) + Hop(1.15f, 0.5f, 0.13f) : 0;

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

    /// <summary>Makes the guest face the game from where they stand. If there is a seat, they sit down on it.</summary>
    public void PlayAt(Vector3 target, Vector3? seat, bool immediate)
    {
        (this.target, gestureTime) = (target, 0);
        var way = (target - (seat ?? Node.WorldPosition)).Flat();
        sitting.Settle(way.LengthSquared() < 0.001f ? Node.WorldRotation.Yaw() : way.Yaw(), seat, immediate);
        if (immediate)
            Get<Animator>()!.Time = App.Random("casino guests").Between(0, Get<Animator>()!.Length); // so that guests don't breathe in step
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
        moneyTime = MoneyDuration;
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
            sign.Position = new(0, Geometry.Lerp(2.55f, 1.88f, sitting.SeatWeight) + 0.12f * (MoneyDuration - moneyTime), 0);
            sign.Opacity = MathF.Min(moneyTime / 0.25f, 1);
        }
        if (!IsGesturing)
            return;
        gestureTime = MathF.Max(gestureTime - Clock.Delta, 0);
        if (!IsSeated)
            sitting.Lift(Jump);
    }

    // Gestures are added to the pose of the current clip, so they work for people who sit and for people who stand. Offsets are in the
    // body's own coordinates.
    protected override void LateUpdate()
    {
        if (!IsGesturing || !Townspeople.IsInView(Node.WorldPosition))
            return;
        var weight = Geometry.Smooth(Math.Clamp(MathF.Min(Elapsed / 0.55f, gestureTime / 0.85f), 0, 1));
        switch (Gesture)
        {
            case Gestures.Bet:
                bones.Turn("rig:Spine1", 0, 6 * weight);
                Reach("rig:RightHand", target + FromBody(new(0.15f, -0.15f, -0.2f)), new(1, -1, -0.3f), weight);
                break;
            case Gestures.Lose:
                Bow(15 * weight, 22 * weight);
                foreach (var side in sides)
                    Reach(side.Hand, Head + FromBody(new(0.13f * side.Way, -0.08f, 0.33f)), new(0.3f * side.Way, -1, 1), weight);
                break;
            default:
                Cheer(weight);
                break;
        }
    }

    void Cheer(float weight)
    {
        Bow(-7 * weight, -10 * weight);
        var (wave, tucked) = (0.045f * MathF.Sin(10 * Elapsed), MathF.Min(Jump / HighestHop, 1));
        foreach (var side in sides)
        {
            bones.Turn(side.Thigh, 0, -16 * tucked);
            bones.Turn(side.Shin, 0, 32 * tucked);
            Reach(side.Hand, Head + FromBody(new(0.46f * side.Way, 0.34f - wave * side.Way, 0.1f)), new(side.Way, -0.3f, 0.5f), weight);
        }
    }

    Vector3 FromBody(Vector3 way) => Vector3.TransformNormal(way, Node.World);

    void Bow(float chest, float head)
    {
        bones.Turn("rig:Spine1", 0, chest);
        bones.Turn("rig:Head", 0, head);
    }

    /// <summary>Moves a hand to a point. The elbow's direction is blended, too, or it would snap into place at once.</summary>
    void Reach(string hand, Vector3 point, Vector3 elbowHint, float weight)
    {
        var (shoulder, elbow) = hand == "rig:LeftHand" ? ("rig:LeftArm", "rig:LeftForeArm") : ("rig:RightArm", "rig:RightForeArm");
        var bent = bones.Place(elbow) - (bones.Place(shoulder) + bones.Place(hand)) / 2;
        bones.Reach(hand, point, weight, Vector3.Lerp(Vector3.Normalize(bent), Vector3.Normalize(FromBody(elbowHint)), weight));
    }

    float Hop(float start, float duration, float height) =>
        (Elapsed - start) / duration is > 0 and < 1 and var share ? 4 * height * share * (1 - share) : 0;
}
