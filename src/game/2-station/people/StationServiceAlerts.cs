using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws attention to people who wait for the player. A pin appears at once, and after a while customers grumble and drivers honk. This
/// uses the station's clock, so nobody gets impatient while the player is away.
/// </summary>
public sealed class StationServiceAlerts(StationServiceAlertIndicator pins) : Component
{
    const double ScanEvery = 0.25;
    const float FirstWaitLeast = 9, FirstWaitMost = 14, RepeatWaitLeast = 5, RepeatWaitMost = 10;
    const float MaxDistance = 45;

    /// <summary>Somebody who calls for service, and the time of their next sound. Reused for later callers.</summary>
    sealed class Cue(ServiceCall call)
    {
        public readonly ServiceCall call = call;
        public Waiting? caller;
        public double nextAt;

        public Vector3 Offset => new(0, call.Lift, 0);
        public bool StillCalls => caller is { IsLive: true } && caller.Call(calledBefore: true) == call;
    }

    readonly List<Waiting> everybody = [];
    readonly List<Cue> cues = [];
    readonly Throttle scans = new(ScanEvery);
    Cue? activeCue;
    Speaker? sound;
    double nextSoundAt;
    int nextCueIndex, lastGrumble;

    Chance Chance => App.Random("cues");

    public static bool IsQuiet => StationOpening.PreparingStation || StationSimulationTime.Clock.Paused
        || The.Day.dayPart == DayNightCycle.DayParts.NotStarted;

    protected override void Update()
    {
        if (activeCue != null && (IsQuiet || !activeCue.StillCalls))
            Silence();
        if (IsQuiet || !scans.Allows(Clock))
            return;
        Look();
        // The callers take turns, so that they don't all make a sound at once.
        for (var asked = 0; asked < cues.Count && Clock.Now >= nextSoundAt; asked++)
        {
            var cue = cues[nextCueIndex];
            nextCueIndex = (nextCueIndex + 1) % cues.Count;
            if (cue.caller != null && Clock.Now >= cue.nextAt && IsNearby(cue.caller.Node))
                Emit(cue);
        }
    }

    void Look()
    {
        Waiting.All(everybody);
        foreach (var cue in cues)
        {
            if (cue.StillCalls)
                everybody.Remove(cue.caller!);
            else if (cue.caller != null)
            {
                pins.Hide(cue.caller);
                cue.caller = null;
            }
        }
        foreach (var each in everybody)
        {
            if (each.Call(calledBefore: false) is not { } call)
                continue;
            var cue = FreeCue(call);
            cue.caller = each;
            cue.nextAt = Clock.Now + (call.IsPatient ? Chance.Between(FirstWaitLeast, FirstWaitMost) : 0);
            pins.Show(each, call);
        }
    }

    // This is a separate method because its lambda allocates memory, and Look runs four times a second.
    Cue FreeCue(ServiceCall call)
    {
        var cue = cues.Find(cue => cue.caller == null && cue.call == call);
        if (cue == null)
            cues.Add(cue = new(call));
        return cue;
    }

    bool IsNearby(Node target) => Vector3.Distance(App.Look.Camera.Place, target.WorldPosition) < MaxDistance;

    void Emit(Cue cue)
    {
        nextSoundAt = cue.nextAt = Clock.Now + Chance.Between(RepeatWaitLeast, RepeatWaitMost);
        activeCue = cue;
        var place = cue.caller!.Node.WorldPosition + cue.Offset;
        if (cue.call.IsHorn)
        {
            sound = Sounds.hornForService.Play(place, Chance.Between(0.96f, 1.04f));
            return;
        }
        cue.caller.Get<CustomerAnimation>()?.Grumble();
        lastGrumble = (lastGrumble + Chance.Whole(1, Sounds.grumbles.Length)) % Sounds.grumbles.Length; // never the same one twice in a row
        sound = Sounds.grumbles[lastGrumble].Play(place, Chance.Between(0.88f, 1.03f));
    }

    void Silence()
    {
        sound?.Stop();
        (sound, activeCue) = (null, null);
    }

    protected override void Disabled() => Silence();
}
