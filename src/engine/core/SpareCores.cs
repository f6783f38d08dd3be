namespace Tollaven.Engine;

/// <summary>Options for parallel work in the background. They keep some cores free for the frames that run meanwhile.</summary>
static class SpareCores
{
    public static readonly ParallelOptions Only = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 3) };
}
