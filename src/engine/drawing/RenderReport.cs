namespace Tollaven.Engine;

/// <summary>What the last frame cost.</summary>
public sealed class RenderReport
{
    readonly Dictionary<string, double> times = [];

    /// <summary>Shadows included.</summary>
    public int Triangles { get; private set; }
    public int Draws { get; private set; }
    /// <summary>Milliseconds of each pass. Right only while the renderer measures.</summary>
    public IReadOnlyDictionary<string, double> Times => times;

    internal void Clear() => (Triangles, Draws) = (0, 0);

    internal void Count(int triangles)
    {
        Triangles += triangles;
        Draws++;
    }

    internal void Time(string pass, double milliseconds) => times[pass] = milliseconds;

    public override string ToString() =>
        $"{Triangles} triangles, {Draws} draws; {string.Join(", ", times.Select(pass => $"{pass.Key} {pass.Value:0.0} ms"))}";
}
