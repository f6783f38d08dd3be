using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets the player aim at a sleeping worker, to wake and hire them. Workers on duty are never in the way.</summary>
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

    /// <summary>Wakes the worker, and opens the hire window once they are standing. Before that, it would hide how they get up.</summary>
    IEnumerator<Wait> Wake()
    {
        using var attention = The.Player.playerScript.Hold();
        worker.roomRest.IsCalled = true;
        if (!worker.roomRest.IsUp)
        {
            using var keys = App.Input.DelayKeys(); // they are meant for the hire window
            // This is real time, because the settings pause the station and would never get their keys.
            yield return Wait.Seconds(WorkerRoomRest.GetUpTime + 0.25, App.Real);
        }
        yield return Wait.Until(() => !OnboardingModalScope.AnyModalOpen); // the player may have opened another one meanwhile
        The.Staff.buyUI.Open(worker);
    }
}
