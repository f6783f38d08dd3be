using Tollaven.Engine;

namespace Tollaven;

/// <summary>The register as the player sees it from the shop: he steps up to it.</summary>
public sealed class ServicePointEntry(ServicePointManager register) : InteractableObject
{
    public override bool ConditionForFrame => register.MayEnter;
    public override string ActionSprite => "Register";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        register.Enter();
    }
}
