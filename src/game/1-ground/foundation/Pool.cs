using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Things of one kind that are handed out and given back all day. A few always wait, asleep, so that nobody waits for one to be made.
/// </summary>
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

    // One in a frame, so that a rush causes no hitch.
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

    /// <summary>The one that has waited longest, awake, upright and at its true size, in the middle of its new holder.</summary>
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
