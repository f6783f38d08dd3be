using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's HUD. A block is out of sight until somebody tells it something. Areas add what only they know.</summary>
public sealed partial class UIComponents : Component
{
    public ClickableUIList clickableUIList = null!;

    public DayBlock day = null!;
    public FuelBlock fuel = null!;
    public LevelBlock level = null!;
    public Wallet cash = null!, energy = null!, chips = null!;
    public Launcher shop = null!, harbour = null!, offer = null!, vip = null!;
    public HudButton settings = null!;
    /// <summary>Pins, pointers, toasts and the helper keep off these while they show.</summary>
    public readonly List<Element> keptClear = [];
    /// <summary>Below the blocks, for the task of the day.</summary>
    public Element taskPlace = null!;
    /// <summary>In the middle above, for what ends the day.</summary>
    public Element topPlace = null!;

    /// <summary>Adds the places of <see cref="keptClear"/> in the window, in pixels, without those behind an open window.</summary>
    public void AddKeptClear(List<Rect> places, Element? except = null)
    {
        var window = OnboardingModalScope.Top?.Node as Canvas;
        foreach (var element in keptClear)
        {
            if (element != except && element.IsVisible && !(element.Canvas?.Level < window?.Level))
                places.Add(element.OnScreen);
        }
    }

    /// <summary>The plus buttons, the offers and the tasks are not shown.</summary>
    public static readonly Holds ActionsHeld = Game.Holds();
    /// <summary>Somebody has the word: the helper keeps silent, and turns no heads.</summary>
    public static readonly Holds WordTaken = Game.Holds();
    /// <summary>The helper leads the player somewhere.</summary>
    public static readonly Holds Guided = Game.Holds();

    /// <summary>What floats over the world keeps beside this panel while it shows.</summary>
    public Element? helper;

    Holds? hidden;

    /// <summary>All of the HUD is out of sight, for a screen that takes its place.</summary>
    public Hold Hide() => (hidden ??= new(held => ((Element)Node).Opacity = held ? 0 : 1)).Take();
    /// <summary>No counter, screen or cut-scene has put the HUD or its buttons away.</summary>
    public bool IsFree => !IsHidden && !clickableUIList.IsClosed;
    public bool IsHidden => hidden is { Any: true };
    /// <summary>What is put away while the player is at the casino.</summary>
    public readonly List<Element> stationOnly = [];
}
