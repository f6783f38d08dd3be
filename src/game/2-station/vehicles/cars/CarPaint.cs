using Tollaven.Engine;

namespace Tollaven;

/// <summary>The colours of cars. Saved games contain indices into this list.</summary>
public static class CarPaint
{
    static readonly Colour[] paints =
        ["#F2604A", "#22A7A6", "#FFBE3D", "#8CCBF2", "#FBEBD0", "#72B043", "#2F86E8", "#8A4F8F", "#D3D8E0", "#FF8A32"];

    /// <summary>Paints the car in a random colour, and returns the colour's index. Mud and foam from the car wash keep theirs.</summary>
    public static int Randomize(Node car) => Apply(car, car.App.Random("traffic").Whole(0, paints.Length));

    public static int Apply(Node car, int paint)
    {
        paint = Math.Clamp(paint, 0, paints.Length - 1);
        foreach (var mesh in car.InChildren<MeshView>())
        {
            if (!mesh.Node.Name.StartsWith("Car wash", StringComparison.Ordinal))
                mesh.Tint = paints[paint];
        }
        return paint;
    }
}
