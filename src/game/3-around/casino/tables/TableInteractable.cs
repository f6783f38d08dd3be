namespace Tollaven;

/// <summary>Lets the player sit down at a table.</summary>
public sealed class TableInteractable(TableGame game, string icon) : InteractableObject
{
    public override bool ConditionForFrame => CasinoSeat.PlayerCanSit && !CasinoIntroCoordinator.IsPresenting;
    public override string ActionSprite => icon;

    public override void Interact()
    {
        base.Interact();
        game.Open();
    }
}
