using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a worker carries: a box or a nozzle, taken and given up in steps that can be seen.</summary>
public sealed class WorkerHands(WorkerAnimation animation) : Component
{
    const double BendsFor = 0.35, RisesFor = 0.65;
    const double ReachesFor = 0.4, TakesFor = 0.5, PlugsFor = 1;
    const float Wrist = 0.09f; // from a grip to the joint behind it
    static readonly Vector3 back = new(0.05f, 0.05f, 0); // of a nozzle that sits in a filler

    static readonly (string, string) carrying = ("rig:Spine1", "CarryIdle"), stocking = ("rig:Spine1", "Stock");
    static readonly (string, string) holdingNozzle = ("rig:RightShoulder", "HoldNozzle");

    readonly Node stackPoint = new("Stack point"), pumpStackTransform = new("Nozzle hand") { Rotation = Geometry.Turn(-90, 0, 25) };

    public bool IsEmpty => Box == null && Nozzle == null;
    /// <summary>The place for a tool in his right hand.</summary>
    public Node Grip => pumpStackTransform;
    ProductBox? Box => stackPoint.InChildren<ProductBox>().FirstOrDefault(box => box.IsLive);
    Nozzle? Nozzle => pumpStackTransform.InChildren<Nozzle>().FirstOrDefault();

    protected override void Created()
    {
        Get<Bones>()!.Hold(stackPoint, "rig:Carry");
        Get<Bones>()!.Hold(pumpStackTransform, "rig:RightHold");
    }

    /// <summary>Bends down to a box. Until Lift it is still anybody's.</summary>
    public Wait BendDown()
    {
        animation.Play("Lift");
        return Wait.Seconds(BendsFor);
    }

    public Wait Lift(ProductBox box)
    {
        box.TakeToWorkersHand(stackPoint);
        animation.Arms = carrying;
        return Wait.Seconds(RisesFor);
    }

    /// <summary>One hand passes goods out of the box.</summary>
    public bool Stocks { set => animation.Arms = value ? stocking : carrying; }

    /// <summary>Puts the carried box back to where it was lifted.</summary>
    public IEnumerator<Wait> PutBack(Vector3 place, Quaternion turn)
    {
        yield return BendDown();
        Box?.WorkerPutBack(Node, place, turn);
        Empty();
        yield return Wait.Seconds(RisesFor);
    }

    /// <summary>Reaches for a nozzle. Until Take it is still anybody's.</summary>
    public Wait ReachFor(Nozzle nozzle) => ReachFor(nozzle.Node);

    public Wait ReachFor(Node tool)
    {
        animation.ReachesFor = tool.WorldPosition;
        return Wait.Seconds(ReachesFor);
    }

    public Wait Take(Nozzle nozzle)
    {
        nozzle.GetPumpFromWorker(pumpStackTransform);
        HoldTool();
        return Wait.Seconds(TakesFor);
    }

    /// <summary>His hand closes on what was put into it.</summary>
    public void HoldTool() => (animation.ReachesFor, animation.Arms) = (null, holdingNozzle);

    /// <summary>His hand goes with a nozzle on its way into a filler, and rests on it afterwards.</summary>
    public IEnumerator<Wait> Guide(Nozzle nozzle)
    {
        animation.Arms = null;
        animation.Play("Fuel");
        for (var end = Clock.Now + PlugsFor; Clock.Now < end;)
        {
            animation.ReachesFor = nozzle.Node.ToWorld(back) - Node.Forward * Wrist;
            yield return Wait.Frame;
        }
    }

    /// <summary>Puts the box onto the floor, the nozzle into its holster.</summary>
    public void Empty()
    {
        Box?.WorkerSetDown(Node);
        Nozzle?.PutBackPomp();
        animation.Arms = null;
    }
}
