using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A passer-by, who walks along a footpath and never shops.</summary>
public sealed class FakeCustomer(int look, Vector3[] points, float share, float aside) : Component
{
    const float GoalRadius = 1.5f; // metres; a goal this near counts as reached, so that nobody slows down for it
    const float GoalSpacing = 12; // metres from one goal to the next

    public readonly int look = look;
    readonly Curve way = Curve.Road([.. points.Select(point => (point, 0f))]);
    AIMovement movement = null!;
    float walked;
    bool goesBack;

    public static Node Make(int look, Vector3[] points, float share, Chance chance)
    {
        var person = Townspeople.Make(look, chance.Between(1.6f, 2.1f));
        person.Add(new FakeCustomer(look, points, share, chance.Between(0.2f, 0.8f)));
        return person;
    }

    protected override void Created()
    {
        movement = Get<CustomerMovement>()!;
        walked = way.Length * share;
        var (place, ahead) = At(walked);
        movement.Walker.PlaceAt(place, ahead.Yaw());
    }

    protected override void Enabled() => ActiveSet<FakeCustomer>.Add(this);
    protected override void Disabled() => ActiveSet<FakeCustomer>.Remove(this);

    // Passers-by keep to the right, so that they don't bump into each other.
    (Vector3 Place, Vector3 Way) At(float distance)
    {
        var (place, ahead) = way.At(distance);
        ahead = goesBack ? -ahead : ahead;
        var aisle = place + Geometry.Turn(ahead.Yaw() + 90).Forward() * aside;
        return (Node.WalkMap.Nearest(aisle, StationGround.Customers, 5, out var free) ? free : aisle, ahead);
    }

    protected override void Update()
    {
        if (movement.Walker.HasGoal && !movement.HasReachedPosition(movement.Goal, GoalRadius) && !movement.IsLost)
            return;
        if (goesBack ? walked <= 0 : walked >= way.Length)
        {
            if (!Townspeople.IsInView(Node.WorldPosition))
            {
                Node.Destroy();
                return;
            }
            goesBack = !goesBack; // nobody may vanish while the player looks
        }
        walked = Math.Clamp(walked + (goesBack ? -GoalSpacing : GoalSpacing), 0, way.Length);
        movement.GoToPosition(At(walked).Place);
    }
}
