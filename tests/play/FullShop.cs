using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>What goods cost to draw: the same views of the market, with and without four hundred products and thirty boxes.</summary>
static class FullShop
{
    public const int Products = 400, Boxes = 30;
    const float Floor = 0.42f;

    static readonly (string Name, Vector3 Place, float Yaw)[] views =
    [
        ("in the yard", new(-9, 0, -17), 20),
        ("at the door", new(-0.9f, Floor, -7.5f), -15),
        ("in the middle", new(1, Floor, -3.3f), -30),
        ("before the shelves", new(-1.5f, Floor, -1.2f), 0),
    ];

    /// <summary>Milliseconds a frame, view by view.</summary>
    public static List<(string View, double Empty, double Full)> Compare(Visitor visitor)
    {
        var goods = Fill(visitor);
        StationSimulationTime.Clock.Scale = 0.001f; // nobody walks into the picture
        visitor.App.Renderer!.Measures = true;
        List<(string, double, double)> costs = [];
        foreach (var (name, place, yaw) in views)
        {
            The.Player.playerScript.PlaceAt(place, yaw);
            visitor.Look(yaw, 12);
            // In turns, and each turn judged by itself: a busy spell of the machine then hits both alike.
            var turns = Enumerable.Range(0, 30).Select(_ => (Empty: Frame(shown: false), Full: Frame(shown: true))).ToList();
            var empty = Median(turns.Select(turn => turn.Empty));
            costs.Add((name, empty, empty * Median(turns.Select(turn => turn.Full / turn.Empty))));
        }
        return costs;

        double Frame(bool shown)
        {
            goods.ForEach(thing => thing.Active = shown);
            visitor.App.ShowsFrames = false;
            visitor.Wait(1.5); // until shadows count the boxes as resting
            visitor.Picture(); // which draws those shadows at one go
            visitor.App.ShowsFrames = true;
            return Median(Enumerable.Range(0, 7).Select(_ =>
            {
                visitor.App.Step(1 / 60.0);
                return visitor.App.Times.Whole;
            }));
        }

        static double Median(IEnumerable<double> all)
        {
            var sorted = all.Order().ToList();
            return sorted[sorted.Count / 2];
        }
    }

    /// <summary>A wall of cabinets, evenly filled, and boxes in the shop and the yard. Returns all that an empty shop lacks.</summary>
    static List<Node> Fill(Visitor visitor)
    {
        foreach (var (i, x) in ((float[])[-5.25f, -3.8f, -2.35f, 0.55f, 3.45f]).Index())
        {
            var cabinet = Cabinet.Make(i % 2 == 0 ? Furnitures.FurnitureTypes.Shelf2 : Furnitures.FurnitureTypes.Shelf3);
            cabinet.id = $"extra {i}";
            visitor.Station!.Add(cabinet.Node.At(new(x, Floor, 1.4f), 180));
        }
        ProductBox Deliver(OrderItemData product, Vector3 place) =>
            visitor.Station!.Add(ProductBox.Make(product).Node.At(place, 0)).Get<ProductBox>()!;

        List<Node> goods = [];
        var shelves = ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves).ToList();
        var left = Products;
        foreach (var (i, shelf) in shelves.Index())
        {
            var fitting = shelf.cabinet.orderItemDatasForShelves;
            var (product, share) = (fitting[i % fitting.Count], Math.Min(left, left / (shelves.Count - i) + 2));
            while (shelf.Count < share && shelf.CanTake(product))
            {
                var box = Deliver(product, new(0, 1, 0));
                box.OpenCloseCover();
                while (shelf.Count < share && shelf.TryTakeItemFromWorker(box)) { }
                if (!box.IsBoxEmpty)
                    box.Node.Destroy();
            }
            left -= shelf.Count;
        }
        if (left > 0)
            throw new PlayException($"Expected room for {Products} products.", $"{left} found none.");
        foreach (var (i, product) in Catalogue.Items.Where(item => item.itemType != default).Take(Boxes).Index())
        {
            var corner = i < Boxes / 2 ? new Vector3(-7.5f, Floor, -4.2f) : new Vector3(-11, 0.3f, -13);
            goods.Add(Deliver(product, corner + new Vector3(i % 5 * 1.3f, 0.03f, i / 5 % 3 * 1.1f)).Node);
        }
        visitor.Wait(4);
        goods.AddRange(shelves.SelectMany(shelf => shelf.Items()).Select(item => item.Node));
        goods.AddRange(shelves.Select(shelf => shelf.cabinet.goods.Node).Distinct());
        goods.AddRange(shelves.Where(shelf => shelf.Count > 0).Select(shelf => shelf.price.Node));
        return goods;
    }
}
