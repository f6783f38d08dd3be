using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws attention to whoever waits for the player: a pin at once, and after a while customers grumble and drivers honk. It lives by the
/// station's time, so nobody loses patience while the player is away.
/// </summary>
/// <param name="cards">They come and go on the HUD, and pins make way for them.</param>
public sealed class StationServiceAlerts(Element hud, Element[] cards) : Component
{
    const double ScanEvery = 0.25;
    const float FirstWaitLeast = 9, FirstWaitMost = 14, RepeatWaitLeast = 5, RepeatWaitMost = 10;
    const float MaxDistance = 45;

    /// <summary>One place where somebody can wait.</summary>
    sealed class Cue(Func<Node?, Node?> waiting, StationServiceAlertIndicator badge, float lift, bool isHorn, bool isPatient)
    {
        public readonly StationServiceAlertIndicator badge = badge;
        public readonly bool isHorn = isHorn, isPatient = isPatient;
        public readonly Vector3 offset = new(0, lift, 0);
        public Node? target;
        public double nextAt;

        /// <summary>Who waits here now, asked with whoever waited before.</summary>
        public Node? Resolve() => waiting(target.Alive());
    }

    readonly List<Cue> cues = [];
    readonly List<Rect> placed = [];
    readonly Element badges = new("Attention") { Hit = Hit.BranchThrough };
    Cue? activeCue;
    Speaker? sound;
    double nextScan, nextSoundAt;
    int nextCueIndex, lastGrumble;

    Chance Chance => App.Random("cues");

    protected override void Created()
    {
        hud.Add(badges);
        foreach (var counter in Scene.InChildren<CheckoutCounter>())
        {
            Watch(before => counter.Node.IsActive && counter.IsEmpty ? Waiting(counter.line, before) : null,
                counter is ServicePointManager ? "Register" : "PaymentTerminal", 2.2f, isHorn: false);
        }
        foreach (var pump in Scene.InChildren<Pump>())
            Watch(_ => pump.currentCar.Alive() is { WantsFuel: true, fuelPlace.gasPomp: null } car ? car.Node : null,
                "Fuel", 2, isHorn: true);
        Watch(_ => FuelManager.Instance!.truck is { IsWaitingForFuelService: true } truck ? truck.Body : null,
            "Truck", 3.5f, isHorn: true, isPatient: false);
    }

    /// <summary>From now on, somebody who waits there gets a pin. The question is asked with whoever waited before.</summary>
    public void Watch(Func<Node?, Node?> waiting, string icon, float lift, bool isHorn, bool isPatient = true) =>
        cues.Add(new(waiting, badges.Add(new StationServiceAlertIndicator(icon)), lift, isHorn, isPatient));

    /// <summary>The first in line, once he stands at the counter. A small step later does not count as leaving.</summary>
    static Node? Waiting(PaymentLine line, Node? before) =>
        line.FirstCustomer is { task: PaymentTask_Customer or GasPaymentTask_Customer, AwaitsService: true } customer
        && customer.movement.HasReachedPosition(customer.targetPosition, customer.Node == before ? 1 : 0.5f) ? customer.Node : null;

    bool IsQuiet => BootGame.PreparingStation || StationSimulationPause.IsPaused
        || The.Day.dayPart == DayNightCycle.DayParts.NotStarted;

    protected override void Update()
    {
        if (activeCue != null && (IsQuiet || activeCue.Resolve() != activeCue.target))
            Silence();
        if (IsQuiet || Clock.Now < nextScan)
            return;
        nextScan = Clock.Now + ScanEvery;
        foreach (var cue in cues)
            Look(cue);
        // They take turns, so that nobody shouts the others down.
        for (var asked = 0; asked < cues.Count && Clock.Now >= nextSoundAt; asked++)
        {
            var cue = cues[nextCueIndex];
            nextCueIndex = (nextCueIndex + 1) % cues.Count;
            if (cue.target != null && Clock.Now >= cue.nextAt && IsNearby(cue.target))
                Emit(cue);
        }
    }

    void Look(Cue cue)
    {
        var now = cue.Resolve();
        if (now != cue.target)
        {
            cue.target = now;
            cue.nextAt = Clock.Now + (cue.isPatient ? Chance.Between(FirstWaitLeast, FirstWaitMost) : 0);
        }
        if (now != null)
            cue.badge.Show(now, cue.offset, Clock.Now);
        else
            cue.badge.Hide(Clock.Now);
    }

    bool IsNearby(Node target) => Vector3.Distance(App.Look.Camera.Place, target.WorldPosition) < MaxDistance;

    void Emit(Cue cue)
    {
        nextSoundAt = cue.nextAt = Clock.Now + Chance.Between(RepeatWaitLeast, RepeatWaitMost);
        activeCue = cue;
        var place = cue.target!.WorldPosition + cue.offset;
        if (cue.isHorn)
        {
            sound = Sounds.hornForService.Play(place, Chance.Between(0.96f, 1.04f));
            return;
        }
        cue.target.Get<CustomerAnimation>()?.Grumble();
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
        // At a counter the customer stands before the pumps, and their pins would sit on his face.
        var isServing = The.Player.playerScript.state
            is SimulationPlayer.States.EnteringServicePoint or SimulationPlayer.States.InServicePoint;
        badges.Opacity = IsQuiet || isServing || OnboardingModalScope.BlocksTaskHud ? 0 : 1;
        if (badges.Opacity == 0)
            return;
        var frame = WorldMark.FrameOn(badges.Canvas);
        placed.Clear();
        foreach (var card in cards)
        {
            if (card.Height > 0)
                placed.Add(card.OnScreen);
        }
        foreach (var cue in cues)
        {
            if (cue.badge.Active)
                cue.badge.Follow(frame, placed, Clock.Now, App.Real.Delta);
        }
    }

    protected override void Disabled() => Silence();
}
