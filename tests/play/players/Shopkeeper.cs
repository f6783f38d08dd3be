using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// Runs the station as it stands with nothing but mouse and keys, one job after the other: fuels, serves, orders and stocks.
/// He reads the game's state where a player would read the screen.
/// </summary>
public sealed partial class Shopkeeper(Visitor visitor)
{
    /// <summary>Something that could be done now: about how many dollars it is worth, and how long it takes there.</summary>
    sealed record Job(float Worth, Vector3 Place, float Seconds, Action Do);

    readonly Chance mood = new(visitor.Visit.Seed, "shopkeeper");

    /// <summary>Seconds that he thinks before each click. Without any he is faster than a person could be.</summary>
    public double Hesitates { get; init; }

    static SimulationPlayer Player => The.Player.playerScript;
    static Vector3 Feet => The.Player.Feet;
    static float Cash => (float)The.Cash.currencyAmount;

    /// <summary>False when it was not done in so many seconds.</summary>
    public bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = visitor.App.Game.Now + seconds; visitor.App.Game.Now < end && !done();)
        {
            if (!DoNext())
                visitor.Wait(0.5);
        }
        return done();
    }

    /// <summary>False when there is nothing to do.</summary>
    public bool DoNext() => FinishWhatIsBegun() || ClaimTasks() || OrderWhatRunsLow() || DoBestOf(Customers().Concat(Chores()));

    /// <summary>Whoever waits, and nothing else. False when nobody does.</summary>
    public bool ServeSomebody() => ServeAtCounter() || DoBestOf(Customers());

    /// <summary>False when he stands free, with nothing before his eyes or in his hands.</summary>
    public bool FinishWhatIsBegun() =>
        AnswerWindow() || TakeMouseBack() || PlaceHeldPiece() || ServeAtCounter() || UnpackCarriedCrate() || StockCarriedBox() || HangUp();

    /// <summary>What pays most for its time. His mood sees to it that small jobs get their turn.</summary>
    bool DoBestOf(IEnumerable<Job> jobs)
    {
        var best = jobs.MaxBy(job => mood.Between(0.6f, 1.4f) * job.Worth
            / (job.Seconds + Geometry.FlatDistance(Feet, job.Place) / FirstPersonController.MoveSpeed));
        best?.Do();
        return best != null;
    }

    /// <summary>After an Escape too many he could not turn, and would walk straight on.</summary>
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

    /// <summary>A window may open on the way, or a car stands in it: then he tries his luck to either side.</summary>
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

    /// <summary>Should a window open while he aims, he sees to that first.</summary>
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
