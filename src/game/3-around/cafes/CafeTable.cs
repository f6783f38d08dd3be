using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The place of a guest at a table.</summary>
/// <param name="IsStanding">The guest stands here. There is no chair.</param>
/// <param name="Approach">The free floor from which the guest reaches the place.</param>
/// <param name="Cup">Where the guest's cup or plate stands.</param>
/// <param name="Goods">What the guest touches now and then, if this is a place in front of goods.</param>
public sealed record CafeSeat(Vector3 Place, float Yaw, bool IsStanding, Vector3 Approach, Vector3? Cup, Vector3? Goods)
{
    public static CafeSeat Read(Node mark) => new(mark.WorldPosition, mark.WorldRotation.Yaw(), mark.Name == "Spot",
        (mark.Find("Approach") ?? mark).WorldPosition, mark.Find("Cup")?.WorldPosition, mark.Find("Goods")?.WorldPosition);
}

/// <summary>A table of a café with its current guests. What they eat and drink are child nodes.</summary>
/// <param name="mark">
/// The marker on the tabletop in the model. Its children "Chair" and "Spot" mark the guests' places, and "Stand" is for the keeper.
/// </param>
public sealed class CafeTable(Node mark) : Component
{
    const double PauseBetweenGroups = 5; // seconds for which the table stays free after a group has left

    public CafeSeat[] seats = [.. mark.Children.Where(child => child.Name is "Chair" or "Spot").Select(CafeSeat.Read)];
    public readonly List<HarbourPatron> guests = [];
    /// <summary>The food and drinks of the current guests, and the crockery that earlier guests have left behind.</summary>
    public readonly List<Treat> treats = [], dirty = [];
    /// <summary>When the guests leave, as long as the café is open.</summary>
    public double leaveAt;
    /// <summary>When the guests leave after closing time. Null during the day.</summary>
    public double? closeAt;
    public bool ordered;

    readonly List<HarbourPatron> chatters = [];
    HarbourPatron? speaker;
    double nextLine, freeAt;

    public Vector3 Centre { get; } = mark.WorldPosition;
    public Vector3 Stand { get; set; } = (mark.Find("Stand") ?? mark).WorldPosition;
    public bool IsFree => guests.Count == 0 && Clock.Now >= freeAt;
    public bool AwaitsTreats => ordered && treats.Count == 0;
    public bool HasSeatedGuest => guests.Exists(static guest => guest.Seated);

    /// <summary>True if both tables have the same places for guests. They may look different.</summary>
    public bool HasSameSeats(CafeTable other) => seats.Length == other.seats.Length &&
        seats.Zip(other.seats).All(pair => Vector3.Distance(pair.First.Place, pair.Second.Place) < 0.01f);

    public void Welcome(double stay, Chance chance)
    {
        leaveAt = Clock.Now + stay;
        speaker = null;
        nextLine = Clock.Now + chance.Between(2, 5);
    }

    /// <summary>Makes a guest say something now and then. They take turns, as long as more than one of them can talk.</summary>
    public void Chat(Chance chance)
    {
        if (Clock.Now < nextLine)
            return;
        chatters.Clear();
        foreach (var guest in guests)
        {
            if (guest.CanTalk && guest != speaker)
                chatters.Add(guest);
        }
        if (chatters.Count == 0 && speaker is { CanTalk: true })
            chatters.Add(speaker);
        nextLine = Clock.Now + 1;
        if (chatters.Count == 0)
            return;
        var seconds = chance.Between(1.6f, 2.8f);
        speaker = chance.Pick(chatters);
        speaker.Say(chance.Happens(0.55f) ? HarbourChatGlyph.Symbol.Dots : (HarbourChatGlyph.Symbol)chance.Whole(1, 4), seconds);
        nextLine = Clock.Now + seconds + chance.Between(0.5f, 2.5f);
        speaker.Manners.LooksAt = null;
        foreach (var guest in guests)
        {
            if (guest == speaker)
                continue;
            guest.Manners.LooksAt = speaker.Node;
            if (guest.Seated)
                speaker.Manners.LooksAt ??= guest.Node;
        }
    }

    public void Leave()
    {
        foreach (var guest in guests)
            guest.Leave();
        guests.Clear();
        dirty.AddRange(treats);
        treats.Clear();
        ordered = false;
        closeAt = null;
        freeAt = Clock.Now + PauseBetweenGroups;
    }
}
