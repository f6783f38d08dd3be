using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Reuses nodes of one kind. A few spare ones are always ready, so that nobody has to wait for one to be made.</summary>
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

    // One per frame, so that a rush causes no hitch.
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
    /// Takes the node that was unused for longest, puts it at the holder's origin with its normal rotation and size, and activates it.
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
