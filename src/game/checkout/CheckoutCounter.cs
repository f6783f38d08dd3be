using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public enum PaymentType { Cash, Card }

/// <summary>A counter where people pay. The player serves them, or somebody he hired.</summary>
public abstract class CheckoutCounter(PaymentLine line, Spot stand) : Component, IServingCounter
{
    const float PointerReach = 24; // so far a click may miss a thing, in the HUD's measure

    static readonly Vector2[] corners = new Vector2[8];

    public readonly PaymentLine line = line;
    readonly List<InteractableObject> things = [];
    Component? worker;
    IDisposable? cursor;
    InteractableObject? meant;
    StationButton exitButton = null!;

    /// <summary>The counter's own view, awake exactly while the player uses it.</summary>
    public Node camera { get; private set; } = null!;

    /// <summary>Who is being served.</summary>
    public CustomerAI? currentAI { get; protected set; }
    public PaymentType paymentType { get; protected set; }
    public bool PaymentAccepted { get; protected set; }

    /// <summary>From his first step towards it until he leaves.</summary>
    public bool IsPlayerUsing { get; private set; }
    public bool IsEmpty => !IsPlayerUsing && worker is not { IsLive: true };

    /// <summary>He stands behind it, and nothing else wants his attention.</summary>
    public bool IsServing => IsPlayerUsing && Player.playerScript.state == SimulationPlayer.States.InServicePoint && !OnboardingModalScope.AnyModalOpen;

    protected static SimulationPlayerComponents Player => SimulationSceneComponents.Instance!.playerComponents;
    protected static Element Hud => (Element)SimulationSceneComponents.Instance!.uiComponents.Node;
    static CheckoutPaymentScreens Screens => CheckoutPaymentScreens.Instance!;

    /// <summary>How the player sees the counter, in its own measures.</summary>
    protected abstract (Vector3 Place, float Yaw, float Pitch) Eye { get; }

    protected override void Created()
    {
        var (place, yaw, pitch) = Eye;
        camera = Node.Add(new Node("View") { Position = place, Rotation = Geometry.Turn(yaw, pitch), Active = false });
        camera.Add(new View { Angle = 55 });
        exitButton = Hud.Add(new StationButton("", Style.Close, Leave) { Name = "Step away", Icon = "Close", Key = "back", Active = false }).Put(43, 108, 84, 84);
    }

    // who runs it

    public void Enter()
    {
        IsPlayerUsing = true;
        Player.playerScript.state = SimulationPlayer.States.EnteringServicePoint;
        Player.playerScript.StopControl();
        Player.playerScript.CloseRayControl();
        Player.player.Get<SimulationPlayerController>()!.counter = this;
        SimulationSceneComponents.Instance!.uiComponents.clickableUIList.CloseClickableUIs();
        AdMediationManager.Instance?.HideBanner();
        cursor = App.Input.FreeCursor();
        camera.Active = true;
        Run(StepUp());
    }

    IEnumerator<Wait> StepUp()
    {
        yield return Wait.Seconds(App.Look.Camera.BlendSeconds, App.Real);
        Player.playerScript.PlaceAt(stand.Place, stand.Yaw);
        Player.playerScript.state = SimulationPlayer.States.InServicePoint;
    }

    /// <summary>The player may walk while his view is still on its way back.</summary>
    public void Leave()
    {
        if (!IsPlayerUsing)
            return;
        LetGo();
        Point(null);
        Screens.Close();
        exitButton.Active = camera.Active = false;
        Player.player.Get<SimulationPlayerController>()!.counter = null;
        Player.playerScript.state = SimulationPlayer.States.None;
        Player.playerScript.OpenControl();
        Player.playerScript.OpenRayControl();
        SimulationSceneComponents.Instance!.uiComponents.clickableUIList.OpenClickableUIs();
    }

    void LetGo()
    {
        IsPlayerUsing = false;
        cursor?.Dispose();
        AdMediationManager.Instance?.ShowBanner();
    }

    protected override void Disabled()
    {
        if (IsPlayerUsing)
            LetGo();
    }

    /// <summary>A worker takes it over, unless it is taken.</summary>
    public bool TryStaff(Component worker)
    {
        if (!IsEmpty)
            return false;
        this.worker = worker;
        return true;
    }

    public void Unstaff(Component worker)
    {
        if (this.worker == worker)
            this.worker = null;
    }

    /// <summary>For staff: does the next thing that is due. False when there is none.</summary>
    public abstract bool ServeNext();

    // what the player does there

    /// <summary>From now on the player can click it, or use it with a key when its turn comes.</summary>
    protected void Offer(InteractableObject thing) => things.Add(thing);

    protected void Withdraw(InteractableObject thing)
    {
        if (meant == thing)
            Point(null);
        things.Remove(thing);
    }

    public bool InteractWithOfferedPayment()
    {
        if (!IsServing)
            return false;
        if (Screens.Open is { } screen)
            return screen.Accept();
        if (Next is not { } thing)
            return false;
        thing.Interact();
        return true;
    }

    InteractableObject? Next => things.Find(thing => thing.ConditionForFrame);

    protected override void Update()
    {
        if (!IsPlayerUsing)
            return;
        if (currentAI == null && line.IsEmpty && Player.playerScript.state == SimulationPlayer.States.InServicePoint)
        {
            Leave();
            return;
        }
        exitButton.Active = IsServing && Screens.Open == null;
        Point(IsServing ? ReadPointer() ?? Next : null);
    }

    /// <summary>Lights up what a click or the key would use.</summary>
    void Point(InteractableObject? thing)
    {
        if (meant == thing)
            return;
        meant.Alive()?.CloseFrame();
        meant = thing;
        thing?.OpenFrame();
    }

    /// <summary>What the mouse points at. A press uses it.</summary>
    InteractableObject? ReadPointer()
    {
        foreach (var pointer in App.Input.Pointers)
        {
            if (IsOverInterface(pointer.Place) || ThingAt(pointer.Place) is not { } thing)
                continue;
            if (!pointer.WasPressed)
                return thing;
            thing.Interact();
            Vibrations.Soft();
            return null;
        }
        return null;
    }

    bool IsOverInterface(Vector2 place)
    {
        foreach (var element in App.Interface.At(place))
        {
            if (element.Hit == Hit.Shield)
                return true;
        }
        return false;
    }

    /// <summary>The nearest thing there. Arms and other customers are never in the way.</summary>
    InteractableObject? ThingAt(Vector2 place)
    {
        var (best, nearest) = ((InteractableObject?)null, float.MaxValue);
        var reach = PointerReach * Hud.Canvas!.PixelsPerUnit;
        foreach (var thing in things)
        {
            if (!thing.ConditionForFrame || !OnScreen(thing.Node).Grown(reach).Holds(place))
                continue;
            var distance = Vector3.DistanceSquared(thing.Node.WorldPosition, App.Look.Camera.Place);
            if (distance < nearest)
                (best, nearest) = (thing, distance);
        }
        return best;
    }

    Rect OnScreen(Node thing)
    {
        var seen = Box.Empty;
        foreach (var mesh in thing.InChildren<MeshView>())
            seen = seen.With(mesh.Bounds);
        if (seen.IsEmpty)
            return default;
        for (var i = 0; i < 8; i++)
        {
            var corner = App.Look.Camera.ToScreen(new(
                (i & 1) == 0 ? seen.Least.X : seen.Most.X, (i & 2) == 0 ? seen.Least.Y : seen.Most.Y, (i & 4) == 0 ? seen.Least.Z : seen.Most.Z));
            corners[i] = new(corner.X, corner.Y);
        }
        var (least, most) = (corners[0], corners[0]);
        foreach (var corner in corners)
            (least, most) = (Vector2.Min(least, corner), Vector2.Max(most, corner));
        return new(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }

    // money

    /// <summary>The player has what the customer held out: he gives change, or types in the sum.</summary>
    protected void OpenPayment(int bill, int received, Action accepted)
    {
        if (paymentType == PaymentType.Cash)
            Screens.cash.Open(bill, received, accepted);
        else
            Screens.card.Open(bill, accepted);
    }

    /// <summary>What every paid bill brings, in one write: money, a star, and one more in the day's count.</summary>
    public static void Book(int cents, Vector3 from, bool showUI, bool flight)
    {
        using var _ = StationPreferenceBatch.Begin();
        if (cents > 0)
        {
            SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(cents / 100f, from, showUI, showInDayStatistics: true, "customer_payment");
            SimulationGameComponents.Instance.starManager.IncreaseExp(1, from, "customer_payment", flight);
        }
        DayStatistics.IncreaseCustomerCount();
        StationPreferenceBatch.Save();
    }
}
