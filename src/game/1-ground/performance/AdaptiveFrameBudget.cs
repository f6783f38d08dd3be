using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Watches frame times and heat. If there is time to spare, it is used for more frames, for smooth edges or for a higher resolution.
/// </summary>
public sealed class AdaptiveFrameBudget : Singleton<AdaptiveFrameBudget>
{
    const int Full = 60, Steady = 30;
    const int Samples = 90;
    const double SettleSeconds = 8, StepSeconds = 3, CoolSeconds = 60;
    const float SixtyMissMs = 20;
    const float ScaleUpShare = 0.54f, ScaleDownShare = 0.78f; // shares of a frame's time
    const float ScaleStep = 0.05f, ScaleHeadroom = 0.15f, ScaleCap = 0.85f;

    readonly float[] gpu = new float[Samples], cpu = new float[Samples];
    readonly HeatStepDown heat = new();
    SixtyTrial sixty = new();
    int count, misses;
    double settledAt, lastChange;
    double cappedUntil = double.MinValue, roughUntil = double.MinValue;
    double roughSeconds = 60;

    bool IsMedium => App.Look.Quality == Quality.Medium;
    bool IsCapped => App.Real.Now < cappedUntil;
    static bool IsWarm => DeviceThermal.Level >= ThermalLevel.Warm || DeviceThermal.PowerSave;
    bool CanSmoothEdges => App.Look.Quality.Samples == 1;
    float MostExtraScale => Math.Clamp(ScaleCap - App.Look.QualityScale, 0, ScaleHeadroom);

    public string HeatQualityState => heat.State;

    public string DebugState =>
        $"{App.FrameRate} FPS, {App.Look.Quality.Name}{(DeviceQualityTier.HeatLow ? " for heat" : "")}, heat {DeviceThermal.Level}"
        + (DeviceThermal.PowerSave ? " + battery saver" : "")
        + $", 60: {(IsMedium ? sixty.State(IsCapped || IsWarm) : "-")}, scale {App.Look.Scale:F2}"
        + (App.Look.SmoothsEdges ? ", smooth edges" : "")
        + (App.Renderer == null ? ", no GPU timing" : "");

    protected override void Enabled() => DeviceQualityTier.QualityChanged.Add(OnQualityChanged);
    protected override void Disabled() => DeviceQualityTier.QualityChanged.Remove(OnQualityChanged);

    void OnQualityChanged()
    {
        sixty = new();
        heat.Forget();
        StartOver();
    }

    protected override void Update()
    {
        FollowHeat();
        // A moving camera gets the full frame rate, because missing frames are most visible then.
        var isBoosted = App.Look.Camera.IsBlending && !sixty.IsOn && !DeviceQualityTier.HeatLow;
        var rate = IsCapped ? Steady : sixty.IsOn || isBoosted ? Full : DeviceQualityTier.TargetFrameRate;
        App.FrameRate = App.Physics.StepsPerSecond = rate;

        if (isBoosted || StationOpening.PreparingStation || App.Game.Paused || !App.Look.ShowsWorld)
            Restart();
        if (App.Renderer is not { } renderer)
            return;
        renderer.TimesChip = IsMedium || MostExtraScale > 0 || CanSmoothEdges;
        if (renderer is { TimesChip: true, ChipMilliseconds: > 0 })
            Note((float)renderer.ChipMilliseconds, (float)(App.Times.Whole - App.Times.Showing), App.Real.Delta * 1000);
    }

    void FollowHeat()
    {
        var isTooMuch = DeviceThermal.Level >= ThermalLevel.Hot || DeviceThermal.PowerSave;
        if (IsWarm)
            sixty.NoteWarm();
        if (heat.Follow(DeviceThermal.Level) || isTooMuch && !IsCapped)
        {
            sixty.Drop(forHeat: true);
            StartOver();
        }
        if (isTooMuch)
            cappedUntil = App.Real.Now + CoolSeconds;
    }

    void StartOver()
    {
        App.Look.SmoothsEdges = false;
        SetExtraScale(0);
        Restart();
    }

    /// <summary>Forgets all measurements, because they say nothing about the new conditions.</summary>
    void Restart()
    {
        count = misses = 0;
        sixty.ForgetMisses();
        settledAt = App.Real.Now + SettleSeconds;
    }

    /// <summary>Records the times of one frame in milliseconds: graphics chip, processor, and from one picture to the next.</summary>
    public void Note(float gpuTime, float cpuTime, float frameTime)
    {
        if (App.Real.Now < settledAt)
            return;
        (gpu[count], cpu[count]) = (gpuTime, cpuTime);
        misses += frameTime > SixtyMissMs ? 1 : 0;
        if (++count < Samples)
            return;

        var (gpu90, cpu90) = (Percentile90(gpu), Percentile90(cpu));
        var plainShare = App.Look.QualityScale / App.Look.Scale;
        if (sixty.IsOn)
            sixty.Judge(gpu90, (float)misses / Samples, IsWarm);
        else if (IsMedium && !IsCapped && !IsWarm && sixty.TryBegin(gpu90 * plainShare * plainShare, cpu90))
            SetExtraScale(0);
        else if (App.Real.Now - lastChange >= StepSeconds)
            AdjustPicture(gpu90, cpu90);
        count = misses = 0;
    }

    void AdjustPicture(float gpu90, float cpu90)
    {
        var look = App.Look;
        var budget = 1000f / App.FrameRate;
        var mayRise = !IsWarm && !IsCapped && !DeviceQualityTier.HeatLow && !(IsMedium && sixty.IsPending);
        if (mayRise && cpu90 < ScaleDownShare * budget && gpu90 < ScaleUpShare * budget)
        {
            if (CanSmoothEdges && !look.SmoothsEdges && App.Real.Now >= roughUntil)
                look.SmoothsEdges = true;
            else
                SetExtraScale(look.ExtraScale + ScaleStep);
        }
        else if (IsWarm || gpu90 > ScaleDownShare * budget)
        {
            if (look.ExtraScale > 0 || !look.SmoothsEdges)
                SetExtraScale(look.ExtraScale - ScaleStep);
            else
                GiveUpSmoothEdges();
        }
    }

    /// <summary>Waits longer each time before edges are smoothed again, because players notice when that comes and goes.</summary>
    void GiveUpSmoothEdges()
    {
        App.Look.SmoothsEdges = false;
        roughUntil = App.Real.Now + roughSeconds;
        roughSeconds *= 2;
    }

    void SetExtraScale(float extra)
    {
        App.Look.ExtraScale = Math.Clamp(extra, 0, MostExtraScale);
        lastChange = App.Real.Now;
    }

    static float Percentile90(float[] values)
    {
        Array.Sort(values);
        return values[Samples * 9 / 10];
    }
}
