using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets the player use a cabinet. The camera flies up to its glass, then the machine's screen opens.</summary>
/// <param name="closeFramePoint">Where the camera's flight ends.</param>
public sealed class SlotMachineInteractable(SlotMachineUI slotMachineUI, CasinoSeat seat, Node closeFramePoint, Node glass)
    : InteractableObject, ICasinoGame
{
    const double ZoomInDuration = 0.85, ZoomOutDuration = 0.7, FadeInDuration = 0.44, FadeOutDuration = 0.32;
    const double RevealShare = 0.7; // the screen begins to open after this share of the flight
    const float FramedFov = 50;

    bool leaving;

    public bool IsOpen => seat.IsTaken;
    public override string ActionSprite => "SlotMachine";
    public override bool AnswersTaps => true;

    public override bool ConditionForFrame =>
        The.Player.IsFree && !PlayerVisit.IsTravelling && !CasinoCrowd.IsNpcOnly(Node)
        && CasinoIntroCoordinator.AllowsMachine(this);

    public override void Interact()
    {
        if (!ConditionForFrame)
            return;
        if (!seat.Take())
        {
            The.Toasts.OpenNotification("You can't use the slot machine with a box in your hand", 3, NotificationKind.Warning);
            return;
        }
        CasinoCrowd.CancelPresentation(Node);
        CloseFrame();
        Run(Sit());
        The.Invitation.ContinueAt(slotMachineUI);
    }

    public void ExitInteraction() => leaving = true;

    // Even if this ends with an error or because the casino closes, the player gets their controls and camera back.
    IEnumerator<Wait> Sit()
    {
        leaving = false;
        try
        {
            yield return Wait.For(SlotScreen.WarmUp(Node, slotMachineUI.Controller.Config));
            var eye = closeFramePoint.WorldPosition;
            seat.Camera.FlyTo(new(eye, Geometry.Facing(glass.WorldPosition - eye), FramedFov), ZoomInDuration);
            yield return Wait.Seconds(ZoomInDuration * RevealShare, App.Real);
            yield return Wait.For(slotMachineUI.OpenUIAnimated(FadeInDuration));
            yield return Wait.Until(() => leaving || !seat.IsTaken);
            if (!seat.IsTaken)
                yield break;
            slotMachineUI.CloseUIAnimated(FadeOutDuration);
            yield return Wait.For(seat.Camera.FlyBack(ZoomOutDuration));
        }
        finally
        {
            slotMachineUI.CloseUI();
            seat.Leave();
        }
    }
}
