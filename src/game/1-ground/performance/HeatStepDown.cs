using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lowers the quality to Low if the machine stays hot, until it has cooled down. Each time this happens again, the machine has to stay cool
/// for longer.
/// </summary>
public sealed class HeatStepDown
{
    const double LowHotSeconds = 30, LowCoolSeconds = 120;

    double? hotSince, cooledSince;
    int heatLows;

    static double Now => Game.App.Real.Now;
    double LowCoolWait => LowCoolSeconds * (1 << Math.Clamp(heatLows - 1, 0, 2));

    public string State => Outlook + (heatLows > 0 ? $", {heatLows}x this session" : "");

    string Outlook => (DeviceQualityTier.Chosen.Name, DeviceQualityTier.HeatLow) switch
    {
        (var name, true) when cooledSince is { } since => $"Low for heat, back to {name} in {since + LowCoolWait - Now:F0} s",
        (var name, true) => $"Low for heat, back to {name} after {LowCoolWait:F0} s below hot",
        ("Low", _) => "Low chosen, nothing to drop",
        (var name, _) when hotSince is { } since => $"{name}, Low in {since + LowHotSeconds - Now:F0} s",
        (var name, _) => $"{name}, Low after {LowHotSeconds:F0} s hot",
    };

    public void Forget() => hotSince = cooledSince = null;

    /// <summary>Returns true if the quality has changed.</summary>
    public bool Follow(ThermalLevel level)
    {
        var isHot = level >= ThermalLevel.Hot;
        hotSince = isHot && Game.App.Look.Quality != Quality.Low ? hotSince ?? Now : null;
        cooledSince = !isHot && DeviceQualityTier.HeatLow ? cooledSince ?? Now : null;
        var stepsDown = Now - hotSince >= (level == ThermalLevel.Critical ? 0 : LowHotSeconds);
        if (!stepsDown && !(Now - cooledSince >= LowCoolWait))
            return false;
        heatLows += stepsDown ? 1 : 0;
        DeviceQualityTier.SetHeatLow(stepsDown);
        Forget();
        return true;
    }
}
