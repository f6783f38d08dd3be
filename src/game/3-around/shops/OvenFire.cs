using Tollaven.Engine;

namespace Tollaven;

/// <summary>The fire in an oven. Its flames flicker around their lower ends, and it crackles.</summary>
sealed class OvenFire(Node[] flames) : Component
{
    const float Rise = 0.17f, Lean = 7; // share of a flame's height, and degrees

    Speaker? crackling;

    /// <summary>Lights the fire if the model has parts called "Flame 0", "Flame 1" and so on.</summary>
    public static void Light(Node oven)
    {
        Node[] flames = [.. Enumerable.Range(0, 9).Select(i => oven.FindDeep($"Flame {i}")).OfType<Node>()];
        if (flames.Length > 0)
            flames[0].Parent!.Add(new OvenFire(flames));
    }

    protected override void Enabled()
    {
        crackling ??= flames[0].Add(Sounds.ovenFire.MakeLoop());
        crackling.Play();
    }

    // Two waves that never repeat together look like a draught. Each flame is at another point of them.
    protected override void Update()
    {
        for (var i = 0; i < flames.Length; i++)
        {
            var t = (float)(Clock.Now % 1000) + 3.7f * i;
            var draught = 0.6f * MathF.Sin(6.1f * t) + 0.4f * MathF.Sin(15.7f * t);
            flames[i].Scale = new(1 - Rise / 2 * draught, 1 + Rise * draught, 1);
            flames[i].Rotation = Geometry.Turn(0, 0, Lean * MathF.Sin(4.3f * t));
        }
    }
}
