using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// Does the station's daily work with mouse and keys, one job after the other: fills cars, serves customers, orders goods and fills
/// shelves. Where a player reads the screen, the shopkeeper reads the game's state.
/// </summary>
public sealed partial class Shopkeeper(Visitor visitor)
{
    /// <summary>Something to do now. It is worth roughly this many dollars. The seconds don't include the way to the place.</summary>
    sealed record Job(float Worth, Vector3 Place, float Seconds, Action Do);

    readonly Chance mood = new(visitor.Visit.Seed, "shopkeeper");

    /// <summary>Seconds to think before each click. With 0, the shopkeeper is faster than any person.</summary>
    public double Hesitates { get; init; }

    static SimulationPlayer Player => The.Player.playerScript;
    static Vector3 Feet => The.Player.Feet;
    static float Cash => (float)The.Cash.currencyAmount;

    /// <summary>Works until the condition is true. False if that takes longer than the given seconds.</summary>
    public bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = visitor.App.Game.Now + seconds; visitor.App.Game.Now < end && !done();)
        {
            if (!DoNext())
                visitor.Wait(0.5);
        }
        return done();
    }

    /// <summary>Does one job. False if there is nothing to do.</summary>
    public bool DoNext() => FinishCurrentJob() || ClaimTasks() || OrderWhatRunsLow() || DoBestOf(Customers().Concat(Chores()));

    /// <summary>Serves a waiting customer and does nothing else. False if nobody waits.</summary>
    public bool ServeSomebody() => ServeAtCounter() || DoBestOf(Customers());

    /// <summary>Deals with an open window, the counter, or the thing in the player's hands. False if there is none of these.</summary>
    public bool FinishCurrentJob() =>
        AnswerWindow() || TakeMouseBack() || PlaceHeldPiece() || ServeAtCounter() || UnpackCarriedCrate() || StockCarriedBox() || HangUp();

    /// <summary>Does the job that pays most per second. A random factor gives small jobs their turn, too.</summary>
    bool DoBestOf(IEnumerable<Job> jobs)
    {
        var best = jobs.MaxBy(job => mood.Between(0.6f, 1.4f) * job.Worth
            / (job.Seconds + Geometry.FlatDistance(Feet, job.Place) / FirstPersonController.MoveSpeed));
        best?.Do();
        return best != null;
    }

    /// <summary>Captures the mouse again after one Escape too many. Without it, the player can't turn.</summary>
    bool TakeMouseBack()
    {
        if (visitor.App.Input.CapturesMouse || Player.state != SimulationPlayer.States.None)
            return false;
        visitor.Click(visitor.App.Size / 2);
        return visitor.App.Input.CapturesMouse;
    }

    bool HangUp()
    {
        if (HandTool.Carried == null)
            return false;
        Tap("X");
        return true;
    }

    void PutDown()
    {
        if (The.Player.IsHaveBoxInHand)
            Tap("Q");
    }

    /// <summary>Closes windows that open on the way. If a car blocks the way, tries to get past it on either side.</summary>
    public void WalkTo(Vector3 place, float near = 0.3f)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                visitor.WalkTo(place, near);
                if (!AnswerWindow())
                    return;
            }
            catch (PlayException) when (tries < 10)
            {
                if (AnswerWindow())
                    continue;
                visitor.Look((place - Feet).Yaw() + (tries % 2 == 0 ? 100 : -100), 0);
                visitor.Hold("W", 0.3 * tries);
            }
        }
    }

    void Use(Node thing) => Use(Sight.MiddleOf(thing));

    /// <summary>Aims at a point and clicks. If a window opens while aiming, closes it first.</summary>
    void Use(Vector3 point, double hold = 0)
    {
        visitor.Wait(Hesitates);
        do
            visitor.Aim(point);
        while (AnswerWindow());
        if (visitor.App.Input.CapturesMouse)
            visitor.Use(hold);
        visitor.Wait(0.5);
    }

    void Tap(string key)
    {
        visitor.Tap(key);
        visitor.Wait(0.5);
    }

    void Click(string name)
    {
        visitor.Wait(Hesitates);
        visitor.ClickOn(name);
        visitor.Wait(0.1);
    }
}
