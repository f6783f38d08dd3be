using Tollaven.Engine;

namespace Tollaven;

/// <summary>Base class of the first day's steps and of all other lessons. <see cref="SimulationOnboarding"/> runs them.</summary>
public abstract class SimulationTutorial : Component
{
    /// <summary>True while a lesson has something to show. Steps of the first day don't use it.</summary>
    public virtual bool IsGuiding => false;
    /// <summary>Number of the lesson's current stage. The helper's voice says each line once per stage.</summary>
    public virtual int StageIndex => 0;
    /// <summary>Name in the reports.</summary>
    public virtual string StepId => GetType().Name;


    /// <summary>True if the view counts as a game, such as the slot machine, and not as a window.</summary>
    protected static bool IsGameplay(string view) => view.StartsWith("gameplay_", StringComparison.Ordinal);

    /// <summary>True if the guidance continues while this window is open.</summary>
    public virtual bool AllowsScreen(string view) => false;

    /// <summary>Lets a lesson begin or end. Called in every frame, unless another lesson guides.</summary>
    public virtual void TickAvailability() { }

    /// <summary>
    /// Shows the guidance. Called in every frame while this is the current step or lesson and nothing else is in the way. Whatever it
    /// doesn't show again in the next frame disappears.
    /// </summary>
    public abstract void Do();
}
