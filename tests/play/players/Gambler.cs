using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Takes the chips of many mornings to the casino, plays them away at a slot machine and comes home with the cash.</summary>
public sealed class Gambler(Visitor visitor)
{
    const int Bet = 100;

    readonly Shopkeeper legs = new(visitor);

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
        legs.WalkTo(cabinet.WorldPosition + cabinet.Forward * 2, 1);
        visitor.Aim(TutorialCameraFocus.AimAt(cabinet));
        visitor.Use();
    }

    /// <summary>In or out: it takes whoever walks up to it.</summary>
    public void PassTheDoor()
    {
        var wasInside = PlayerVisit.IsInside;
        var door = Place.Current!.Scene.InChildren<CasinoDoor>().First();
        legs.WalkTo(door.Sill + door.Node.Forward * (TargetLookControl.RayDistance + 2), 0.5f);
        visitor.Aim(door.Node.WorldPosition);
        visitor.Press("W");
        Await(() => PlayerVisit.IsTravelling, "the casino's door to take him");
        visitor.LetGo("W");
        Await(() => !PlayerVisit.IsTravelling && PlayerVisit.IsInside != wasInside, "to come out on the door's other side");
    }

    void Await(Func<bool> happened, string what)
    {
        if (!visitor.Until(happened, 120))
            throw new PlayException($"Expected {what}.", $"Open windows: {Facts.Read(visitor, "window")}");
    }
}
