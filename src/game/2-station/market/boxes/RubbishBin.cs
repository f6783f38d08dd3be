using Tollaven.Engine;

namespace Tollaven;

/// <summary>Takes the box that the player carries, for good.</summary>
public sealed class RubbishBin(Node drop) : InteractableObject
{
    public override bool ConditionForFrame => The.Player.IsHaveProductBoxInHand;
    public override string ActionSprite => "Trash";

    public static Node Make()
    {
        var bin = Props.Make("rubbish_bin", Layers.Interactable);
        bin.Add(new RubbishBin(bin.Part("Drop")));
        return bin;
    }

    public override void Interact()
    {
        base.Interact();
        The.Player.playersCurrentProductBoxInHand!.ThrowToTrash(drop.WorldPosition);
        Sounds.boxInBin.Play(drop.WorldPosition);
    }
}
