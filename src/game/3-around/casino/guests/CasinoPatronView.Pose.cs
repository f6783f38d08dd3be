/*
 * Bends the figure's bones into a gesture for a bet, a win or a loss. LateUpdate derives a weight
 * from gestureTime, which counts down, and the spine, head and hands follow that weight, so the
 * gesture blends into the clip and out again. Jump depends on the same time, and here it sets how
 * far the legs are tucked.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// Gestures are laid over whatever the clip does, so they suit those who sit and those who stand. Measures are the figure's own.
public sealed partial class CasinoPatronView
{
    const float HighestHop = 0.24f;

    static readonly (float Way, string Hand, string Thigh, string Shin)[] sides =
        [(-1, "rig:LeftHand", "rig:LeftUpLeg", "rig:LeftLeg"), (1, "rig:RightHand", "rig:RightUpLeg", "rig:RightLeg")];

    float Elapsed => GestureDuration - gestureTime;

    /// <summary>A winner who stands jumps twice.</summary>
    float Jump => Gesture == Gestures.Win && !IsSeated ? Hop(0.4f, 0.65f, HighestHop) + Hop(1.15f, 0.5f, 0.13f) : 0;

    /// <summary>
    /// A parabola that is 0 at both ends and reaches the full height halfway, where share is 0.5.
    /// The hops in Jump last from 0.4 to 1.05 s and from 1.15 to 1.65 s, so their sum is never more
    /// than one hop.
    /// </summary>
    float Hop(float start, float duration, float height) =>
        (Elapsed - start) / duration is > 0 and < 1 and var share ? 4 * height * share * (1 - share) : 0;

    protected override void LateUpdate()
    {
        if (!IsGesturing || !Townspeople.IsInView(Node.WorldPosition))
            return;
        // Fades in over 0.55 s and out over the last 0.85 s. A bet lasts 1.4 s, so it has its full
        // weight only for an instant.
        var weight = Geometry.Smooth(Math.Clamp(MathF.Min(Elapsed / 0.55f, gestureTime / 0.85f), 0, 1));
        switch (Gesture)
        {
            case Gestures.Bet:
                bones.Turn("rig:Spine1", 0, 6 * weight);
                Reach("rig:RightHand", target + Own(new(0.15f, -0.15f, -0.2f)), new(1, -1, -0.3f), weight);
                break;
            case Gestures.Lose:
                Bow(15 * weight, 22 * weight);
                foreach (var side in sides)
                    Reach(side.Hand, Head + Own(new(0.13f * side.Way, -0.08f, 0.33f)), new(0.3f * side.Way, -1, 1), weight);
                break;
            default:
                Cheer(weight);
                break;
        }
    }

    void Cheer(float weight)
    {
        Bow(-7 * weight, -10 * weight);
        // The second hop tucks the legs by 0.13 / 0.24, about 54 percent. Seated winners have a
        // Jump of 0, so their legs stay as they are.
        var (wave, tucked) = (0.045f * MathF.Sin(10 * Elapsed), MathF.Min(Jump / HighestHop, 1));
        foreach (var side in sides)
        {
            bones.Turn(side.Thigh, 0, -16 * tucked);
            bones.Turn(side.Shin, 0, 32 * tucked);
            Reach(side.Hand, Head + Own(new(0.46f * side.Way, 0.34f - wave * side.Way, 0.1f)), new(side.Way, -0.3f, 0.5f), weight);
        }
    }

    Vector3 Head => bones.Place("rig:Head");

    /// <summary>
    /// Applies the node's rotation and scale but not its position, so the result can be added to a
    /// point in the world.
    /// </summary>
    Vector3 Own(Vector3 way) => Vector3.TransformNormal(way, Node.World);

    void Bow(float chest, float head)
    {
        bones.Turn("rig:Spine1", 0, chest);
        bones.Turn("rig:Head", 0, head);
    }

    /// <summary>The elbow comes round with the hand, or it would snap there at once.</summary>
    void Reach(string hand, Vector3 point, Vector3 elbowHint, float weight)
    {
        var (shoulder, elbow) = hand == "rig:LeftHand" ? ("rig:LeftArm", "rig:LeftForeArm") : ("rig:RightArm", "rig:RightForeArm");
        // Leads from the middle between shoulder and hand to the elbow, which is how the arm bends
        // now. At weight 0, this direction is kept.
        var bent = bones.Place(elbow) - (bones.Place(shoulder) + bones.Place(hand)) / 2;
        bones.Reach(hand, point, weight, Vector3.Lerp(Vector3.Normalize(bent), Vector3.Normalize(Own(elbowHint)), weight));
    }
}
