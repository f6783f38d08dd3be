namespace Tollaven;

/// <summary>Closes its window. Escape presses it, too.</summary>
public sealed class CloseButton : StationButton
{
    public CloseButton(Action? clicked) : base("", Style.Close, clicked)
    {
        Name = "Close";
        Icon = "Close";
        Size = new(96, 90);
        Add(KeyCap.AtCorner("back"));
    }
}
