using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cards on the felt and their movements. Hands fan out to the right, so that every card's corner stays visible.</summary>
public sealed class BlackjackCards() : Node("Cards")
{
    /// <summary>The index of the dealer's hand. The player's hands are 0 and 1.</summary>
    public const int Dealer = 2;
    public const float Felt = 0.8065f;

    const float Hop = 0.06f;

    static readonly Colour waiting = new(0.62f, 0.62f, 0.66f);
    static readonly Vector3 shoeSlot = new(-0.78f, 0.93f, -0.16f), discardSlot = new(0.78f, 0.9f, -0.22f);
    static readonly Vector3 dealerCards = new(0.045f, Felt, -0.02f), playerCards = new(0.04f, Felt, 0.3f);

    sealed class Card(int id) : Node($"Card {id}")
    {
        public int Value => id;
        /// <summary>True once the card lies face up.</summary>
        public bool shown;
    }

    readonly List<Card>[] hands = [[], [], []];
    readonly Dictionary<int, Mesh> meshes = [];

    public bool IsSplit => hands[1].Count > 0;

    /// <summary>
    /// Returns where a card of this hand lies, in the table's coordinates. Cards of a long hand lie closer together, so that they don't
    /// cover the other hand.
    /// </summary>
    public Vector3 Slot(int hand, int slot)
    {
        var (first, step, room, rise) = hand == Dealer ? (dealerCards, 0.09f, 0.54f, 0) : (playerCards, 0.062f, 0.365f, 0.014f);
        if (hand != Dealer && IsSplit)
            first.X += hand == 0 ? 0.25f : -0.25f; // x points to the player's left
        step = MathF.Min(step, room / Math.Max(1, hands[hand].Count - 1));
        return first + new Vector3(-step, 0.0007f, -rise) * slot;
    }

    /// <summary>Fills the list with the cards of this hand that lie face up, and returns it.</summary>
    public List<int> Shown(int hand, List<int> into)
    {
        into.Clear();
        foreach (var card in hands[hand])
        {
            if (card.shown)
                into.Add(card.Value);
        }
        return into;
    }

    public void Deal(int id, int hand, bool faceUp = true)
    {
        var slot = hands[hand].Count;
        var card = Add(new Card(id) { Position = shoeSlot, Rotation = Pose(faceUp: false, 90) });
        var material = Material.Solid with { Picture = App.Assets.Picture(BlackjackCardMesh.Atlas), Order = slot + 1 };
        if (!meshes.TryGetValue(id, out var mesh))
            meshes[id] = mesh = BlackjackCardMesh.For(id);
        card.Add(new MeshView(mesh, material) { CastsShadow = false });
        hands[hand].Add(card);
        Arrange(hand, slot);
        var yaw = hand == Dealer ? 0 : App.Random("cards on the felt").Between(-4, 4);
        card.HopTo(Slot(hand, slot), Pose(faceUp, yaw), 1, Hop, 0.32).Ease(Ease.CubicOut).Then(() => card.shown = faceUp);
    }

    public void RevealHoleCard()
    {
        var card = hands[Dealer][1];
        card.HopTo(Slot(Dealer, 1), Pose(faceUp: true, 0), 1, BlackjackCardMesh.Width / 2, 0.3).Ease(Ease.SineInOut)
            .Then(() => card.shown = true);
    }

    /// <summary>Moves the player's second card to a hand of its own.</summary>
    public void Split()
    {
        var moved = hands[0][1];
        hands[0].Remove(moved);
        hands[1].Add(moved);
        var view = moved.Get<MeshView>()!;
        view.Materials = [view.Materials[0] with { Order = 1 }];
        Arrange(0, 1);
        Arrange(1, 1);
    }

    /// <summary>Dims the player's other hand while this one is being played.</summary>
    /// <param name="active">Null if neither hand is dimmed.</param>
    public void Highlight(int? active)
    {
        for (var hand = 0; hand < Dealer; hand++)
        {
            foreach (var card in hands[hand])
            {
                var view = card.Get<MeshView>()!;
                view.Materials = [view.Materials[0] with { Colour = active is { } played && played != hand ? waiting : Colour.White }];
            }
        }
    }

    void Arrange(int hand, int count)
    {
        for (var slot = 0; slot < count; slot++)
            hands[hand][slot].MoveTo(Slot(hand, slot), 0.28).Ease(Ease.SineInOut);
    }

    public void Collect()
    {
        foreach (var card in hands.SelectMany(hand => hand))
            card.HopTo(discardSlot, Pose(faceUp: false, 90), 1, Hop, 0.35).Ease(Ease.CubicIn).Then(card.Destroy);
        Array.ForEach(hands, hand => hand.Clear());
    }

    public void Clear()
    {
        DestroyChildren();
        Array.ForEach(hands, hand => hand.Clear());
    }

    static Quaternion Pose(bool faceUp, float yaw) => Geometry.Turn(yaw, 0, faceUp ? 0 : 180);
}
