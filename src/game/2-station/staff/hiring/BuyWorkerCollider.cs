using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A sleeper as the player sees him: somebody to wake and hire. On duty he is never in the way of the aim.</summary>
public sealed class BuyWorkerCollider(Worker worker, BoxCollider collider) : InteractableObject
{
    readonly Worker worker = worker;

    bool CanHire => worker is { state: WorkerState.OnStart, IsOnDuty: false };
    public override bool ConditionForFrame => CanHire;
    public override string ActionSprite => "HireWorker";
    public override bool AnswersTaps => true;

    public static Node Make(Worker worker)
    {
        var target = new Node("Hire") { Layer = Layers.Interactable };
        var collider = target.Add(new BoxCollider(Vector3.One) { Trigger = true });
        target.Add(new BuyWorkerCollider(worker, collider) { Framed = worker.Node.Find("Body") });
        return target;
    }

    protected override void Update()
    {
        collider.On = CanHire;
        if (worker.roomRest.Outline is var outline && Node.Scale != outline.Size)
            (Node.Position, Node.Scale) = (outline.Centre, outline.Size);
    }

    public override void Interact()
    {
        base.Interact();
        Run(Wake());
    }

    /// <summary>The window would hide how he gets up, so it waits for that.</summary>
    IEnumerator<Wait> Wake()
    {
        using var attention = The.Player.playerScript.Hold();
        worker.roomRest.IsCalled = true;
        if (!worker.roomRest.IsUp)
            yield return Wait.Seconds(WorkerRoomRest.GetsUpIn + 0.25);
        yield return Wait.Until(() => !OnboardingModalScope.AnyModalOpen); // the player was quicker with another one
        The.Staff.buyUI.Open(worker);
    }
}
