using Tollaven.Engine;

namespace Tollaven;

/// <summary>Wires the station together, one step a frame, and declares it ready. A step that fails is logged and left behind.</summary>
public sealed class StationSceneBootstrap : Component
{
    protected override void Started() => Run(Open());

    IEnumerator<Wait> Open()
    {
        yield return Wait.Frame;
        SimulationSceneComponents.Instance!.servicePoint.line.RestoreForStartup();
        BootGame.MarkStationReady();
    }
}
