using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws the foam on a car as separate lumps. The amount depends only on how long somebody has sprayed. The jet decides where the next
/// lump appears or is rinsed off. Rinsed lumps run down the car and leave pale puddles on the floor for a moment.
/// </summary>
public sealed class CarFoam(CarWashCar visit) : Component
{
    const float SwellTime = 0.45f, ClearTime = 0.3f, MeltTime = 2.2f;
    const float SlidePull = 3.2f, RunOff = 1.3f; // m/s² downwards, and m/s towards the side of the car

    static readonly Colour[] shades = ["#FFFFFF", "#FFFFFF", "#FFEBF7", "#FFDFF1", "#F2FAFF"];
    static readonly Colour puddleShade = "#F2F7FF"; // all puddles have the same colour, so they seem to merge

    sealed class Lump(Vector3 home, Vector3 normal, float size, Colour shade)
    {
        public readonly Vector3 home = home, normal = normal;
        public readonly float size = size;
        public readonly Colour shade = shade;
        public MeshView? view;
        public double? laidAt, rinsedAt;
    }

    readonly Node root = new("Car wash foam");
    Lump[] lumps = [];
    int laid, rinsed;
    double settledAt;

    /// <summary>True while a lump is growing or sliding off.</summary>
    public bool IsChanging => Clock.Now <= settledAt;

    /// <summary>How foamy and how clean the car is at one of the hull's <see cref="CarHull.Dabs"/>. Both values are from 0 to 1.</summary>
    public (float Foam, float Clean) At(int dab) => (Share(lumps[dab].laidAt, SwellTime), Share(lumps[dab].rinsedAt, ClearTime));

    float Share(double? since, float seconds) => since is { } start ? MathF.Min((float)(Clock.Now - start) / seconds, 1) : 0;

    protected override void Created()
    {
        Node.Add(root);
        var chance = App.Random("spray");
        lumps = [.. visit.Hull.Dabs.Select(dab => new Lump(dab.Place, dab.Normal, chance.Between(0.12f, 0.24f), chance.Pick(shades)))];
        var (shape, foam) = (App.Assets.Model("wash/foam").Root.Mesh!, new[] { CarWashLook.Foam });
        foreach (var lump in lumps)
        {
            lump.view = root.Add(new Node { Rotation = Geometry.Facing(lump.normal), Scale = new(0.01f) })
                .Add(new MeshView(shape, foam) { Tint = lump.shade, CastsShadow = false, Visible = false });
        }
        CatchUp(Clock.Now - 10); // 10 seconds ago, so that foam from a saved game is already fully grown
    }

    void CatchUp(double now)
    {
        for (; laid < (int)(visit.foam * lumps.Length); laid++)
        {
            var lump = Nearest(static each => each.laidAt == null);
            (lump.laidAt, settledAt) = (now, Clock.Now + SwellTime + 0.2);
            lump.view!.Visible = true;
        }
        for (; rinsed < (int)(visit.rinse * lumps.Length); rinsed++)
            (Nearest(static each => each.rinsedAt == null).rinsedAt, settledAt) = (now, Clock.Now + 2 * MeltTime);
    }

    Lump Nearest(Func<Lump, bool> isLeft)
    {
        var (nearest, least) = (lumps[0], float.MaxValue);
        foreach (var lump in lumps)
        {
            if (isLeft(lump) && Vector3.DistanceSquared(OnOneSide(lump.home), OnOneSide(visit.sprayedAt)) is var far && far < least)
                (nearest, least) = (lump, far);
        }
        return nearest;
    }

    /// <summary>
    /// Treats both sides of the car as one, so that they get foamy and clean together. Otherwise the side that the player sees would be
    /// finished early, and the last seconds of spraying would change nothing on it.
    /// </summary>
    static Vector3 OnOneSide(Vector3 place) => place with { X = MathF.Abs(place.X) };

    protected override void Update()
    {
        CatchUp(Clock.Now);
        // Foam on the floor stays there when the car drives off.
        if (visit.Car.isLeaving && root.Parent == Node)
        {
            root.PickUpTo(visit.Wash.Node);
            root.After(2 * MeltTime, root.Destroy);
        }
        foreach (var lump in lumps)
        {
            if (lump.view.Alive() is not { Visible: true } view)
                continue;
            if (lump.rinsedAt is { } since)
                Slide(lump, view, (float)(Clock.Now - since));
            else
                Swell(lump, view.Node);
        }
    }

    void Swell(Lump lump, Node node)
    {
        var breath = 1 + 0.04f * MathF.Sin((float)(Clock.Now - lump.laidAt!.Value) * 14 * lump.size);
        node.Position = lump.home;
        node.Scale = new Vector3(1, 1, 0.72f) * MathF.Max(lump.size * breath * Ease.BackOut.At(Share(lump.laidAt, SwellTime)), 0.01f);
    }

    /// <summary>Moves a rinsed lump to the edge of the car and down its side, then lets it spread out on the floor.</summary>
    void Slide(Lump lump, MeshView view, float age)
    {
        var falls = MathF.Sqrt(2 * MathF.Max(lump.home.Y, 0.05f) / SlidePull);
        var melted = MathF.Max(age - falls, 0) / MeltTime;
        if (melted >= 1)
        {
            view.Visible = false;
            return;
        }
        var toEdge = MathF.Max(visit.Hull.Bounds.Most.X - MathF.Abs(lump.home.X), 0) * (1 - MathF.Abs(lump.normal.Z));
        var aside = MathF.CopySign(MathF.Min(age * RunOff, toEdge), lump.home.X) * Vector3.UnitX + lump.normal.Flat() * melted * 0.6f;
        var fallen = MathF.Min(age / falls, 1);
        view.Node.Position = (lump.home + aside).Flat(Geometry.Lerp(lump.home.Y, 0.02f, fallen * fallen));
        view.Node.Rotation = Quaternion.Identity;
        var drop = Vector3.Lerp(new(0.85f), new(0.18f, 0.34f, 0.18f), MathF.Min(age * 5, 1));
        var puddle = new Vector3(1.5f, 0.03f, 1.5f) * (1 - melted * melted);
        view.Node.Scale = Vector3.Lerp(drop, puddle, MathF.Min(melted * 9, 1)) * lump.size;
        (view.Tint, view.Amount) = (lump.shade.Mix(puddleShade, fallen), MathF.Min(age * 3, 1));
    }
}
