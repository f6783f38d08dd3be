using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Draws the elements inside it. It covers the window and scales with it (see <see cref="Reference"/>). A canvas inside another one only
/// has its own Level. With UnitsPerMetre, the canvas is a sign in the world.
/// </summary>
public class Canvas(string name = "") : Element(name)
{
    /// <summary>Canvases with a higher level are drawn on top, wherever they are in the tree.</summary>
    public int Level { get; set; }
    /// <summary>The window size at which one unit is one pixel.</summary>
    public Vector2 Reference { get; set; } = new(1920, 1080);
    /// <summary>At 0 the scale follows the window's width, at 1 its height.</summary>
    public float Match { get; set; } = 0.5f;
    /// <summary>Ignores Match, and always scales the canvas so that the whole Reference fits into the window.</summary>
    public bool Whole { get; set; }

    /// <summary>Above 0, the canvas is a sign in the world, and this many of its units are one metre.</summary>
    public float UnitsPerMetre { get; set; }
    public bool IsInWorld => UnitsPerMetre > 0;

    /// <summary>Tilts the canvas back by this many degrees, like a tablet in the player's hands. Pointers ignore the tilt.</summary>
    public float Lean { get; set; }
    /// <summary>Moves the canvas down by this share of the window's height. Pointers ignore the shift.</summary>
    public float Lowered { get; set; }

    /// <summary>Applies Lean and Lowered, in clip space.</summary>
    internal Matrix4x4 Tilting
    {
        get
        {
            const float EyeDistance = 2; // in half heights of the window
            var (sin, cos) = MathF.SinCos(Lean * Geometry.Degrees);
            return Matrix4x4.Identity with { M22 = cos, M24 = sin / EyeDistance, M42 = -2 * Lowered };
        }
    }

    /// <summary>How long the canvas fades out after it was deactivated. Only its last picture is shown, so nothing in it moves.</summary>
    public float FadeOutSeconds { get; set; }

    /// <summary>In pixels of the window.</summary>
    public float PixelsPerUnit { get; private set; } = 1;
    internal Matrix3x2 Scaling { get; private set; } = Matrix3x2.Identity;

    /// <summary>
    /// Transforms from canvas units to the world. The canvas faces in its node's direction, so its left side is on the node's right.
    /// </summary>
    internal Matrix4x4 InWorld => Matrix4x4.CreateTranslation(-Size.X / 2, -Size.Y / 2, 0) *
        Matrix4x4.CreateScale(-1 / UnitsPerMetre, -1 / UnitsPerMetre, 1) * World;

    /// <summary>The area of the window that a part of this canvas covers, in pixels. Only for a canvas in the world.</summary>
    internal Rect Seen(Rect part)
    {
        var (left, right) = ((Size / 2 - part.Place) / UnitsPerMetre, (Size / 2 - part.Place - part.Size) / UnitsPerMetre);
        return App.Look.Camera.ToScreen(new Box(new(right, 0), new(left, 0)), this);
    }

    /// <summary>All elements that are drawn on this canvas, from back to front.</summary>
    internal readonly List<Element> elements = [];
    internal readonly Sheet sheet = new();

    bool IsRoot => Parent is not Element;

    private protected override void Enter(Scene? home)
    {
        base.Enter(home);
        if (home == null)
            return;
        if (IsRoot)
            Clock = home.App.Real; // windows open and coins fly even while the world is paused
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

    private protected override Canvas CanvasFor(Canvas parent)
    {
        if (parent.IsInWorld)
            return parent; // a sign in the world is drawn as one canvas
        (PixelsPerUnit, Scaling) = (parent.PixelsPerUnit, parent.Scaling);
        return this;
    }

    internal void Collect(Element element) => elements.Add(element);
}
