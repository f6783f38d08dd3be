using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A bet on the felt of either table: a stack of chips that grows with the amount. All its chips have the same value.</summary>
public sealed class RouletteChip : Node
{
    const int Highest = 5;
    const float Radius = 0.043f, Thickness = 0.012f, DropHeight = 0.12f;

    static readonly Mesh faceMesh = Face();

    readonly int index;
    readonly Vector3 rest;
    readonly Node face;

    /// <param name="index">The index of the chips' value in <see cref="CasinoChipVisuals.Denominations"/>.</param>
    public RouletteChip(string name, int index, Vector3 rest) : base(name)
    {
        this.index = index;
        this.rest = rest;
        face = Add(new Node("Canonical chip face"));
        face.Add(new MeshView(faceMesh, Material.Solid with { Picture = CasinoChipVisuals.PictureOf(index) }) { CastsShadow = false });
    }

    /// <summary>Resizes the stack for this amount and drops it onto the table again.</summary>
    public void SetValue(int amount)
    {
        var value = CasinoChipVisuals.Denominations[index];
        var height = Math.Clamp((amount + value - 1) / value, 1, Highest);
        while (Children.Count - 1 < height)
            Add(App.Assets.Model($"casino/chip_{value}").Make().At(new(0, Thickness * (Children.Count - 1), 0), 30 * Children.Count));
        while (Children.Count - 1 > height)
            Children[^1].Destroy();
        face.Position = new(0, Thickness * height + 0.0005f, 0);
        Position = rest + new Vector3(0, DropHeight, 0);
        this.MoveTo(rest, 0.25).Ease(Ease.BounceOut);
    }

    public void Pulse() => this.ScaleTo(new(1.22f), 0.3).Repeat(4, backAndForth: true);

    static Mesh Face()
    {
        const float Half = Radius * 1.04f; // the picture has a margin
        var builder = new MeshBuilder("Shared casino chip face");
        builder.Face(new(Half, 0, -Half), new(-Half, 0, -Half), new(-Half, 0, Half), new(Half, 0, Half));
        return builder.Build();
    }
}
