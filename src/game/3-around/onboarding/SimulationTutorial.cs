using Tollaven.Engine;

namespace Tollaven;

/// <summary>A step of the first day, or a lesson that comes when its time has come. It lives on the sequencer's node.</summary>
public abstract class SimulationTutorial : Component
{
    /// <summary>A lesson wants to lead the player now.</summary>
    public virtual bool IsGuiding => false;
    /// <summary>Tells a lesson's stretches apart: in each, the helper says a line once.</summary>
    public virtual int StageIndex => 0;
    /// <summary>What the reports call it.</summary>
    public virtual string StepId => GetType().Name;


    /// <summary>The screen of a game or a business, as against a window that lies over the station.</summary>
    protected static bool IsGameplay(string view) => view.StartsWith("gameplay_", StringComparison.Ordinal);

    /// <summary>This window belongs to it: guidance goes on while it is open.</summary>
    public virtual bool AllowsScreen(string view) => false;

    /// <summary>A lesson looks whether its time has come. Every frame, unless another lesson guides.</summary>
    public virtual void TickAvailability() { }

    /// <summary>Every frame while it is the current one and nothing is in the way. What it does not show anew is gone.</summary>
    public abstract void Do();
}
