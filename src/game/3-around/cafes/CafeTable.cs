using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where a guest sits or stands, the free floor from which he gets there, and where his cup goes.</summary>
public sealed record CafeSeat(Vector3 Place, float Yaw, bool IsStanding, Vector3 Approach, Vector3? Cup)
{
    public static CafeSeat Read(Node mark) => new(mark.WorldPosition, mark.WorldRotation.Yaw(), mark.Name == "Spot",
        (mark.Find("Approach") ?? mark).WorldPosition, mark.Find("Cup")?.WorldPosition);
}

/// <summary>A table of a café, and the group that has it now. Its cups are its children.</summary>
/// <param name="mark">A model's mark on the table's top, above its marks "Chair" or "Spot", and "Stand" for whoever serves.</param>
public sealed class CafeTable(Node mark) : Component
{
    const double Rests = 5; // seconds between two groups

    public readonly CafeSeat[] seats = [.. mark.Children.Where(child => child.Name is "Chair" or "Spot").Select(CafeSeat.Read)];
    public readonly List<HarbourPatron> guests = [];
    /// <summary>The cups of its guests, and those that earlier guests left.</summary>
    public readonly List<CoffeeCup> cups = [], dirty = [];
    /// <summary>When its group goes: by day, and once the day has ended.</summary>
    public double leaveAt;
    public double? closeAt;
    public bool ordered;

    readonly List<HarbourPatron> chatters = [];
    HarbourPatron? speaker;
    double nextLine, freeAt;

    public Vector3 Centre { get; } = mark.WorldPosition;
    public Vector3 Stand { get; set; } = (mark.Find("Stand") ?? mark).WorldPosition;
    public bool IsFree => guests.Count == 0 && Clock.Now >= freeAt;
    public bool AwaitsCoffee => ordered && cups.Count == 0;
    public bool HasSeatedGuest => guests.Exists(static guest => guest.Seated);

    /// <summary>Both tables have the same chairs in the same places, whatever they look like.</summary>
    public bool StandsLike(CafeTable other) => seats.Length == other.seats.Length &&
        seats.Zip(other.seats).All(pair => Vector3.Distance(pair.First.Place, pair.Second.Place) < 0.01f);

    public void Welcome(double stay, Chance chance)
    {
        leaveAt = Clock.Now + stay;
        speaker = null;
        nextLine = Clock.Now + chance.Between(2, 5);
    }

    /// <summary>The guests take turns; only who sits alone goes on talking.</summary>
    public void Chat(Chance chance)
    {
        if (Clock.Now < nextLine)
            return;
        chatters.Clear();
        foreach (var guest in guests)
        {
            if (guest.Seated && guest != speaker)
                chatters.Add(guest);
        }
        if (chatters.Count == 0 && speaker is { Seated: true })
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
        dirty.AddRange(cups);
        cups.Clear();
        ordered = false;
        closeAt = null;
        freeAt = Clock.Now + Rests;
    }
}
