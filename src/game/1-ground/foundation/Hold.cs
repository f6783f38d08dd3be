namespace Tollaven;

/// <summary>Lasts until it is disposed, best by a using. Letting go a second time does nothing.</summary>
public sealed class Hold(Action letGo) : IDisposable
{
    bool isOver;

    /// <summary>Several holds that end together.</summary>
    public static Hold All(params IDisposable[] holds) => new(() => Array.ForEach(holds, hold => hold.Dispose()));

    public void Dispose()
    {
        if (isOver)
            return;
        isOver = true;
        letGo();
    }
}
