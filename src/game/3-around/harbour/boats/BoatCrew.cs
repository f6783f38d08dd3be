using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The people aboard a boat. When one goes ashore, their figure is hidden and a shopper with the same look appears.</summary>
public sealed class BoatCrew : Component
{
    const float Near = 60; // metres; further away nobody can see where the hands are

    readonly Node?[] riders = new Node?[2];
    (Node Left, Node Right)? grips;

    /// <summary>Shows or hides all figures. They are hidden when the boat is too far away.</summary>
    public bool IsInSight
    {
        set
        {
            foreach (var rider in riders)
                rider?.Parent!.Active = value;
        }
    }

    /// <summary>Picks a random look, but not the given one.</summary>
    public static int RandomLook(int except = -1)
    {
        var look = Townspeople.AnyLook(StraitBoat.Chance);
        return look != except ? look : (look + StraitBoat.Chance.Whole(1, Townspeople.Looks.Length)) % Townspeople.Looks.Length;
    }

    /// <summary>Puts a random person at the helm, and sometimes a second one next to them.</summary>
    /// <param name="secondPersonChance">From 0 to 1.</param>
    public void BoardAnybody(float secondPersonChance)
    {
        var first = RandomLook();
        Board(0, first);
        if (StraitBoat.Chance.Happens(secondPersonChance))
            Board(1, RandomLook(first));
    }

    public void Board(int seat, int look)
    {
        riders[seat]?.Destroy();
        var (mark, assets) = (Mark(seat), Game.App.Assets);
        var figure = assets.Model($"person_{Townspeople.Looks[look]}").Make();
        var stands = mark.Name.StartsWith("Stand", StringComparison.Ordinal);
        var pose = new Motion(stands ? "Idle" : "Drive");
        figure.Add(new Animator(assets.Model("people_clips").Clips, pose)).Time = StraitBoat.Chance.Between(0, 3);
        figure.FindDeep("Shadow")?.Active = false;
        riders[seat] = mark.Add(figure);
        if (seat == 0 && !stands)
            grips = (Node.Part("Left grip"), Node.Part("Right grip"));
    }

    public void Show(int seat, bool shown) => riders[seat]?.Active = shown;

    /// <summary>The position of a seat in the world. In some boats the crew stands.</summary>
    public Vector3 Place(int seat) => Mark(seat).WorldPosition;

    Node Mark(int seat) => Node.Find($"Seat {seat}") ?? Node.Part($"Stand {seat}");

    protected override void LateUpdate()
    {
        if (grips is not var (left, right) || Vector3.Distance(App.Look.Camera.Place, Node.WorldPosition) > Near)
            return;
        if (riders[0] is { Active: true } helmsman)
        {
            helmsman.Get<Bones>()!.Reach("rig:LeftHand", left.WorldPosition);
            helmsman.Get<Bones>()!.Reach("rig:RightHand", right.WorldPosition);
        }
        if (riders[1] is { Active: true } mate)
        {
            mate.Get<Bones>()!.Reach("rig:LeftHand", mate.ToWorld(new(-0.2f, 0.28f, 0.25f)));
            mate.Get<Bones>()!.Reach("rig:RightHand", mate.ToWorld(new(0.2f, 0.28f, 0.25f)));
        }
    }
}
