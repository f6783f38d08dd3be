using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A guest of a café or a rented shop. The <see cref="Cafe"/> decides when the guest comes, speaks and leaves. The guest finds the way to
/// their place and back.
/// </summary>
public sealed class HarbourPatron : Component
{
    public enum Stage { Away, ToTable, SittingDown, Seated, FromChair, Leaving }

    /// <summary>Guests are narrower than people in the street, so that they fit between the chairs.</summary>
    public static readonly Gait Gait = StationGround.Customers with { Radius = 0.22f };

    const float Speed = 1.6f;

    readonly HarbourChatGlyph glyph = new();
    AIMovement movement = null!;
    Sitting sitting = null!;
    bool leaves;

    public int Look { get; private init; }
    public Stage Now { get; private set; }
    public CafeSeat Seat { get; private set; } = null!;
    public TableManners Manners { get; private set; } = null!;
    public bool Away => Now == Stage.Away;
    public bool Seated => Now == Stage.Seated;
    public bool CanTalk => Seated && !Manners.IsEating;
    public bool IsOnChair => sitting.IsSeated;
    public HarbourChatGlyph.Symbol? Says => glyph.Active ? glyph.Shown : null;

    /// <summary>Makes a guest, who stays hidden until they are called.</summary>
    public static HarbourPatron Make(int look)
    {
        var sits = Sitting.Motion with { Clip = "AtTable" };
        var person = Townspeople.Make($"person_{Townspeople.Looks[look]}", Speed, Gait, "cafes/clips", sits);
        Townspeople.LetIn(person);
        person.Active = false;
        var patron = new HarbourPatron { Look = look, movement = person.Get<CustomerMovement>()!, sitting = person.Add(new Sitting()) };
        patron.Manners = person.Add(new TableManners(person.Get<Animator>()!, person.Get<Bones>()!, person.Add(patron.glyph)));
        return person.Add(patron);
    }

    /// <summary>Makes the guest walk in and sit down.</summary>
    /// <param name="at">Where the guest appears.</param>
    /// <param name="gate">Where the guest goes after the visit.</param>
    /// <param name="beyond">Where the guest walks from there, as long as the player can see them.</param>
    public void Come(Vector3 at, CafeSeat chair, Vector3 gate, Vector3 beyond)
    {
        Place(at, chair);
        Run(Visit(onFoot: true, gate, beyond));
    }

    /// <summary>Puts the guest on the chair at once. For the parameters see <see cref="Come"/>.</summary>
    public void SitNow(CafeSeat chair, Vector3 gate, Vector3 beyond)
    {
        Place(chair.Approach, chair);
        Run(Visit(onFoot: false, gate, beyond));
    }

    public void Say(HarbourChatGlyph.Symbol symbol, float seconds)
    {
        if (Seated)
            glyph.Say(symbol, seconds);
    }

    /// <summary>Ends the visit, even if the guest is still on the way to the chair.</summary>
    public void Leave()
    {
        leaves = true;
        glyph.Hush();
    }

    void Place(Vector3 at, CafeSeat chair)
    {
        Seat = chair;
        leaves = false;
        Node.Active = true;
        movement.Walker.PlaceAt(Node.WalkMap.Nearest(at, Gait, 3, out var free) ? free : at, (chair.Place - at).Yaw());
    }

    IEnumerator<Wait> Visit(bool onFoot, Vector3 gate, Vector3 beyond)
    {
        Now = Stage.ToTable;
        if (onFoot)
            yield return Wait.For(Walk(Seat.Approach, () => leaves || movement.IsHeldUpAtGoal));
        if (!leaves && movement.HasReachedPosition(Seat.Approach, 1))
        {
            Now = Stage.SittingDown;
            sitting.Settle(Seat.Yaw, Seat.IsStanding ? null : Seat.Place, immediate: !onFoot);
            while (sitting.IsChangingSeat)
                yield return Wait.Frame;
            if (!onFoot)
                Get<Animator>()!.Time = 0.7 * Look; // a different time for each guest, so that they don't breathe in step
            Now = Stage.Seated;
            if (Seat.Goods is { } goods)
                Manners.Browse(goods);
            yield return Wait.Until(() => leaves);

            Now = Stage.FromChair;
            Manners.Finish();
            yield return Wait.Until(() => Manners.IsDone);
            Manners.GetUp();
            sitting.Stand();
            yield return Wait.Until(() => !sitting.IsChangingSeat);
        }
        Now = Stage.Leaving;
        yield return Wait.For(Walk(gate, () => movement.HasReachedPosition(gate, 1)));
        yield return Wait.For(Walk(beyond, () => !Townspeople.IsInView(Node.WorldPosition)));
        (Now, Node.Active) = (Stage.Away, false);
    }

    IEnumerator<Wait> Walk(Vector3 goal, Func<bool> isEnough)
    {
        if (isEnough())
            yield break;
        movement.GoToPosition(goal);
        yield return Wait.Until(() => isEnough() || movement.Walker.HasArrived || movement.IsLost);
    }
}
