namespace Tollaven.Play;

/// <summary>How long frames take at a slot machine, in milliseconds: the room before it, the way in, and a round with everything.</summary>
public static class SlotFrames
{
    public static IEnumerable<(string Name, double Median, double Worst)> Measure(Visitor visitor)
    {
        CasinoSceneTravel.Travel(exit: false);
        visitor.Until(() => CasinoSceneTravel.IsInside && !CasinoSceneTravel.IsTravelling, 60);
        ChipManager.Instance!.IncreaseCurrencyAndSave(100);
        var machine = SlotDebugOptions.Machine!;
        visitor.WalkTo(machine.Node.ToWorld(new(0, 0, 1.6f)));
        visitor.Aim(machine.Node.ToWorld(new(0, 1.4f, 0)));
        visitor.App.ShowsFrames = visitor.App.Renderer!.Measures = true;
        visitor.Wait(1);

        (string, double, double) Timed(string name, Func<bool> isOver, double seconds)
        {
            List<double> frames = [];
            visitor.Stepped = () => frames.Add(visitor.App.Times.Whole);
            visitor.Until(isOver, seconds);
            visitor.Stepped = null;
            frames.Sort();
            return (name, frames[frames.Count / 2], frames[^1]);
        }

        yield return Timed("before a slot machine", () => false, 1);
        machine.Owner.Interact();
        yield return Timed("  sitting down", () => machine.CanPressSpin, 5);
        machine.Controller.forcedSymbolIds = SlotDebugOptions.Grids["jackpot"].Split(' ');
        machine.OnSpinButtonPressed();
        yield return Timed("  reels", () => machine.Controller.CurrentState == SlotMachineController.State.HoldAndWin, 10);
        yield return Timed("  hold and win", () => machine.Screen!.Banner.Title != "", 30);
        yield return Timed("  banner and notes", () => false, 4);
    }
}
