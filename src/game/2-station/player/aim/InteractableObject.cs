using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Something the player can aim at and use. While he looks at it and may use it now it is framed: outlined in the world, with its
/// icon on the interact button.
/// </summary>
public abstract class InteractableObject : Component
{
    Outline? outline;

    /// <summary>What lights up, if it isn't all that is seen below this node.</summary>
    public Node? Framed { get; init; }
    public bool IsFramed => outline is { On: true };

    /// <summary>May be used at this moment, from near enough.</summary>
    public abstract bool ConditionForFrame { get; }
    /// <summary>The player can reach it from where he stands. Whoever presses the button further off is told.</summary>
    public virtual bool IsInReach => true;
    /// <summary>An icon's name, for the interact button.</summary>
    public virtual string ActionSprite => InteractButton.StartingSprite;
    /// <summary>What a hold would do, in words: nobody guesses that a button wants to be held.</summary>
    public virtual string HoldHint => "";
    /// <summary>A finger or the free cursor can use it wherever it is in view. Other things have to be looked at first.</summary>
    public virtual bool AnswersTaps => false;

    /// <summary>Lights up only while the player is about this.</summary>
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

    /// <summary>It is outlined wherever the player looks.</summary>
    public Hold Highlight() => new(Node.Add(OutlineOf(Framed ?? Node)).Destroy);

    /// <summary>The button went down on it. What needs holding begins here. What can be used again lights up anew.</summary>
    public virtual void Interact() => CloseFrame();

    /// <summary>The button that went down on it is up again, wherever the player looks by now.</summary>
    public virtual void ButtonReleased() { }

    static Outline OutlineOf(Node thing)
    {
        var outline = new Outline();
        Collect(thing, outline.Meshes);
        return outline;
    }

    // Goods come and go, and what they stand in surrounds them anyway.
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
