using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Stacks the boat market's deliveries in front of its street door, in two rows of three.</summary>
public sealed class QuayDrop : Component, IDropZone
{
    const int DropLayers = 4;
    const float Deck = 0.15f, LayerHeight = 0.44f;
    static readonly float[] DropColumns = [-9.8f, -8.4f, -7], DropRows = [27.9f, 27];
    static readonly Vector3 slack = new(0.08f, 0.16f, 0.08f);

    public Sound Arrival => Sounds.harbourDeliveredSound;

    public void Drop(DeliveredBox box)
    {
        Scene.Add(box.Node.At(NextDrop(box.Size)));
        box.Save();
    }

    /// <summary>Finds the first free place, layer by layer. If all are taken, the box falls onto the middle of the pile.</summary>
    Vector3 NextDrop(Vector3 size) =>
        (from layer in Enumerable.Range(0, DropLayers)
         from z in DropRows
         from x in DropColumns
         select new Vector3(x, Deck + layer * LayerHeight, z))
        .FirstOrDefault(place => IsFree(place, size), new(DropColumns[1], Deck + DropLayers * LayerHeight, DropRows[0]));

    bool IsFree(Vector3 bottom, Vector3 size) =>
        App.Physics.InBox(bottom + Vector3.UnitY * (size.Y / 2 + 0.05f), size - slack, Quaternion.Identity, new Collider[1]) == 0;
}
