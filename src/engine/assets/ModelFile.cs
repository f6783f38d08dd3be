using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using GltfNode = SharpGLTF.Schema2.Node;

namespace Tollaven.Engine;

/// <summary>
/// Reads .glb files. Their coordinates are right-handed, and models face −z. Changing the sign of z corrects both, and east stays east.
/// </summary>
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
        // Parts of the same shape share one mesh, so that a car's wheels need only one draw call.
        (Mesh, Material[])[] meshes = [.. file.LogicalMeshes.Select(mesh => ReadMesh(mesh, skin, skeleton))];
        return new(ReadPart(root, skin, meshes), skeleton, file.LogicalAnimations.ToDictionary(clip => clip.Name, ReadClip));
    }

    static ModelPart ReadPart(GltfNode node, Skin? skin, (Mesh, Material[])[] meshes)
    {
        // The bones decide where a figure's skin is. The transform of its node doesn't count.
        var place = node.Skin == null ? node.LocalTransform.GetDecomposed() : SharpGLTF.Transforms.AffineTransform.Identity;
        var (mesh, materials) = node.Mesh == null ? (null, []) : meshes[node.Mesh.LogicalIndex];
        var parts = node.VisualChildren.Where(child => skin == null || !skin.Joints.Contains(child));
        return new(node.Name, Turned(place.Translation), Turned(place.Rotation), place.Scale, mesh, materials,
            [.. parts.Select(part => ReadPart(part, skin, meshes))]);
    }

    static (Mesh, Material[]) ReadMesh(SharpGLTF.Schema2.Mesh source, Skin? skin, Skeleton? skeleton)
    {
        var count = source.Primitives.Sum(piece => piece.GetVertexAccessor("POSITION").Count);
        List<Vector3> points = new(count), normals = new(count);
        List<Vector4> colours = new(count);
        List<Vector2> uvs = [];
        List<BoneWeights> boneWeights = [];
        List<int> indices = new(source.Primitives.Sum(piece => piece.IndexAccessor?.Count ?? 0));
        List<MeshPart> parts = [];
        var bones = skin?.Joints.Select(joint => (byte)skeleton!.Find(joint.Name)).ToArray();
        foreach (var piece in source.Primitives)
        {
            var (first, from) = (points.Count, indices.Count);
            foreach (var (a, b, c) in piece.GetTriangleIndices())
                indices.AddRange(first + a, first + c, first + b);
            points.AddRange(piece.GetVertexAccessor("POSITION").AsVector3Array().Select(Turned));
            normals.AddRange(piece.GetVertexAccessor("NORMAL").AsVector3Array().Select(Turned));
            colours.AddRange(piece.GetVertexAccessor("COLOR_0")?.AsColorArray() ?? Enumerable.Repeat(Vector4.One, points.Count - first));
            if (piece.GetVertexAccessor("TEXCOORD_0") is { } places)
                uvs.AddRange(places.AsVector2Array());
            if (piece.GetVertexAccessor("JOINTS_0") is { } joints)
            {
                boneWeights.AddRange(joints.AsVector4Array().Zip(
                    piece.GetVertexAccessor("WEIGHTS_0").AsVector4Array(),
                    (joint, weights) =>
                        new BoneWeights(bones![(int)joint.X], bones[(int)joint.Y], bones[(int)joint.Z], bones[(int)joint.W], weights)));
            }
            parts.Add(new(piece.Material?.Name ?? "Solid", from, indices.Count - from));
        }
        var mesh = new Mesh(source.Name, [.. points], [.. normals], [.. colours], [.. indices], [.. parts])
        {
            UVs = uvs.Count == points.Count ? [.. uvs] : [],
            BoneWeights = [.. boneWeights],
            IsLasting = true,
        };
        return (mesh, [.. parts.Select(part => Materials.GetValueOrDefault(part.Material) ?? new Material(part.Material))]);
    }

    static Skeleton ReadSkeleton(Skin skin, GltfNode root)
    {
        List<Bone> bones = [];
        var joints = skin.Joints.ToList();
        void Walk(GltfNode node, int parent)
        {
            var at = joints.IndexOf(node);
            if (at >= 0)
            {
                var place = node.LocalTransform.GetDecomposed();
                bones.Add(new(node.Name, parent, new(Turned(place.Rotation), Turned(place.Translation)),
                    Turned(skin.InverseBindMatrices[at])));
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
        var tracks = source.Channels.GroupBy(channel => channel.TargetNode).Select(channels =>
        {
            var turns = channels.Select(channel => channel.GetRotationSampler()).FirstOrDefault(sampler => sampler != null);
            var moves = channels.Select(channel => channel.GetTranslationSampler()).FirstOrDefault(sampler => sampler != null);
            return new Track(channels.Key.Name,
                turns == null ? null : Even(turns.GetLinearKeys(), source.Duration, (a, b, share) => Turned(Quaternion.Slerp(a, b, share))),
                moves == null ? null : Even(moves.GetLinearKeys(), source.Duration, (a, b, share) => Turned(Vector3.Lerp(a, b, share))));
        });
        return new(source.Duration, [.. tracks]);
    }

    /// <summary>Turns keys into values at even steps of time, so that the game needn't search for the right key in every frame.</summary>
    static T[] Even<T>(IEnumerable<(float Time, T Value)> keys, float length, Func<T, T, float, T> mix)
    {
        var all = keys.ToArray();
        var values = new T[Math.Max(1, (int)MathF.Round(length * FramesASecond)) + 1];
        for (int i = 0, key = 0; i < values.Length; i++)
        {
            var time = i * length / (values.Length - 1);
            while (key < all.Length - 2 && all[key + 1].Time < time)
                key++;
            var (from, to) = (all[key], all[Math.Min(key + 1, all.Length - 1)]);
            values[i] = mix(from.Value, to.Value, to.Time > from.Time ? Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1) : 0);
        }
        return values;
    }

    static Vector3 Turned(Vector3 v) => new(v.X, v.Y, -v.Z);
    static Quaternion Turned(Quaternion q) => new(-q.X, -q.Y, q.Z, q.W);
    static Matrix4x4 Turned(Matrix4x4 m) => Matrix4x4.CreateScale(1, 1, -1) * m * Matrix4x4.CreateScale(1, 1, -1);
}
