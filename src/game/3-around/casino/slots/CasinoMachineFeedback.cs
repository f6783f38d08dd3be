using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lets stars burst out of the cabinet after a win. They wait until the player has got up, because the game's screen covers the cabinet.
/// </summary>
/// <param name="source">A node in front of the cabinet. The stars spread around it.</param>
public sealed class CasinoMachineFeedback(SlotMachineController controller, CasinoSeat seat, Node source) : Component
{
    const int Stars = 14;
    const double BurstTime = 1.3;

    Node? sparkles;
    bool isBurstPending;

    protected override void Created()
    {
        controller.OnPaylineWinsEvaluated.Add(lines => isBurstPending = lines.Total > 0);
        controller.OnHoldAndWinResolved.Add(result => isBurstPending |= result.totalFeatureWin > 0);
    }

    protected override void Update()
    {
        if (!isBurstPending || seat.IsTaken)
            return;
        isBurstPending = false;
        sparkles ??= source.Add(MakeSparkles());
        sparkles.Active = true;
        sparkles.Tween("burst", BurstTime, Spread).Ease(Ease.Linear).Then(() => sparkles.Active = false);
    }

    static Node MakeSparkles()
    {
        var sparkles = new Node("Stars");
        for (var i = 0; i < Stars; i++)
        {
            sparkles.Add(new Node { Scale = default })
                .Add(new MeshView(Sparkle.Star, Material.Glow) { CastsShadow = false, Tint = i % 3 == 0 ? Colour.White : "#FFC21A" });
        }
        return sparkles;
    }

    void Spread(float share)
    {
        for (var i = 0; i < Stars; i++)
        {
            var age = Math.Clamp((share - 0.3f * i / Stars) / 0.7f, 0, 1);
            var (sin, cos) = MathF.SinCos(i * 2.4f); // the golden angle, which spreads them evenly
            var star = sparkles!.Children[i];
            star.Position = new Vector3(sin, cos, 0.2f) * (0.15f + (0.3f + 0.08f * (i % 4)) * Ease.CubicOut.At(age));
            star.Scale = new(MathF.Sin(age * MathF.PI) * (0.5f + 0.15f * (i % 3)));
        }
    }
}
