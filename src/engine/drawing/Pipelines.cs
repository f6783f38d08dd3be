using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

enum Blending
{
    Solid,
    /// <summary>Darkens the ground below.</summary>
    Patch,
    /// <summary>See-through, such as glass.</summary>
    Through,
}

/// <summary>Draws one kind of surface. It has two shaders for each kind of light: for rigid things and for figures with bones.</summary>
sealed class Pipeline(
    GL gl, Quality quality, Blending blending, string[] vertex, string[] fragment, string[] switches, Surface? surface = null)
{
    enum Light { Sun, Room, Lamps, CornerLamps }

    readonly Shader?[,] variants = new Shader?[4, 2];

    public Blending Blending => blending;
    public Surface? Surface => surface;

    /// <summary>False for glass and glowing things, which look the same in every light.</summary>
    public bool IsLit { get; init; } = true;

    /// <summary>
    /// If true, the same shader is used in the sun, under lamps and in rooms. It is a little slower, but fewer shaders have to be
    /// compiled at the start.
    /// </summary>
    public bool IsForAllLights { get; init; }

    public Shader Shader(Batch batch)
    {
        var light = LightOn(batch);
        return variants[(int)light, batch.HasBones ? 1 : 0] ??= Make(light, batch.HasBones);
    }

    Light LightOn(Batch batch)
    {
        // Without FineLamps, only vast things, such as the sea, are still lit by lamps pixel by pixel.
        var needsPixels = batch.IsLamplit && batch.Mesh.IsVast && blending == Blending.Solid;
        var lamps = surface != null && !quality.FineLamps && !needsPixels ? Light.CornerLamps : Light.Lamps;
        return !IsLit ? Light.Sun : IsForAllLights ? lamps : batch.IsIndoors ? Light.Room : batch.IsLamplit ? lamps : Light.Sun;
    }

    Shader Make(Light light, bool hasBones)
    {
        var declared = string.Concat((surface?.Numbers ?? []).Select(name => $"uniform float {name};\n"));
        List<string> all = [.. switches];
        if (blending == Blending.Through)
            all.Add("THROUGH");
        if (hasBones)
            all.Add("BONES");
        if (IsForAllLights)
            all.Add("ALL_LIGHTS");
        if (light == Light.Room)
            all.Add("INDOORS");
        if (light == Light.CornerLamps)
            all.Add("CORNER_LAMPS");
        if (light is Light.Lamps or Light.CornerLamps)
            all.Add($"LAMPS {(surface == null ? LampLight.Most : quality.Lamps)}");
        var shader = new Shader(gl, ["frame", "place", .. vertex], ["frame", .. fragment], [.. all], declared, surface?.Code ?? "").Use();
        shader.Set("shadows", Units.Shadows);
        shader.Set("pose", Units.Pose);
        shader.Set("picture", Units.Picture);
        return shader;
    }

    public void Dispose()
    {
        foreach (var shader in variants)
            shader?.Dispose();
    }
}

/// <summary>The numbers of the texture units.</summary>
static class Units
{
    public const int Picture = 0, Shadows = 1, Pose = 2;
}

/// <summary>Makes and keeps a pipeline for each kind of surface that materials use.</summary>
sealed class Pipelines(GL gl, Look look) : IDisposable
{
    static readonly Surface Plain = new("Solid", "");
    static readonly Surface Paint = new("Paint", "shine = 0.35;");
    static readonly Surface Gloss = new("Gloss", "shine = 1.6;");
    static readonly Surface Pictured = new("Picture",
        "vec4 seen = texture(picture, uv); albedo *= seen.rgb * seen.rgb; opacity *= seen.a;");

    const string Dot = "float seen = 1.0 - smoothstep(0.5, 1.0, length(uv * 2.0 - 1.0));";
    const string Cut = "vec4 look = texture(picture, uv); albedo *= look.rgb * look.rgb; float seen = look.a;";
    const string Soft = "opacity *= seen * open; open = 1.0;";
    const string Spark = Soft + "glow = albedo; albedo = vec3(0);";

    readonly Dictionary<(string, bool, bool), Pipeline> made = [];
    Quality quality = look.Quality;

    /// <summary>Sets the quality. Returns true if it has changed. All shaders are then compiled again.</summary>
    public bool Follow(Quality quality)
    {
        if (this.quality == quality)
            return false;
        this.quality = quality;
        Dispose();
        return true;
    }

    public Pipeline For(Material material)
    {
        // A special surface is always drawn in the same way, whether or not its material has a picture or is see-through.
        var isOurs = !look.Surfaces.ContainsKey(material.Shader);
        var key = (material.Shader, isOurs && material.Picture != null, isOurs && material.Colour.A < 1);
        if (!made.TryGetValue(key, out var pipeline))
            made[key] = pipeline = Make(material);
        return pipeline;
    }

    /// <summary>For large faces on which a lamp shines or a room ends. Lit pixel by pixel, they cost three times as much.</summary>
    public Pipeline Fine => fine ??= new(gl, quality, Blending.Solid, ["rich.vert"], ["sunlight", "rich.frag"], Switches, Plain);
    Pipeline? fine;

    string[] Switches => quality.SoftShadows ? ["SOFT"] : [];

    Pipeline Make(Material material)
    {
        // Paint and Gloss are so common that each kind of light gets its own shader. There are many other surfaces, but each is rare.
        Pipeline Rich(Surface surface, Blending blending) =>
            new(gl, quality, blending, ["rich.vert"], ["sunlight", "rich.frag"], [.. Switches, "TINTED"], surface)
            { IsForAllLights = surface != Paint && surface != Gloss };

        if (look.Surfaces.TryGetValue(material.Shader, out var special))
            return Rich(special, special.SeeThrough ? Blending.Through : Blending.Solid);
        switch (material.Shader)
        {
            case "Solid" when material.Picture != null:
                return Rich(Pictured, Blending.Through);
            case "Solid" when material.Colour.A < 1:
                return new(gl, quality, Blending.Through, ["rich.vert"], ["sunlight", "rich.frag"], Switches, Plain);
            case "Cutout":
                return new(gl, quality, Blending.Solid, ["solid.vert"], ["sunlight", "solid.frag"],
                    [.. Switches, $"CUTOUT {Material.CutoutCells}.0"]);
            case "Paint":
                return Rich(Paint, Blending.Solid);
            case "Gloss":
                return Rich(Gloss, Blending.Solid);
            case "Soft" or "Spark":
                var shape = material.Picture == null ? Dot : Cut;
                return Rich(new(material.Shader, shape + (material.Shader == "Soft" ? Soft : Spark)), Blending.Through);
            case "Glass":
                return new(gl, quality, Blending.Through, ["rich.vert"], ["sunlight", "rich.frag"], ["GLASS"], Plain) { IsLit = false };
            case "Glow":
                return new(gl, quality, Blending.Solid, ["plain.vert"], ["plain.frag"], []) { IsLit = false };
            case "Shadow":
                return new(gl, quality, Blending.Patch, ["plain.vert"], ["plain.frag"], ["PATCH"]) { IsLit = false };
        }
        if (material.Shader != "Solid")
            Log.Here.Error($"There is no surface \"{material.Shader}\"; it is drawn as Solid.");
        return new(gl, quality, Blending.Solid, ["solid.vert"], ["sunlight", "solid.frag"], Switches);
    }

    public void Dispose()
    {
        foreach (var pipeline in made.Values)
            pipeline.Dispose();
        made.Clear();
        fine?.Dispose();
        fine = null;
    }
}
