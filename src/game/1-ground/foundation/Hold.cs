namespace Tollaven;

/// <summary>A reservation that lasts until it is disposed, usually by a using block. Disposing it twice is safe.</summary>
public sealed class Hold(Action release) : IDisposable
{
    bool isReleased;

    /// <summary>Combines several holds into one.</summary>
    public static Hold All(params IDisposable[] holds) => new(() => Array.ForEach(holds, hold => hold.Dispose()));

    public void Dispose()
    {
        if (isReleased)
            return;
        isReleased = true;
        release();
    }
}
