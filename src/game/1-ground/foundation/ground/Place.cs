using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Somewhere the player can be, with its own models, its own light and, where it lies apart from the town, its own walk map.
/// It sits on the top node of all that belongs to it: a scene, or a branch of another place, whose map it then shares.
/// </summary>
/// <param name="folders">Where its models and pictures lie, such as "models/casino". Folders inside them don't count.</param>
public sealed class Place(params string[] folders) : Component
{
    static Place? entered;

    Sky sky = Sky.Day;
    float bloom;

    /// <summary>Where the player is.</summary>
    public static Place? Current => entered.Alive();

    public static Place Of(Node node) =>
        node.InParents<Place>() ?? throw new InvalidOperationException($"{node.Path} has no Place above it.");

    public RoomLight RoomLight { get; init; } = new();
    public WalkMap Map => Node.WalkMap;
    public IEnumerable<Model> Models => App.Assets.ModelsIn(folders);

    IEnumerable<string> Files => App.Assets.FilesIn(folders);

    /// <summary>Gives it a walk map of its own, which covers this part of the world as seen from above.</summary>
    public Place WithGround(Vector2 least, Vector2 most)
    {
        Add(new WalkGround(new(least, most)));
        return this;
    }

    /// <summary>Reads its files on other threads, and tells each frame how far that has come.</summary>
    public IEnumerable<float> Preload()
    {
        var reading = App.Assets.Preload(Files);
        while (!reading.IsDone)
            yield return reading.Progress;
    }

    /// <summary>For a place that was closed after a visit: its files leave the memory.</summary>
    public void ForgetFiles() => App.Assets.Forget(Files);

    /// <summary>A box in the world that is lit by this place's lamps.</summary>
    public void AddRoom(string name, Box space)
    {
        var room = new Node(name);
        room.Add(new Room(space, RoomLight));
        room.PickUpTo(Node);
    }

    /// <summary>Sun, fog and glow as they are here. They are seen only while the player is.</summary>
    public void SetSky(Sky now, float bloomNow = 0)
    {
        (sky, bloom) = (now, bloomNow);
        if (Current == this)
            (App.Look.Sky, App.Look.Bloom) = (sky, bloom);
    }

    /// <summary>The player is here from now on: he sees its sky, and its people make way for him.</summary>
    public void Enter(Node player)
    {
        entered = this;
        SetSky(sky, bloom);
        player.Get<Presence>()!.MoveTo(Map);
    }
}
