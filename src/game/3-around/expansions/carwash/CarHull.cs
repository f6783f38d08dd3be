using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The outer surface of one kind of car, in the car's own coordinates. Mud is drawn on it, jets hit it, and it has points for foam.
/// </summary>
public sealed class CarHull
{
    const float Thickness = 0.006f; // metres between the paint and the skin above it
    const float Pitch = 0.25f; // metres between two dabs
    const float MostDepth = 0.6f; // metres; a ray from the side that gets further has gone through a window
    const int FacesInABox = 32;
    const float Coarse = 0.12f; // metres by which the skin may differ from afar

    readonly (Vector3 Corner, Vector3 One, Vector3 Other)[] faces;
    /// <summary>
    /// Boxes around groups of <see cref="FacesInABox"/> neighbouring faces. A ray misses most boxes, so <see cref="Meet"/> can skip their
    /// faces.
    /// </summary>
    readonly Box[] boxes;

    /// <summary>The whole car without its wheels. Its vertices are red on glass and black elsewhere, for the mud's shader.</summary>
    public readonly Mesh Skin;
    /// <summary>The same for one wheel, relative to its hub.</summary>
    public readonly Mesh WheelSkin;
    public readonly Box Bounds;
    /// <summary>Points where foam can stick. They are spread evenly over the visible surface.</summary>
    public readonly List<(Vector3 Place, Vector3 Normal)> Dabs = [];
    /// <summary>The index of the nearest dab for each of <see cref="CarWashLook.MapCells"/>.</summary>
    public readonly int[] NearestDabs;

    public CarHull(Car car)
    {
        var parts = car.Node.InChildren<MeshView>()
            .Where(part => part.Node.Name is not ("Shadow" or "Beam" or "Symbol") && !part.Node.IsPartOf(car.customer)).ToList();
        var wheels = parts.FindAll(part => IsWheel(part.Node));
        Skin = Cover([.. parts.Except(wheels)], car.Node);
        WheelSkin = Cover([wheels[0]], wheels[0].Node);
        var whole = Join(parts, car.Node);
        Bounds = whole.Bounds;
        faces = [.. whole.Indices.Chunk(3).Select(face => (whole.Points[face[0]],
            whole.Points[face[1]] - whole.Points[face[0]], whole.Points[face[2]] - whole.Points[face[0]]))];
        boxes = [.. whole.Indices.Chunk(3 * FacesInABox)
            .Select(group => group.Aggregate(Box.Empty, (box, at) => box.With(whole.Points[at])).Grown(0.001f))];
        PlaceDabs(new(0, car.template));
        NearestDabs = [.. CarWashLook.MapCells.Select(NearestDab)];
    }

    public static bool IsWheel(Node part) => part.Name.StartsWith("Wheel", StringComparison.Ordinal);

    int NearestDab(Vector3 place)
    {
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < Dabs.Count; i++)
        {
            if (Vector3.DistanceSquared(Dabs[i].Place, place) is var far && far < least)
                (nearest, least) = (i, far);
        }
        return nearest;
    }

    // The coarse version is made from the coarse shapes of the car. If it were simplified by itself, paint would show through the mud.
    static Mesh Cover(List<MeshView> parts, Node origin) => Join(parts, origin, 0, (Coarse, Join(parts, origin, Coarse)));

    static Mesh Join(List<MeshView> parts, Node origin, float error = 0, params (float, Mesh)[] coarser)
    {
        var builder = new MeshBuilder("Skin");
        Matrix4x4.Invert(origin.World, out var back);
        foreach (var part in parts)
        {
            var mesh = part.Mesh.Within(error);
            builder.Place = part.Node.World * back;
            foreach (var (material, from, count) in mesh.Parts)
            {
                builder.Colour = new(material == Material.Glass.Shader ? 1 : 0, 0, 0);
                Dictionary<int, int> copies = [];
                for (var i = from; i < from + count; i += 3)
                    builder.Triangle(Copy(mesh.Indices[i]), Copy(mesh.Indices[i + 1]), Copy(mesh.Indices[i + 2]));

                int Copy(int point)
                {
                    builder.Open = mesh.Colours[point].W;
                    return copies.TryGetValue(point, out var copy) ? copy
                        : copies[point] = builder.Point(mesh.Points[point] + mesh.Normals[point] * Thickness, mesh.Normals[point]);
                }
            }
        }
        return builder.Build(coarser);
    }

    /// <summary>Fills <see cref="Dabs"/> by casting rows of rays at the car, from above and from all four sides.</summary>
    void PlaceDabs(Chance chance)
    {
        var (least, most) = (Bounds.Least + new Vector3(0.1f, 0.3f, 0.1f), Bounds.Most);
        for (var z = least.Z; z < most.Z; z += Pitch)
        {
            for (var x = least.X; x < most.X; x += Pitch)
                Dab(new(x, most.Y, z), -Vector3.UnitY, most.Y);
        }
        for (var y = least.Y; y < most.Y; y += Pitch)
        {
            foreach (var side in (float[])[-1, 1])
            {
                for (var z = least.Z; z < most.Z; z += Pitch)
                    Dab(new(side * most.X, y, z), -side * Vector3.UnitX, MostDepth);
                for (var x = least.X; x < most.X; x += Pitch)
                    Dab(new(x, y, side < 0 ? Bounds.Least.Z : most.Z), -side * Vector3.UnitZ, 3 * MostDepth);
            }
        }

        void Dab(Vector3 from, Vector3 way, float reach)
        {
            var ray = new Ray(from - way * 0.1f + chance.InBall() * Pitch * 0.3f, way);
            if (Meet(ray, reach) is var (distance, normal)
                && !Dabs.Exists(dab => Vector3.Distance(dab.Place, ray.At(distance)) < Pitch * 0.7f))
                Dabs.Add((ray.At(distance), normal));
        }
    }

    /// <summary>Finds the first face that a ray hits. The normal points towards the ray's origin.</summary>
    public (float Distance, Vector3 Normal)? Meet(Ray ray, float reach)
    {
        if (!(Bounds.Entry(ray) <= reach))
            return null;
        (float, Vector3)? met = null;
        for (var i = 0; i < faces.Length; i++)
        {
            if (i % FacesInABox == 0 && !(boxes[i / FacesInABox].Entry(ray) <= reach))
            {
                i += FacesInABox - 1;
                continue;
            }
            var (corner, one, other) = faces[i];
            var across = Vector3.Cross(ray.Direction, other);
            var (scale, from) = (1 / Vector3.Dot(one, across), ray.From - corner);
            var u = Vector3.Dot(from, across) * scale;
            if (u is not (>= 0 and <= 1))
                continue;
            var up = Vector3.Cross(from, one);
            var (v, distance) = (Vector3.Dot(ray.Direction, up) * scale, Vector3.Dot(other, up) * scale);
            if (v >= 0 && u + v <= 1 && distance >= 0 && distance <= reach)
                met = (reach = distance, Vector3.Normalize(Vector3.Cross(one, other)) * MathF.Sign(scale));
        }
        return met;
    }
}
