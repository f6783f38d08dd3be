using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A page of the story: its picture, the two lines below, and the sound that is played when it opens.</summary>
public sealed record StoryPage(string Picture, Instruction Words, Sound? Cue = null)
{
    public StoryWriting[] Writings { get; init; } = [];
    /// <summary>True if the storyteller's voice reads the page.</summary>
    public bool IsReadAloud { get; init; } = true;
    /// <summary>Where the important part of the picture is, from its top (0) to its bottom (1).</summary>
    public float Focus { get; init; } = 0.75f;
}

/// <summary>A line of text in the picture. It moves with its layer. Middle is a position on the page.</summary>
public sealed record StoryWriting(string Layer, string Text, Vector2 Middle, float Width, float Angle, TextStyle Style);

/// <summary>The story of how the player got the station.</summary>
public static class StoryPages
{
    public static readonly StoryPage[] All =
    [
        new("1", new("One grey morning, a seagull brought a letter.", "It smelled of salt and sunshine.")) { Focus = 0.35f },
        new("2", new("Aunt Marina was giving you her little station!", "The key was tucked inside, still warm from the sun."), Sounds.gift)
        {
            Focus = 0.4f,
            Writings =
            [
                new("pop-letter", "My dear,", new(748, 138), 292, 3, Hand(38, "#12677B", bold: true)),
                new("pop-letter", "I am off to sail the world!", new(795, 204), 392, 3, Hand(29, "#4B2713")),
                new("pop-letter", "My little station needs", new(792, 256), 392, 3, Hand(29, "#4B2713")),
                new("pop-letter", "someone with a big heart.", new(789, 308), 392, 3, Hand(29, "#4B2713")),
                new("pop-letter", "It is yours.", new(786, 376), 392, 3, Hand(46, "#E8483A", bold: true)),
                new("pop-letter", "Love, Aunt Marina", new(782, 452), 392, 3, Hand(27, "#7A563A")),
                new("pop-photo", "Bon voyage!", new(360, 445), 290, -7, Hand(31, "#12677B") with { Across = Align.Centre }),
            ],
        },
        new("3", new("So you packed the car and followed the gull.", "Over the last hill, there it was: Tollaven!")),
        new("4", new("The station had seen sunnier days.", "But under all that dust, it was only sleeping."), Sounds.snore),
        new("5", new("That night the neighbours came to help.", "They brought paint, lanterns and plenty of warm buns.")),
        new("6", new("Good morning, Boss! The station is all yours.", "And look: here comes your very first customer."), Sounds.dayStart)
        {
            IsReadAloud = false,
        },
    ];

    /// <summary>Arabic lines begin on the right. That works here because nothing else is in the same row.</summary>
    public static Align LineBegins => Loc.IsArabic ? Align.End : Align.Start;

    static TextStyle Hand(float size, Colour colour, bool bold = false) =>
        new(bold ? StationUITheme.TitleFont : StationUITheme.BodyFont, size)
        {
            LeastSize = size * 0.7f,
            Colour = colour,
            Across = Align.Start,
            Lines = 1,
        };
}
