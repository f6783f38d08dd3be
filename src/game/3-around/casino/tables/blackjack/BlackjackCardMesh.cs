using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the mesh of a playing card from pieces of one picture. The card lies face up, and its top points to -z.</summary>
public static class BlackjackCardMesh
{
    public const string Atlas = "casino/table/card_atlas";
    public const float Width = 0.13f, Height = 0.182f;

    static readonly Vector2 atlasSize = new(1024, 512);
    static readonly Rect faceRect = new(8, 8, 168, 240), backRect = new(192, 8, 168, 240);
    static readonly Colour red = new(0.8f, 0.1f, 0.14f), black = new(0.1f, 0.1f, 0.12f);

    public static Mesh For(int card)
    {
        var (rank, builder) = (BlackjackRules.Rank(card), new MeshBuilder($"Blackjack card {card}"));
        var rankGlyph = rank < BlackjackRules.Jack ? new Rect(384 + 64 * rank, 0, 64, 64) : new(64 * rank - 256, 64, 64, 64);
        var suitGlyph = new Rect(384 + 128 * BlackjackRules.Suit(card), 256, 128, 128);
        var ink = BlackjackRules.IsRed(card) ? red : black;

        // All pieces lie in the same plane. A mesh draws its last triangles first, so the piece that is added first ends up on top.
        void Piece(Rect region, Vector2 centre, Vector2 size, Colour colour)
        {
            builder.Colour = colour;
            int Corner(int right, int down) => builder.Point(
                new(centre.X + size.X * (0.5f - right), 0, centre.Y + size.Y * (down - 0.5f)), Vector3.UnitY,
                (region.Place + region.Size * new Vector2(right, down)) / atlasSize);
            var (a, b, c, d) = (Corner(0, 0), Corner(1, 0), Corner(1, 1), Corner(0, 1));
            builder.Triangle(a, b, c);
            builder.Triangle(a, c, d);
        }

        if (rank >= BlackjackRules.Jack)
            Piece(new(384 + 128 * (rank - BlackjackRules.Jack), 384, 128, 128), default, new(0.072f), Colour.White);
        else
            Piece(suitGlyph, default, new(0.06f), ink);
        foreach (var turn in (float[])[0, MathF.PI])
        {
            builder.Place = Matrix4x4.CreateRotationY(turn);
            Piece(rankGlyph, new(0.04f, -0.063f), new(0.046f, 0.052f), ink);
            Piece(suitGlyph, new(0.045f, -0.024f), new(0.028f, 0.032f), ink);
        }
        builder.Place = Matrix4x4.Identity;
        Piece(faceRect, default, new(Width, Height), Colour.White);
        builder.Place = Matrix4x4.CreateRotationZ(MathF.PI);
        Piece(backRect, default, new(Width, Height), Colour.White);
        return builder.Build();
    }
}
