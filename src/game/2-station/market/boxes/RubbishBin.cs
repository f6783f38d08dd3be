using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Takes the box that the player carries, with all that is in it. The button has to be held: the bin stands beside the delivery bay, and
/// nothing comes back out of it.
/// </summary>
public sealed class RubbishBin(Node drop) : InteractableObject
{
    const float HoldSeconds = 1;

    float? held;

    public override bool ConditionForFrame => The.Player.IsHaveProductBoxInHand;
    public override string ActionSprite => "Trash";
    public override string HoldHint => "Hold to throw away";

    public static Node Make()
    {
        var bin = Props.Make("rubbish_bin", Layers.Interactable);
        bin.Add(new RubbishBin(bin.Part("Drop")));
        return bin;
    }

    public override void Interact() => held = 0;

    public override void ButtonReleased()
    {
        if (held == null)
            return;
        held = null;
        InteractButton.Instance!.Progress = 0;
    }

    protected override void Update()
    {
        if (held is not { } seconds)
            return;
        held = seconds + Clock.Delta;
        InteractButton.Instance!.Progress = MathF.Min(seconds / HoldSeconds, 1);
        if (!IsFramed || !ConditionForFrame)
            ButtonReleased();
        else if (held >= HoldSeconds)
            TakeBox();
    }

    void TakeBox()
    {
        ButtonReleased();
        CloseFrame();
        The.Player.playersCurrentProductBoxInHand!.ThrowToTrash(drop.WorldPosition);
        Sounds.boxInBin.Play(drop.WorldPosition);
    }
}
