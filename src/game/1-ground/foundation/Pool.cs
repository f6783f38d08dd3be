using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Reuses nodes of one kind. A few spare ones are always ready, because making one takes time.</summary>
public sealed class Pool(Func<Node> make) : Component
{
    const int RefillCount = 5;

    readonly Queue<Node> pool = [];

    public int Count => pool.Count;

    protected override void Created()
    {
        while (Count < RefillCount)
            AddOne();
    }

    // Makes at most one node per frame, so that refilling the pool doesn't cause a stutter.
    protected override void Update()
    {
        if (Count < RefillCount)
            AddOne();
    }

    void AddOne()
    {
        var thing = make();
        thing.Active = false;
        pool.Enqueue(Node.Add(thing));
    }

    /// <summary>
    /// Activates a spare node below this parent, at the parent's origin and with its normal rotation and size.
    /// </summary>
    public Node SpawnAndGetObject(Node holder)
    {
        if (Count == 0)
            AddOne();
        var thing = pool.Dequeue();
        thing.PutInto(holder);
        (thing.Position, thing.Rotation, thing.Scale) = (default, Quaternion.Identity, Vector3.One);
        thing.Active = true;
        return thing;
    }

    public void CloseObjectAndAddList(Node thing)
    {
        thing.Active = false;
        thing.PutInto(Node);
        pool.Enqueue(thing);
    }
}
