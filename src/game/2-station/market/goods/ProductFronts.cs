using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Flat pictures of all products on one sheet. Drawing a whole shop of them costs less than drawing one board of real products.
/// </summary>
static class ProductFronts
{
    const int Columns = Material.CutoutCells, Cell = 128;
    const int Rim = 6; // pixels, so that neighbours don't blend when the sheet is scaled down
    const int Bleed = 3;
    const float FromAbove = 0.25f; // share of a product's depth that is visible as its top

    static readonly Mesh pair = MakeCards(0,
        Matrix4x4.CreateTranslation(0, 0, 0.5f), Matrix4x4.CreateTranslation(0, 0, 0.5f) * Matrix4x4.CreateRotationY(MathF.PI));
    static readonly Picture sheet = new(Columns * Cell, Columns * Cell, new byte[Columns * Cell * Columns * Cell * 4]);
    static readonly Mesh?[] cards = new Mesh?[Columns * Columns];
    static readonly Lazy<Material[]> print = new(PaintSheet);

    /// <summary>The material of the cards.</summary>
    public static Material[] Print => print.Value;

    /// <summary>
    /// Two cards, on the front and back of a cube with sides of one metre. The cards of all products are drawn in a single call.
    /// </summary>
    public static MeshView BackToBack(DeliveryItemType.ItemTypes type) => new(pair, Print) { Amount = (int)type, CastsShadow = false };

    /// <summary>A card to be merged with others into one mesh. It is near the product's front.</summary>
    public static Mesh CardOf(DeliveryItemType.ItemTypes type)
    {
        var size = DeliveryItemType.SizeOf(type);
        return cards[(int)type] ??= MakeCards((int)type, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(0, 0, size.Z * 0.4f));
    }

    static Mesh MakeCards(int number, params Matrix4x4[] places)
    {
        const float From = (float)Rim / Cell, To = 1 - From;
        var (mesh, cell) = (new MeshBuilder("Product front"), new Vector2(number % Columns, number / Columns));
        int Corner(int x, int y) =>
            mesh.Point(new(0.5f - x, 1 - y, 0), Vector3.UnitZ, cell + new Vector2(Geometry.Lerp(From, To, x), Geometry.Lerp(From, To, y)));
        foreach (var place in places)
        {
            mesh.Place = place;
            var (a, b, c, d) = (Corner(0, 0), Corner(1, 0), Corner(1, 1), Corner(0, 1));
            mesh.Triangle(a, b, c);
            mesh.Triangle(a, c, d);
        }
        return mesh.Build();
    }

    // Paints all products at once, so that the sheet is uploaded to the graphics chip only once.
    static Material[] PaintSheet()
    {
        foreach (var type in Enum.GetValues<DeliveryItemType.ItemTypes>().Skip(1))
            Paint((int)type, DeliveryItemType.ModelOf(type).Root);
        return [Material.Cutout with { Picture = sheet }];
    }

    static void Paint(int number, ModelPart product)
    {
        var (bounds, depths) = (product.Mesh!.Bounds, new float[Cell * Cell]);
        Paint(number, product.Mesh, Matrix4x4.Identity, bounds, depths);
        foreach (var label in product.Parts.Where(part => part.Mesh != null))
            Paint(number, label.Mesh!, label.ToParent, bounds, depths);
    }

    /// <summary>Draws the triangles into the product's cell. Where two overlap, the nearer one wins.</summary>
    static void Paint(int number, Mesh mesh, Matrix4x4 place, Box bounds, float[] depths)
    {
        var size = new Vector2(bounds.Size.X, bounds.Size.Y + bounds.Size.Z * FromAbove);
        Vector3 OnCell(int corner)
        {
            var point = Vector3.Transform(mesh.Points[mesh.Indices[corner]], place);
            var share = new Vector2(bounds.Most.X - point.X, size.Y - point.Y - (bounds.Most.Z - point.Z) * FromAbove) / size;
            return new(new Vector2(Rim) + share * (Cell - 2 * Rim), 1 + point.Z);
        }
        static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (OnCell(i), OnCell(i + 1), OnCell(i + 2));
            var area = Area(a, b, c);
            if (area <= 0)
                continue;
            var (tone, normal) = (mesh.Colours[mesh.Indices[i]], mesh.Normals[mesh.Indices[i]]);
            var colour = Vector4.SquareRoot(Vector4.Min(tone * (1 + 0.1f * normal.Y - 0.1f * MathF.Abs(normal.X)), Vector4.One)) * 255;
            var (least, most) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            for (var y = Math.Max(0, (int)least.Y - Bleed); y < MathF.Min(Cell, most.Y + Bleed); y++)
            {
                for (var x = Math.Max(0, (int)least.X - Bleed); x < MathF.Min(Cell, most.X + Bleed); x++)
                {
                    var middle = new Vector3(x + 0.5f, y + 0.5f, 0);
                    var weights = new Vector3(Area(b, c, middle), Area(c, a, middle), Area(a, b, middle)) / area;
                    var isInside = weights is { X: >= 0, Y: >= 0, Z: >= 0 };
                    // Transparent pixels next to the product get its colour. Otherwise it would have a dark edge from afar.
                    var depth = isInside ? Vector3.Dot(weights, new(a.Z, b.Z, c.Z)) : float.Epsilon;
                    if (depth <= depths[y * Cell + x])
                        continue;
                    depths[y * Cell + x] = depth;
                    var pixel = sheet.Pixels.AsSpan(((number / Columns * Cell + y) * sheet.Width + number % Columns * Cell + x) * 4);
                    (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)(isInside ? 255 : 0));
                }
            }
        }
    }
}
