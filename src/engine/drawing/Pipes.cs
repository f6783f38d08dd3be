using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

enum Blending
{
    /// <summary>Hides what is behind it.</summary>
    Solid,
    /// <summary>Darkens the floor it lies on.</summary>
    Patch,
    Through,
}

/// <summary>How one kind of surface is drawn, on stiff things and on figures that bend.</summary>
sealed class Pipe(GL gl, Blending blending, string[] vertex, string[] fragment, string[] switches, Surface? surface = null)
{
    Shader? stiff, bending;

    public Blending Blending => blending;
    public Surface? Surface => surface;

    public Shader Shader(bool bends) => bends ? bending ??= Make("BONES") : stiff ??= Make();

    Shader Make(params string[] more)
    {
        var declared = string.Concat((surface?.Numbers ?? []).Select(name => $"uniform float {name};\n"));
        var shader = new Shader(gl, ["frame", "place", .. vertex], ["frame", .. fragment], [.. switches, .. more], declared, surface?.Code ?? "").Use();
        shader.Set("still", Units.Still);
        shader.Set("moving", Units.Moving);
        shader.Set("pose", Units.Pose);
        shader.Set("picture", Units.Picture);
        return shader;
    }

    public void Dispose()
    {
        stiff?.Dispose();
        bending?.Dispose();
    }
}

/// <summary>Which texture unit holds what.</summary>
static class Units
{
    public const int Picture = 0, Still = 1, Moving = 2, Pose = 3;
}

/// <summary>A pipe for each kind of surface that materials name.</summary>
sealed class Pipes(GL gl, Look look) : IDisposable
{
    static readonly Surface Paint = new("Paint", "shine = 0.35;");
    static readonly Surface Gloss = new("Gloss", "shine = 1.6;");
    static readonly Surface Pictured = new("Picture", "vec4 seen = texture(picture, uv); albedo *= seen.rgb * seen.rgb; opacity = seen.a;");

    readonly Dictionary<(string, bool), Pipe> made = [];
    bool soft;

    /// <summary>True when shaders have to be made anew, for a new quality.</summary>
    public bool Follow(Quality quality)
    {
        if (soft == quality.SoftShadows)
            return false;
        soft = quality.SoftShadows;
        Dispose();
        made.Clear();
        return true;
    }

    public Pipe For(Material material)
    {
        var key = (material.Shader, material.Picture != null);
        if (!made.TryGetValue(key, out var pipe))
            made[key] = pipe = Make(material);
        return pipe;
    }

    Pipe Make(Material material)
    {
        string[] switches = soft ? ["SOFT"] : [];
        Pipe Rich(Surface surface, Blending blending) => new(gl, blending, ["rich.vert"], ["sunlight", "rich.frag"], switches, surface);

        if (look.Surfaces.TryGetValue(material.Shader, out var special))
            return Rich(special, special.SeeThrough ? Blending.Through : Blending.Solid);
        switch (material.Shader)
        {
            case "Solid" when material.Picture != null:
                return Rich(Pictured, Blending.Through);
            case "Paint":
                return Rich(Paint, Blending.Solid);
            case "Gloss":
                return Rich(Gloss, Blending.Solid);
            case "Glass":
                return new(gl, Blending.Through, ["rich.vert"], ["sunlight", "rich.frag"], ["GLASS"]);
            case "Glow":
                return new(gl, Blending.Solid, ["plain.vert"], ["plain.frag"], []);
            case "Shadow":
                return new(gl, Blending.Patch, ["plain.vert"], ["plain.frag"], ["PATCH"]);
        }
        if (material.Shader != "Solid")
            Log.Here.Error($"There is no surface \"{material.Shader}\"; it is drawn as Solid.");
        return new(gl, Blending.Solid, ["solid.vert"], ["sunlight", "solid.frag"], switches);
    }

    public void Dispose()
    {
        foreach (var pipe in made.Values)
            pipe.Dispose();
    }
}
