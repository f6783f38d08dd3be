using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws attention to whoever waits for the player: a pin at once, and after a while customers grumble and drivers honk. It lives by the
/// station's time, so nobody loses patience while the player is away.
/// </summary>
public sealed class StationServiceAlerts(Element hud) : Component
{
    const double ScanEvery = 0.25;
    const float FirstWaitLeast = 9, FirstWaitMost = 14, RepeatWaitLeast = 5, RepeatWaitMost = 10;
    const float MaxDistance = 45;

    /// <summary>A pin, and who calls under it. It serves the next one who calls in the same way.</summary>
    sealed class Cue(ServiceCall call, StationServiceAlertIndicator badge)
    {
        public readonly ServiceCall call = call;
        public readonly StationServiceAlertIndicator badge = badge;
        public Waiting? caller;
        public double nextAt;

        public Vector3 Offset => new(0, call.Lift, 0);
        public bool StillCalls => caller is { IsLive: true } && caller.Call(calledBefore: true) == call;
    }

    readonly List<Waiting> everybody = [];
    readonly List<Cue> cues = [];
    readonly List<StationServiceAlertIndicator> pins = [];
    readonly MarkRoom room = new();
    readonly Element badges = new("Attention") { Hit = Hit.BranchThrough };
    readonly Throttle scans = new(ScanEvery);
    Cue? activeCue;
    Speaker? sound;
    double nextSoundAt;
    int nextCueIndex, lastGrumble;

    Chance Chance => App.Random("cues");

    protected override void Created() => hud.Add(badges);

    bool IsQuiet => StationOpening.PreparingStation || StationSimulationTime.Clock.Paused
        || The.Day.dayPart == DayNightCycle.DayParts.NotStarted;

    protected override void Update()
    {
        if (activeCue != null && (IsQuiet || !activeCue.StillCalls))
            Silence();
        if (IsQuiet || !scans.Allows(Clock))
            return;
        Look();
        // They take turns, so that nobody shouts the others down.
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
            else
            {
                cue.caller = null;
                cue.badge.Hide(Clock.Now);
            }
        }
        foreach (var each in everybody)
        {
            if (each.Call(calledBefore: false) is not { } call)
                continue;
            var cue = FreeCue(call, each.Node);
            cue.caller = each;
            cue.nextAt = Clock.Now + (call.IsPatient ? Chance.Between(FirstWaitLeast, FirstWaitMost) : 0);
            cue.badge.Show(each, Clock.Now);
        }
    }

    /// <summary>The caller's own pin if that is still fading, else any that nobody uses.</summary>
    Cue FreeCue(ServiceCall call, Node caller)
    {
        var free = cues.FindAll(cue => cue.caller == null && cue.call == call);
        if ((free.Find(cue => cue.badge.Target == caller) ?? free.FirstOrDefault()) is { } found)
            return found;
        cues.Add(new(call, badges.Add(new StationServiceAlertIndicator(call))));
        return cues[^1];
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
        lastGrumble = (lastGrumble + Chance.Whole(1, Sounds.grumbles.Length)) % Sounds.grumbles.Length; // never the same twice
        sound = Sounds.grumbles[lastGrumble].Play(place, Chance.Between(0.88f, 1.03f));
    }

    void Silence()
    {
        sound?.Stop();
        (sound, activeCue) = (null, null);
    }

    protected override void LateUpdate()
    {
        badges.Opacity = IsQuiet || CheckoutPaymentScreens.AnyOpen || OnboardingModalScope.BlocksTaskHud ? 0 : 1;
        if (badges.Opacity == 0)
            return;
        room.Clear(badges.Canvas?.PixelsPerUnit ?? 1);
        Rect? pointer = The.Hud.itemPointer.Opacity > 0 ? The.Hud.itemPointer.OnScreen : null;
        if (pointer != null)
            room.Take(pointer.Value);
        // At a counter the customer stands before the pumps, and their pins would sit on his face.
        var served = The.Player.player.Get<SimulationPlayerController>()!.counter?.line.FirstCustomer?.Get<Waiting>()?.OnScreen;
        if (served != null)
            room.Take(served.Value);
        pins.Clear();
        foreach (var cue in cues)
        {
            if (cue.badge.Active && cue.badge.Locate(room.Frame, Clock.Now) && !IsTakenIn(cue.badge))
                pins.Add(cue.badge);
        }
        foreach (var pin in pins)
            pin.Follow(room, served ?? default, The.Hud.itemPointer.IsOverItsTarget ? pointer : null, Clock.Now, App.Real.Delta);
    }

    bool IsTakenIn(StationServiceAlertIndicator other)
    {
        foreach (var pin in pins)
        {
            if (pin.TakesIn(other))
                return true;
        }
        return false;
    }

    protected override void Disabled() => Silence();
}
