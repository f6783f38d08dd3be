using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The portraits of one, two or four workers, by name. They are scaled to the element's height.</summary>
public sealed class TeamPicture : Element
{
    /// <summary>
    /// For each number of people, from back to front: offset to the side, offset upwards, size. All are shares of the height.
    /// </summary>
    static readonly Dictionary<int, (float Aside, float Up, float Size)[]> groups = new()
    {
        [1] = [(0, 0, 1)],
        [2] = [(0.31f, 0, 0.95f), (-0.35f, 0, 0.95f)],
        [4] = [(0.2f, 0.38f, 0.58f), (-0.2f, 0.38f, 0.58f), (0.21f, 0, 0.6f), (-0.23f, 0, 0.6f)],
    };

    static readonly (float Aside, float Up, float Size)[] fourInARow =
        [(0.55f, 0, 0.92f), (-0.6f, 0, 0.92f), (0.2f, -0.08f, 0.84f), (-0.19f, -0.08f, 0.84f)];

    /// <param name="wide">Four people are in one row instead of two.</param>
    public TeamPicture(string[] workers, float height, bool wide = false) : base("Station staff")
    {
        Anchor = Anchor.Bottom;
        Size = new(height);
        Hinge = new(0.5f, 1);
        foreach (var (i, (aside, up, size)) in (wide && workers.Length == 4 ? fourInARow : groups[workers.Length]).Index())
        {
            Add(new PictureView(StationUITheme.Portrait(workers[^(i + 1)]), "Worker artwork")
            {
                Anchor = Anchor.Bottom,
                Offset = new Vector2(aside, -up) * height,
                Size = new(size * height),
            });
        }
    }
}
