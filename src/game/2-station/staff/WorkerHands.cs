using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a worker take, carry and put down a box or a nozzle, step by step.</summary>
public sealed class WorkerHands(WorkerAnimation animation) : Component
{
    const double BendTime = 0.35, RiseTime = 0.65;
    const double ReachTime = 0.4, TakeTime = 0.5, PlugTime = 1;
    const float Wrist = 0.09f; // metres from the grip to the wrist
    static readonly Vector3 back = new(0.05f, 0.05f, 0); // the back of a nozzle, where the hand rests while it is plugged in

    static readonly (string, string) carrying = ("rig:Spine1", "CarryIdle"), stocking = ("rig:Spine1", "Stock");
    static readonly (string, string) holdingNozzle = ("rig:RightShoulder", "HoldNozzle");

    readonly Node stackPoint = new("Stack point"), pumpStackTransform = new("Nozzle hand") { Rotation = Geometry.Turn(-90, 0, 25) };

    public bool IsEmpty => Box == null && Nozzle == null;
    /// <summary>The place for a tool in the right hand.</summary>
    public Node Grip => pumpStackTransform;
    ProductBox? Box => stackPoint.InChildren<ProductBox>().FirstOrDefault(box => box.IsLive);
    Nozzle? Nozzle => pumpStackTransform.InChildren<Nozzle>().FirstOrDefault();

    protected override void Created()
    {
        Get<Bones>()!.Hold(stackPoint, "rig:Carry");
        Get<Bones>()!.Hold(pumpStackTransform, "rig:RightHold");
    }

    /// <summary>Bends down to a box. Others can still take it until <see cref="Lift"/>.</summary>
    public Wait BendDown()
    {
        animation.Play("Lift");
        return Wait.Seconds(BendTime);
    }

    public Wait Lift(ProductBox box)
    {
        box.TakeToWorkersHand(stackPoint);
        animation.Arms = carrying;
        return Wait.Seconds(RiseTime);
    }

    /// <summary>True while one hand takes goods out of the box.</summary>
    public bool Stocks { set => animation.Arms = value ? stocking : carrying; }

    /// <summary>Puts the carried box back to where it was lifted.</summary>
    public IEnumerator<Wait> PutBack(Vector3 place, Quaternion turn)
    {
        yield return BendDown();
        Box?.WorkerPutBack(Node, place, turn);
        Empty();
        yield return Wait.Seconds(RiseTime);
    }

    /// <summary>Reaches for a nozzle. Others can still take it until <see cref="Take"/>.</summary>
    public Wait ReachFor(Nozzle nozzle) => ReachFor(nozzle.Node);

    public Wait ReachFor(Node tool)
    {
        animation.ReachesFor = tool.WorldPosition;
        return Wait.Seconds(ReachTime);
    }

    public Wait Take(Nozzle nozzle)
    {
        nozzle.GetPumpFromWorker(pumpStackTransform);
        HoldTool();
        return Wait.Seconds(TakeTime);
    }

    /// <summary>Closes the hand around the tool that was put into it.</summary>
    public void HoldTool() => (animation.ReachesFor, animation.Arms) = (null, holdingNozzle);

    /// <summary>Keeps the hand on a nozzle that flies into a filler. Afterwards, the hand rests on it.</summary>
    public IEnumerator<Wait> Guide(Nozzle nozzle)
    {
        animation.Arms = null;
        animation.Play("Fuel");
        for (var end = Clock.Now + PlugTime; Clock.Now < end;)
        {
            animation.ReachesFor = nozzle.Node.ToWorld(back) - Node.Forward * Wrist;
            yield return Wait.Frame;
        }
    }

    /// <summary>Puts the box on the floor or the nozzle into its holster.</summary>
    public void Empty()
    {
        Box?.WorkerSetDown(Node);
        Nozzle?.PutBackPomp();
        animation.Arms = null;
    }
}
