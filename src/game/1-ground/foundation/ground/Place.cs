using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A part of the world with its own light, models and walk map, such as the town or the casino. The component is on the root of a scene,
/// and every node below it belongs to the place.
/// </summary>
/// <param name="files">The files that it shows from the start, such as "models/pump.glb".</param>
public sealed class Place(params string[] files) : Component
{
    static Place? entered;

    Sky sky = Sky.Day;
    float bloom;

    /// <summary>The place that the player is in.</summary>
    public static Place? Current => entered.Alive();

    public static Place Of(Node node) =>
        node.InParents<Place>() ?? throw new InvalidOperationException($"{node.Path} has no Place above it.");

    public RoomLight RoomLight { get; init; } = new();
    public WalkMap Map => Node.WalkMap;
    public IEnumerable<Model> Models => App.Assets.ModelsOf(files);

    /// <summary>Gives the place its own walk map, which covers this rectangle of the world as seen from above.</summary>
    public Place WithGround(Vector2 least, Vector2 most)
    {
        Add(new WalkGround(new(least, most)));
        return this;
    }

    /// <summary>Reads the place's files on other threads. Yields the progress, from 0 to 1, once per frame.</summary>
    public IEnumerable<float> Preload()
    {
        var reading = App.Assets.Preload(files);
        while (!reading.IsDone)
            yield return reading.Progress;
    }

    /// <summary>Frees the memory that the files use, after a visit.</summary>
    public void ForgetFiles() => App.Assets.Forget(files);

    /// <summary>Lights everything inside this box of the world with <see cref="RoomLight"/>.</summary>
    /// <param name="windows">The directions of the walls that have windows or open doors. Leave this out if all have them.</param>
    public void AddRoom(string name, Box space, params Vector3[] windows)
    {
        var room = new Node(name);
        room.Add(new Room(space, RoomLight, windows));
        room.PickUpTo(Node);
    }

    /// <summary>Sets sun, fog and glow. They are only visible while the player is here.</summary>
    public void SetSky(Sky now, float bloomNow = 0)
    {
        (sky, bloom) = (now, bloomNow);
        if (Current == this)
            (App.Look.Sky, App.Look.Bloom) = (sky, bloom);
    }

    /// <summary>Moves the player into this place: they see its sky, and its people walk around them.</summary>
    public void Enter(Node player)
    {
        entered = this;
        SetSky(sky, bloom);
        player.Get<Presence>()!.MoveTo(Map);
    }
}
