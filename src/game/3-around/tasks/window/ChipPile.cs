using Tollaven.Engine;

namespace Tollaven;

/// <summary>A decoration of three chips that lean on each other.</summary>
public sealed class ChipPile : Element
{
    public ChipPile() : base("Chips")
    {
        Hit = Hit.BranchThrough;
        Add(new IconView("Chips") { Anchor = new(0.36f, 0, 0.98f, 0.76f), Angle = 12 });
        Add(new IconView("Chips") { Anchor = new(0, 0.32f, 0.55f, 1), Angle = -14 });
        Add(new IconView("Chips") { Anchor = new(0.35f, 0.2f, 1, 1) });
    }
}
