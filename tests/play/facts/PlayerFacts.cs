using Tollaven.Engine;

namespace Tollaven.Play;

sealed class PlayerFacts : IFacts
{
    public Fact[] All =>
    [
        new("state", visitor => visitor.Player.playerScript.state),
        new("place", visitor => visitor.Player.Feet),
        new("yaw", visitor => visitor.Player.player.WorldRotation.Yaw()),
        new("target", visitor => visitor.Player.rayController.interactableObjectLooking.Alive()?.Node.Name ?? ""),
        new("hold", _ => The.InteractButton.Progress),
        new("cursor", visitor => visitor.App.Input.CapturesMouse ? "captured" : "free"),
    ];
}
