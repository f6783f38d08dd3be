namespace Tollaven.Engine;

/// <summary>What the player does, whatever he does it with: one snapshot a frame.</summary>
public sealed class Input
{
    readonly Queue<DeviceEvent> waiting = new();

    /// <summary>Counts from the next frame on.</summary>
    public void Send(DeviceEvent happened) => waiting.Enqueue(happened);
}
