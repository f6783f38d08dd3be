using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Throws away the box that the player carries, with everything in it. The button has to be held, because the bin is next to the delivery
/// bay and nothing comes back out of it.
/// </summary>
public sealed class RubbishBin(Node drop) : LongPress(seconds: 1)
{
    public override bool ConditionForFrame => The.Player.IsHaveProductBoxInHand;
    public override string ActionSprite => "Trash";
    public override string HoldHint => "Hold to throw away";

    public static Node Make()
    {
        var bin = Props.Make("rubbish_bin", Layers.Interactable);
        bin.Add(new RubbishBin(bin.Part("Drop")));
        return bin;
    }

    protected override void Complete()
    {
        The.Player.playersCurrentProductBoxInHand!.ThrowToTrash(drop.WorldPosition);
        Sounds.boxInBin.Play(drop.WorldPosition);
    }
}
