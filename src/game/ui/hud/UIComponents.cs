using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's HUD. A block is out of sight until somebody tells it something.</summary>
public sealed class UIComponents : Component
{
    public ClickableUIList clickableUIList = null!;

    public DayBlock day = null!;
    public FuelBlock fuel = null!;
    public LevelBlock level = null!;
    public Wallet cash = null!, energy = null!, chips = null!;
    public Launcher shop = null!, harbour = null!, offer = null!, vip = null!;
    public HudButton settings = null!;
    public InteractDisc interact = null!;
    /// <summary>Leads to what a lesson is about.</summary>
    public ItemPointer itemPointer = null!;
    /// <summary>Pins and pointers keep off these while they show.</summary>
    public readonly List<Element> keptClear = [];
    /// <summary>Tells of earned stars.</summary>
    public GainExpCanvas expGainingCanvas = null!;
    /// <summary>Below the blocks, for the task of the day.</summary>
    public Element taskPlace = null!;
    /// <summary>In the middle above, for what ends the day.</summary>
    public Element topPlace = null!;

    Holds? hidden;

    /// <summary>All of it is out of sight, for a screen that takes its place.</summary>
    public Hold Hide() => (hidden ??= new(held => ((Element)Node).Opacity = held ? 0 : 1)).Take();
    /// <summary>No counter, screen or cut-scene has put it or its buttons away.</summary>
    public bool IsFree => !IsHidden && !clickableUIList.IsClosed;
    public bool IsHidden => hidden is { Any: true };
    /// <summary>What is put away while the player is at the casino.</summary>
    public readonly List<Element> stationOnly = [];
}
