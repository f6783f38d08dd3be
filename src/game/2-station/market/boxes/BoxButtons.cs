using Tollaven.Engine;

namespace Tollaven;

/// <summary>Buttons on the HUD while the player carries a box: open or close it, and put it down.</summary>
public sealed class BoxButtons : Row
{
    readonly SimulationPlayerComponents player;
    readonly Launcher openCover, closeCover;
    bool throwClosed;

    public BoxButtons(SimulationPlayerComponents player) : base("Box buttons")
    {
        this.player = player;
        Anchor = Anchor.BottomRight;
        Offset = new(-240, -60);
        Gap = 16;
        Height = 87;
        Active = false;
        openCover = Add("OPEN", "BoxOpen", "cover", box => box.OpenCloseCover());
        closeCover = Add("CLOSE", "BoxClose", "cover", box => box.OpenCloseCover());
        throwButton = Add("DROP", "BoxDrop", "throw", box => box.PlayerThrowToFloor());
        Add(new EachFrame(Check)); // last, because OPEN and CLOSE share a key: one press must not trigger both
    }

    public Button coverButton => closeCover.Active ? closeCover : openCover;
    public Button throwButton { get; }

    Launcher Add(string name, string icon, string key, Action<DeliveredBox> does)
    {
        var button = Add(new Launcher(name, icon, key, HudSurfaces.NavyButton, StationUITheme.Cream));
        button.Opens(() => does(player.BoxInHand!));
        return button;
    }

    public void OpenButtons()
    {
        Active = true;
        CheckCoverImage();
    }

    public void CloseButtons() => Active = false;
    /// <summary>Hides the throw button for this frame.</summary>
    public void CloseThrowButton() => throwClosed = true;

    void Check()
    {
        CheckCoverImage();
        (throwButton.Active, throwClosed) = (!throwClosed, false);
    }

    void CheckCoverImage()
    {
        closeCover.Active = player.BoxInHand!.coverIsOpen;
        openCover.Active = !closeCover.Active;
    }
}
