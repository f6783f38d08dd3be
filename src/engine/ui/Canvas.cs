using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// A sheet that elements lie on. On its own it covers the screen, scaled so that a window of the reference size shows its measures
/// one to one; inside another canvas it only has an order of its own; with UnitsPerMetre it stands in the world.
/// </summary>
public class Canvas(string name = "") : Element(name)
{
    /// <summary>Higher ones are drawn above, whatever the tree says: −32768 to 32767.</summary>
    public int Level { get; set; }
    public Vector2 Reference { get; set; } = new(1920, 1080);
    /// <summary>What the scale follows: 0 the window's width, 1 its height.</summary>
    public float Match { get; set; } = 0.5f;
    /// <summary>The whole reference finds room in every window, whatever its proportions; Match has no say then.</summary>
    public bool Whole { get; set; }

    /// <summary>Above 0 the canvas stands in the world where its node is, as large as its Size.</summary>
    public float UnitsPerMetre { get; set; }
    public bool IsInWorld => UnitsPerMetre > 0;

    /// <summary>Held before the eye, it leans back by so many degrees. Pointers still meet it where it lies flat.</summary>
    public float Lean { get; set; }
    /// <summary>Held before the eye, it is let down by so many heights of the window.</summary>
    public float Lowered { get; set; }

    /// <summary>From where it lies flat to where it is held, both from −1 to 1 across the window.</summary>
    internal Matrix4x4 Held
    {
        get
        {
            const float EyeDistance = 2; // in half heights of the window
            var (sin, cos) = MathF.SinCos(Lean * Geometry.Degrees);
            return Matrix4x4.Identity with { M22 = cos, M24 = sin / EyeDistance, M42 = -2 * Lowered };
        }
    }

    /// <summary>Seconds for which its last picture is still seen once it is gone, fainter and fainter. Nothing in it lives on.</summary>
    public float Lingers { get; set; }

    /// <summary>Window pixels to one unit.</summary>
    public float PixelsPerUnit { get; private set; } = 1;
    internal Matrix3x2 Scaling { get; private set; } = Matrix3x2.Identity;

    /// <summary>From its measure to the world's. It faces where its node faces, so whoever reads it has its left on his right.</summary>
    internal Matrix4x4 InWorld => Matrix4x4.CreateTranslation(-Size.X / 2, -Size.Y / 2, 0) *
        Matrix4x4.CreateScale(-1 / UnitsPerMetre, -1 / UnitsPerMetre, 1) * World;

    /// <summary>The pixels that a part of this canvas covers when it stands in the world.</summary>
    internal Rect Seen(Rect part)
    {
        var (left, right) = ((Size / 2 - part.Place) / UnitsPerMetre, (Size / 2 - part.Place - part.Size) / UnitsPerMetre);
        return App.Look.Camera.ToScreen(new Box(new(right, 0), new(left, 0)), this);
    }

    /// <summary>What lies on it, from the back to the front.</summary>
    internal readonly List<Element> elements = [];
    internal readonly Sheet sheet = new();

    bool IsRoot => Parent is not Element;

    private protected override void Enter(Scene? home)
    {
        base.Enter(home);
        if (home == null)
            return;
        if (IsRoot)
            Clock = home.App.Real; // windows open and coins fly while the world stands
        home.App.Interface.Add(this);
    }

    internal void Begin() => elements.Clear();

    internal void LayOut(Vector2 window)
    {
        if (!IsRoot)
            return;
        if (IsInWorld)
        {
            PixelsPerUnit = 1;
            LayRoot(this, Size);
            return;
        }
        var size = Vector2.Max(window, Vector2.One);
        var (wide, high) = (size.X / Reference.X, size.Y / Reference.Y);
        PixelsPerUnit = Whole ? MathF.Min(wide, high) : MathF.Pow(wide, 1 - Match) * MathF.Pow(high, Match);
        Scaling = Matrix3x2.CreateScale(PixelsPerUnit);
        LayRoot(this, size / PixelsPerUnit);
    }

    private protected override Canvas HomeOf(Canvas parent)
    {
        if (parent.IsInWorld)
            return parent; // a sign is one sheet
        (PixelsPerUnit, Scaling) = (parent.PixelsPerUnit, parent.Scaling);
        return this;
    }

    internal void Collect(Element element) => elements.Add(element);
}
