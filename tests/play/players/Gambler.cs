using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Goes to the casino, plays at a slot machine until the chips are gone, and comes back.</summary>
public sealed class Gambler(Visitor visitor)
{
    const int Bet = 100;

    readonly Shopkeeper shopkeeper = new(visitor);

    public static double Chips => The.Chips.currencyAmount;

    public void Visit()
    {
        PassTheDoor();
        var cabinet = Place.Current!.Scene.InChildren<SlotMachineInteractable>().First(each => each.ConditionForFrame).Node;
        SitDownAt(cabinet);
        var machine = cabinet.Get<SlotMachineUI>()!;
        Await(() => machine.CanPressSpin, "the slot machine to be ready");
        while (machine.CurrentBet != Bet && machine.IsInFront)
            visitor.Tap(machine.CurrentBet < Bet ? "D" : "A");
        while (machine.IsOpen && (Chips >= Bet || !machine.CanExit))
        {
            visitor.Tap("Space");
            Await(() => machine.CanPressSpin || machine.Screen!.Banner.AwaitsClaim, "the spin to end");
            visitor.Wait(1);
        }
        visitor.Tap("Escape");
        Await(() => CasinoSeat.Taken == null, "to leave the slot machine");
        PassTheDoor();
    }

    public void SitDownAt(Node cabinet)
    {
        shopkeeper.WalkTo(cabinet.WorldPosition + cabinet.Forward * 2, 1);
        visitor.Aim(TutorialCameraFocus.AimAt(cabinet));
        visitor.Use();
    }

    /// <summary>Walks into the casino, or out again.</summary>
    public void PassTheDoor()
    {
        var wasInside = PlayerVisit.IsInside;
        var door = Place.Current!.Scene.InChildren<CasinoDoor>().First();
        shopkeeper.WalkTo(door.Sill + door.Node.Forward * (TargetLookControl.RayDistance + 2), 0.5f);
        visitor.Aim(door.Node.WorldPosition);
        visitor.Press("W");
        Await(() => PlayerVisit.IsTravelling, "to pass the casino's door");
        visitor.Release("W");
        Await(() => !PlayerVisit.IsTravelling && PlayerVisit.IsInside != wasInside, "to arrive on the other side of the door");
    }

    void Await(Func<bool> happened, string what)
    {
        if (!visitor.Until(happened, 120))
            throw new PlayException($"Expected {what}.", $"Open windows: {Facts.Read(visitor, "window")}");
    }
}
