namespace Tollaven.Engine;

/// <summary>For work on many threads that must leave the frame its own core.</summary>
static class SpareCores
{
    public static readonly ParallelOptions Only = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 3) };
}
