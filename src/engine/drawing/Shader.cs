using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>A shader program, put together from the files in shaders/.</summary>
sealed unsafe class Shader : IDisposable
{
    public const uint FrameBinding = 0;

    readonly GL gl;
    readonly uint program;
    readonly Dictionary<string, int> locations = [];
    RoomLight? roomLight;

    /// <param name="switches">Names to #define, which turn on parts of the code.</param>
    /// <param name="declared">Additional declarations for the fragment shader.</param>
    /// <param name="surface">Code that replaces the line //SURFACE in rich.frag.</param>
    public Shader(GL gl, string[] vertex, string[] fragment, string[]? switches = null, string declared = "", string surface = "")
    {
        this.gl = gl;
        program = gl.CreateProgram();
        var head = "#version 330 core\n" + string.Concat((switches ?? []).Select(word => $"#define {word}\n"));
        var parts = new[]
        {
            Compile(ShaderType.VertexShader, head, vertex),
            Compile(ShaderType.FragmentShader, head + declared, fragment, surface),
        };
        foreach (var part in parts)
            gl.AttachShader(program, part);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{string.Join(" + ", vertex.Concat(fragment))}: {gl.GetProgramInfoLog(program)}");
        foreach (var part in parts)
        {
            gl.DetachShader(program, part); // otherwise the driver keeps everything that it made from the source code
            gl.DeleteShader(part);
        }
        var frame = gl.GetUniformBlockIndex(program, "Frame");
        if (frame != uint.MaxValue)
            gl.UniformBlockBinding(program, frame, FrameBinding);
    }

    uint Compile(ShaderType type, string head, string[] files, string surface = "")
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, head + string.Concat(files.Select(Read)).Replace("//SURFACE", surface));
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{string.Join(" + ", files)}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    static string Read(string file)
    {
        using var stream = typeof(Shader).Assembly.GetManifestResourceStream(file)
            ?? throw new FileNotFoundException($"There is no shader {file}.glsl.");
        return new StreamReader(stream).ReadToEnd();
    }

    public Shader Use()
    {
        gl.UseProgram(program);
        return this;
    }

    int Location(string name)
    {
        if (!locations.TryGetValue(name, out var place))
            locations[name] = place = gl.GetUniformLocation(program, name);
        return place;
    }

    public void Set(string name, int value) => gl.Uniform1(Location(name), value);
    public void Set(string name, float value) => gl.Uniform1(Location(name), value);
    public void Set(string name, Vector2 value) => gl.Uniform2(Location(name), value);
    public void Set(string name, Vector3 value) => gl.Uniform3(Location(name), value);
    public void Set(string name, Vector4 value) => gl.Uniform4(Location(name), value);
    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            gl.Uniform4(Location(name), (uint)values.Length, (float*)first);
    }
    public void Set(string name, Matrix4x4 value) => gl.UniformMatrix4(Location(name), 1, false, (float*)&value);

    /// <summary>Sets the light of a room. This costs nothing if the room is the same as last time.</summary>
    public void Set(RoomLight light)
    {
        if (ReferenceEquals(light, roomLight))
            return;
        roomLight = light;
        Set("roomAbove", light.Above.Linear());
        Set("roomBelow", light.Below.Linear());
        Set("roomSide", light.Side.Linear());
        Set("roomShade", light.ShadeTint.Linear());
    }

    public void Dispose() => gl.DeleteProgram(program);
}
