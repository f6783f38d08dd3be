using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's HUD. Each block is hidden until it has something to show. Areas add their own members in their folders.</summary>
public sealed partial class UIComponents : Component
{
    public ClickableUIList clickableUIList = null!;

    public DayBlock day = null!;
    public FuelBlock fuel = null!;
    public LevelBlock level = null!;
    public Wallet cash = null!, energy = null!, chips = null!;
    public Launcher shop = null!, harbour = null!, offer = null!, vip = null!;
    public HudButton settings = null!;
    /// <summary>Pins, pointers, toasts and the helper avoid these elements while they are visible.</summary>
    public readonly List<Element> keptClear = [];
    /// <summary>The place below the blocks, for the current task.</summary>
    public Element taskPlace = null!;
    /// <summary>The place at the top centre, for the button that ends the day.</summary>
    public Element topPlace = null!;

    /// <summary>Adds the areas of <see cref="keptClear"/>, in window pixels. Elements behind an open window are left out.</summary>
    public void AddKeptClear(List<Rect> places, Element? except = null)
    {
        var window = OnboardingModalScope.Top?.Node as Canvas;
        foreach (var element in keptClear)
        {
            if (element != except && element.IsVisible && !(element.Canvas?.Level < window?.Level))
                places.Add(element.OnScreen);
        }
    }

    /// <summary>Held while the plus buttons, the offers and the tasks are hidden.</summary>
    public static readonly Holds ActionsHeld = Game.Holds();
    /// <summary>Held while somebody else speaks to the player. The helper is silent then, and doesn't turn the player's view.</summary>
    public static readonly Holds HelperSilenced = Game.Holds();
    /// <summary>Held while the helper guides the player.</summary>
    public static readonly Holds Guided = Game.Holds();

    /// <summary>The helper's panel. Cards that float over the world avoid it while it is visible.</summary>
    public Element? helper;

    Holds? hidden;

    /// <summary>Hides the whole HUD, for a screen that replaces it.</summary>
    public Hold Hide() => (hidden ??= new(held => ((Element)Node).Opacity = held ? 0 : 1)).Take();
    /// <summary>True if no counter, screen or cut-scene hides the HUD or its buttons.</summary>
    public bool IsFree => !IsHidden && !clickableUIList.IsClosed;
    public bool IsHidden => hidden is { Any: true };
    /// <summary>Elements that are hidden while the player is at the casino.</summary>
    public readonly List<Element> stationOnly = [];
}
