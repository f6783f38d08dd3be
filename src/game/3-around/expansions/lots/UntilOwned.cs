using Tollaven.Engine;

namespace Tollaven;

/// <summary>On what has to make way for a business.</summary>
public sealed class UntilOwned(string expansion) : Component
{
    protected override void Created()
    {
        StationExpansions.Changed.Add(MakeWay);
        MakeWay();
    }

    protected override void Destroyed() => StationExpansions.Changed.Remove(MakeWay);

    void MakeWay()
    {
        if (StationExpansions.IsOwned(expansion))
            Node.Destroy();
    }
}
