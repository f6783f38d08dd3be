using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Something the player can aim at and use. While they aim at it and can use it, it is "framed": it has an outline, and the interact button
/// shows its icon.
/// </summary>
public abstract class InteractableObject : Component
{
    /// <summary>A reason why the player can't use the thing that they aim at.</summary>
    public enum Obstacle { None, Distance, FullHands }

    Outline? outline;

    /// <summary>The branch that gets the outline, if it isn't this node's own.</summary>
    public Node? Framed { get; init; }
    public bool IsFramed => outline is { On: true };

    /// <summary>True if the player can use this now, provided that they are near enough and have a free hand.</summary>
    public abstract bool ConditionForFrame { get; }
    /// <summary>True if the player is near enough. If not, pressing the button tells them to come closer.</summary>
    public virtual bool IsInReach => true;
    /// <summary>Tells players who press the button to put something away first. Null if they can use this with what they hold.</summary>
    public virtual string? FreeHandsHint => null;
    /// <summary>The name of the interact button's icon.</summary>
    public virtual string ActionSprite => InteractButton.StartingSprite;
    /// <summary>Tells players that they have to hold the button, and what for. Empty if a short press is enough.</summary>
    public virtual string HoldHint => "";
    /// <summary>True if a finger or the free cursor can use this anywhere in view. The player has to aim at other things first.</summary>
    public virtual bool AnswersTaps => false;

    /// <summary>True if the player can use this now or if only the given obstacle keeps them from it.</summary>
    public bool IsUsable(Obstacle despite = Obstacle.None) => IsLive && ConditionForFrame
        && (despite == Obstacle.Distance || IsInReach) && (despite == Obstacle.FullHands || FreeHandsHint == null);

    /// <summary>The state that the player has to be in to use this.</summary>
    protected virtual SimulationPlayer.States UsedIn => SimulationPlayer.States.None;

    public virtual void OpenFrame()
    {
        if (The.Player.State != UsedIn)
            return;
        outline ??= Node.Add(OutlineOf(Framed ?? Node));
        outline.On = true;
        The.InteractButton.SetActionImage(ActionSprite);
    }

    public virtual void CloseFrame()
    {
        if (outline != null)
            outline.On = false;
        The.InteractButton.ResetActionImage();
    }

    /// <summary>While held, this has an outline even if the player looks elsewhere.</summary>
    public Hold Highlight() => new(Node.Add(OutlineOf(Framed ?? Node)).Destroy);

    /// <summary>Called when the button is pressed. Removes the outline, which comes back if this can still be used.</summary>
    public virtual void Interact() => CloseFrame();

    /// <summary>Called when the button is released after <see cref="Interact"/>, even if the player now looks elsewhere.</summary>
    public virtual void ButtonReleased() { }

    static Outline OutlineOf(Node thing)
    {
        var outline = new Outline();
        Collect(thing, outline.Meshes);
        return outline;
    }

    // Goods get no outline. They come and go, and the outline of their shelf or box surrounds them anyway.
    static void Collect(Node node, List<MeshView> meshes)
    {
        foreach (var component in node.Components)
        {
            if (component is MeshView mesh)
                meshes.Add(mesh);
        }
        foreach (var child in node.Children)
        {
            if (child.Name != "Shadow" && child.Get<DeliveryItemType>() == null)
                Collect(child, meshes);
        }
    }
}
