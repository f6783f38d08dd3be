using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The people of the town. A "look" is an index into this list. Saved games contain looks, so add new rows at the end.</summary>
public static class Townspeople
{
    public static readonly string[] Looks =
    [
        "mila", "theo", "rosa", "finn", "aiko", "otto", "lena", "sami", "greta", "bruno", "ines", "jonas", "pearl", "kenji", "ruby", "omar",
    ];

    const float Noticed = 40; // metres from the camera within which the player would notice a passer-by's twin

    /// <summary>Makes a person who can walk, reach for things and look around, but has nothing to do yet.</summary>
    public static Node Make(int look, float speed) => Make($"person_{Looks[look]}", speed, StationGround.Customers);

    /// <param name="moreClips">A model with more clips, for the extra motions.</param>
    public static Node Make(string model, float speed, Gait gait, string? moreClips = null, params Motion[] motions)
    {
        var person = Game.App.Assets.Model(model).Make();
        var clips = Game.App.Assets.Model("people_clips").Clips;
        if (moreClips != null)
            clips = clips.Concat(Game.App.Assets.Model(moreClips).Clips).ToDictionary();
        person.Add(new Animator(clips, [.. CustomerAnimation.Motions, .. motions]));
        var animation = person.Add(new CustomerAnimation());
        var walker = person.Add(new Walker(gait) { Speed = speed });
        person.Add(new CustomerMovement(walker, animation));
        person.Add(new PersonalSpace(person.Get<Bones>()!));
        return person;
    }

    /// <summary>Lets a person open the market's door. The player's aim then passes through them.</summary>
    public static void LetIn(Node person)
    {
        (person.Tag, person.Layer) = ("Customer", Layers.Customer);
        person.Add(new CapsuleCollider(0.4f, 2.1f) { Centre = new(0, 1.05f, 0), Trigger = true });
    }

    /// <summary>Picks a random look out of those that are rarest now. People at the station and near the player count most.</summary>
    /// <param name="strolls">True if the look is for a passer-by. Then other passers-by count most.</param>
    public static int AnyLook(Chance chance, bool strolls = false)
    {
        Span<int> worn = stackalloc int[Looks.Length];
        worn.Clear();
        var (eye, atStation) = (Game.App.Look.Camera.Place, strolls ? 1 : Looks.Length);
        foreach (var customer in The.Customers.marketCustomers)
            worn[customer.look] += atStation;
        foreach (var car in The.Traffic.Cars)
            worn[car.driverIndex] += car.IsAmbientTraffic ? 1 : atStation;
        foreach (var stroller in ActiveSet<FakeCustomer>.Snapshot([]))
            worn[stroller.look] += strolls || Vector3.Distance(stroller.Node.WorldPosition, eye) < Noticed ? Looks.Length : 1;
        var rarest = int.MaxValue;
        foreach (var count in worn)
            rarest = Math.Min(rarest, count);
        var at = chance.Whole(0, Looks.Length);
        while (worn[at] > rarest)
            at = (at + 1) % Looks.Length;
        return at;
    }

    /// <summary>True if the player looks in this direction. Ignores walls, because a test for them would also stop at windows.</summary>
    public static bool IsInView(Vector3 feet) =>
        Game.App.Look.Camera.Sees(Box.Around(feet + new Vector3(0, 1.1f, 0), new(1.6f, 2.4f, 1.6f)));

    /// <summary>True if the player could see somebody who stands there. Windows count as walls.</summary>
    public static bool IsInSight(Vector3 feet)
    {
        var eye = Game.App.Look.Camera.Place;
        return IsInView(feet) && (IsClear(eye, feet + new Vector3(0, 1.9f, 0)) || IsClear(eye, feet + new Vector3(0, 0.8f, 0)));
    }

    static bool IsClear(Vector3 eye, Vector3 point)
    {
        var way = point - eye;
        return !Game.App.Physics.Ray(new(eye, Vector3.Normalize(way)), way.Length(), out _,
            ~Layers.Mask(Layers.Player, Layers.Customer, Layers.IgnoreRaycast));
    }
}
