using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using GltfNode = SharpGLTF.Schema2.Node;

namespace Tollaven.Engine;

/// <summary>Reads .glb files. They are right-handed and look to −z: z changes its sign on the way in, so east stays east.</summary>
static class ModelFile
{
    const int FramesASecond = 30;

    static readonly Dictionary<string, Material> Materials = new Material[]
    {
        Material.Solid, Material.Paint, Material.Gloss, Material.Glass, Material.Glow, Material.Shadow,
    }.ToDictionary(material => material.Shader);

    public static Model Read(string path)
    {
        var file = ModelRoot.Load(path, new ReadSettings { Validation = ValidationMode.Skip });
        var skin = file.LogicalSkins.Count > 0 ? file.LogicalSkins[0] : null;
        var root = file.DefaultScene.VisualChildren.Single();
        var skeleton = skin == null ? null : ReadSkeleton(skin, root);
        return new(ReadPart(root, skin, skeleton), skeleton, file.LogicalAnimations.ToDictionary(clip => clip.Name, ReadClip));
    }

    static ModelPart ReadPart(GltfNode node, Skin? skin, Skeleton? skeleton)
    {
        var place = node.LocalTransform.GetDecomposed();
        var (mesh, materials) = node.Mesh == null ? (null, []) : ReadMesh(node.Mesh, node.Skin, skeleton);
        // Where a figure's skin is, its bones say; the node's own place does not count.
        var parts = node.VisualChildren.Where(child => skin == null || !skin.Joints.Contains(child));
        return new(node.Name, node.Skin == null ? Turned(place.Translation) : default, node.Skin == null ? Turned(place.Rotation) : Quaternion.Identity,
            node.Skin == null ? place.Scale : Vector3.One, mesh, materials, [.. parts.Select(part => ReadPart(part, skin, skeleton))]);
    }

    static (Mesh, Material[]) ReadMesh(SharpGLTF.Schema2.Mesh source, Skin? skin, Skeleton? skeleton)
    {
        List<Vector3> points = [], normals = [];
        List<Vector4> colours = [];
        List<Vector2> spots = [];
        List<Grip> grips = [];
        List<int> corners = [];
        List<MeshPart> parts = [];
        var bones = skin?.Joints.Select(joint => (byte)skeleton!.Find(joint.Name)).ToArray();
        foreach (var piece in source.Primitives)
        {
            var (first, from) = (points.Count, corners.Count);
            foreach (var (a, b, c) in piece.GetTriangleIndices())
                corners.AddRange([first + a, first + c, first + b]);
            points.AddRange(piece.GetVertexAccessor("POSITION").AsVector3Array().Select(Turned));
            normals.AddRange(piece.GetVertexAccessor("NORMAL").AsVector3Array().Select(Turned));
            colours.AddRange(piece.GetVertexAccessor("COLOR_0")?.AsColorArray() ?? Enumerable.Repeat(Vector4.One, points.Count - first));
            if (piece.GetVertexAccessor("TEXCOORD_0") is { } places)
                spots.AddRange(places.AsVector2Array());
            if (bones != null)
            {
                grips.AddRange(piece.GetVertexAccessor("JOINTS_0").AsVector4Array().Zip(piece.GetVertexAccessor("WEIGHTS_0").AsVector4Array(),
                    (joint, weights) => new Grip(bones[(int)joint.X], bones[(int)joint.Y], bones[(int)joint.Z], bones[(int)joint.W], weights)));
            }
            parts.Add(new(piece.Material?.Name ?? "Solid", from, corners.Count - from));
        }
        var mesh = new Mesh(source.Name, [.. points], [.. normals], [.. colours], [.. corners], [.. parts])
        {
            Spots = spots.Count == points.Count ? [.. spots] : [],
            Grips = [.. grips],
        };
        return (mesh, [.. parts.Select(part => Materials.GetValueOrDefault(part.Material) ?? new Material(part.Material))]);
    }

    static Skeleton ReadSkeleton(Skin skin, GltfNode root)
    {
        List<Bone> bones = [];
        void Walk(GltfNode node, int parent)
        {
            var at = skin.Joints.ToList().IndexOf(node);
            if (at >= 0)
            {
                var place = node.LocalTransform.GetDecomposed();
                bones.Add(new(node.Name, parent, new(Turned(place.Rotation), Turned(place.Translation)), Turned(skin.InverseBindMatrices[at])));
                parent = bones.Count - 1;
            }
            foreach (var child in node.VisualChildren)
                Walk(child, parent);
        }
        Walk(root, -1);
        return new([.. bones]);
    }

    static Clip ReadClip(SharpGLTF.Schema2.Animation source)
    {
        var frames = Math.Max(1, (int)MathF.Round(source.Duration * FramesASecond)) + 1;
        T[] Each<T>(SharpGLTF.Animations.ICurveSampler<T> curve, Func<T, T> turned) =>
            [.. Enumerable.Range(0, frames).Select(i => turned(curve.GetPoint(i * source.Duration / (frames - 1))))];

        var tracks = source.Channels.GroupBy(channel => channel.TargetNode).Select(channels =>
        {
            var turns = channels.Select(channel => channel.GetRotationSampler()).FirstOrDefault(sampler => sampler != null);
            var moves = channels.Select(channel => channel.GetTranslationSampler()).FirstOrDefault(sampler => sampler != null);
            return new Track(channels.Key.Name,
                turns == null ? null : Each(turns.CreateCurveSampler(), Turned), moves == null ? null : Each(moves.CreateCurveSampler(), Turned));
        });
        return new(source.Name, source.Duration, [.. tracks]);
    }

    static Vector3 Turned(Vector3 v) => new(v.X, v.Y, -v.Z);
    static Quaternion Turned(Quaternion q) => new(-q.X, -q.Y, q.Z, q.W);
    static Matrix4x4 Turned(Matrix4x4 m) => Matrix4x4.CreateScale(1, 1, -1) * m * Matrix4x4.CreateScale(1, 1, -1);
}
