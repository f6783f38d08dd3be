using System.Numerics;

namespace Tollaven.Engine;

/// <summary>How an element reacts to pointers.</summary>
public enum Hit : byte
{
    /// <summary>Pointers pass through, but elements inside can still catch them.</summary>
    Through,
    /// <summary>Stops pointers. Nothing behind the element gets them.</summary>
    Shield,
    /// <summary>Gets the presses that no other element and nothing in the world has taken.</summary>
    Zone,
    /// <summary>Pointers pass through the element and everything inside.</summary>
    BranchThrough,
}

/// <summary>
/// A rectangle of the interface that can contain other elements. Without a Size it fills its parent. With a Size it sits at the
/// parent's top left, unless it has an Anchor. Position, Rotation and Scale are for animations and don't affect the layout.
/// </summary>
public class Element(string name = "") : Node(name)
{
    Anchor? anchor;

    /// <summary>The side or point of the parent that the element is attached to.</summary>
    public Anchor Anchor
    {
        get => anchor ?? new(0, 0, Size.X == 0 ? 1 : 0, Size.Y == 0 ? 1 : 0);
        set => anchor = value;
    }

    /// <summary>
    /// The point of the element that sits on the anchor, from 0 to 1. By default, it matches: at the parent's right side, it is the
    /// element's right side.
    /// </summary>
    public Vector2? Pivot { get; set; }
    /// <summary>The distance from the anchor to the pivot, to the right and down.</summary>
    public Vector2 Offset { get; set; }
    /// <summary>Added to the length that the anchor spans. If both are 0, the element is as large as its content.</summary>
    public Vector2 Size { get; set; }
    /// <summary>Free space around the element.</summary>
    public Edges Margin { get; set; }
    /// <summary>The centre of Rotation and Scale, from 0 to 1.</summary>
    public Vector2 Hinge { get; set; } = new(0.5f);

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>In a row or column: the element's share of the free space.</summary>
    public float Grow { get; set; }
    /// <summary>Rows, columns and grids leave out this element. Its own Anchor places it instead.</summary>
    public bool Floats { get; set; }

    /// <summary>Applies to the whole branch.</summary>
    public float Opacity { get; set; } = 1;
    /// <summary>Multiplied with the colours of the whole branch.</summary>
    public Colour Tint { get; set; } = Colour.White;
    /// <summary>Controls in this branch can't be used, but they still stop pointers.</summary>
    public bool Disabled { get; set; }
    public Hit Hit { get; set; }
    /// <summary>How far outside the element a press still counts. Between two neighbours, the nearer one gets it.</summary>
    public Edges HitMargin { get; set; }
    /// <summary>Hides the parts of the branch that are outside this element.</summary>
    public bool Clips { get; set; }
    /// <summary>The corner radius of the visible area, if Clips is on.</summary>
    public float ClipRadius { get; set; }

    /// <summary>The texts in this branch are not translated.</summary>
    public bool Verbatim { get; init; }
    public bool IsVerbatim => Verbatim || Parent is Element { IsVerbatim: true };

    /// <summary>Children go in here: new Column { Gap = 8, Content = { title, row } }. Usually the element itself.</summary>
    public virtual Element Content => this;

    // results of the layout

    /// <summary>The element's area in its parent, without Position, Rotation and Scale.</summary>
    public Rect Bounds { get; private set; }
    /// <summary>Transforms from the element's own space, where (0, 0) is its top left corner, to its canvas.</summary>
    public ref readonly Matrix3x2 ToCanvas => ref toCanvas;
    Matrix3x2 toCanvas = Matrix3x2.Identity;
    public Canvas? Canvas { get; private set; }

    internal Colour shownTint;
    internal Opening? opening, ownOpening;
    internal bool shown, reacts, disabled;

    /// <summary>The area that the element covers in the window, in pixels.</summary>
    public Rect OnScreen
    {
        get
        {
            var place = new Rect(0, 0, Bounds.Width, Bounds.Height).Transformed(toCanvas);
            return Canvas is { IsInWorld: true } sign ? sign.Seen(place) : place.Transformed(Canvas?.Scaling ?? Matrix3x2.Identity);
        }
    }

    public Vector2 FromWindow(Vector2 point) =>
        Matrix3x2.Invert(toCanvas * (Canvas?.Scaling ?? Matrix3x2.Identity), out var back) ? Vector2.Transform(point, back) : default;

    /// <summary>Centres the element on a point of the window, in pixels. For example, for pins above people in the world.</summary>
    public void PutAt(Vector2 window)
    {
        (Anchor, Pivot) = (Anchor.TopLeft, new(0.5f));
        Offset = ((Element)Parent!).FromWindow(window);
    }

    /// <summary>True if the element is active, and neither it nor a parent is transparent.</summary>
    public bool IsVisible => IsActive && shown;

    /// <summary>Sets the same scale in both directions.</summary>
    public float Zoom
    {
        get => Scale.X;
        set => Scale = new(value, value, 1);
    }

    /// <summary>In degrees, clockwise.</summary>
    public float Angle
    {
        get => 2 * MathF.Atan2(Rotation.Z, Rotation.W) / Geometry.Degrees;
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * Geometry.Degrees);
    }

    /// <summary>Returns the size that the content needs if it can be this wide at most.</summary>
    public virtual Vector2 Fit(float width) => default;

    /// <summary>The size that the element needs in a stack, including its margin. Where Size is 0, its content decides.</summary>
    internal Vector2 Wanted(float width)
    {
        width -= Margin.Size.X;
        var size = Size;
        if (size.X == 0 || size.Y == 0)
        {
            var fit = Fit(size.X == 0 ? width : size.X);
            size = new(size.X == 0 ? fit.X : size.X, size.Y == 0 ? fit.Y : size.Y);
        }
        return size + Margin.Size;
    }

    /// <summary>Calculates the element's area in a parent of this size.</summary>
    Rect PlaceIn(Vector2 parent)
    {
        var anchor = Anchor;
        var from = new Vector2(anchor.FromX, anchor.FromY) * parent + new Vector2(Margin.Left, Margin.Top);
        var to = new Vector2(anchor.ToX, anchor.ToY) * parent - new Vector2(Margin.Right, Margin.Bottom);
        var (wide, high) = (anchor.FromX != anchor.ToX, anchor.FromY != anchor.ToY);
        // If the anchor is a point, a margin only pushes the element away from the side that it is attached to.
        if (!wide)
            from.X = to.X = Geometry.Lerp(from.X, to.X, anchor.FromX);
        if (!high)
            from.Y = to.Y = Geometry.Lerp(from.Y, to.Y, anchor.FromY);
        var size = to - from + Size;
        if (!wide && Size.X == 0 || !high && Size.Y == 0)
        {
            var fit = Fit(wide || Size.X != 0 ? size.X : parent.X - Margin.Size.X);
            size = new(!wide && Size.X == 0 ? fit.X : size.X, !high && Size.Y == 0 ? fit.Y : size.Y);
        }
        var pivot = Pivot ?? anchor.Middle;
        var place = from + (to - from) * pivot + Offset - size * pivot;
        return new(place.X, place.Y, size.X, size.Y);
    }

    /// <summary>Places the children, in the order in which they are drawn.</summary>
    void Arrange()
    {
        BeforeLayout();
        var children = Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is Element { Active: true } child)
                child.Lay(Place(child));
        }
    }

    /// <summary>Called before the children are placed.</summary>
    private protected virtual void BeforeLayout() { }

    private protected virtual Rect Place(Element child) => child.PlaceIn(Bounds.Size);

    void Lay(in Rect place)
    {
        Bounds = place;
        var parent = (Element)Parent!;
        var spot = place.Place + new Vector2(Position.X, Position.Y);
        if (Scale == Vector3.One && Rotation.IsIdentity)
            toCanvas = Matrix3x2.CreateTranslation(spot) * parent.toCanvas;
        else
        {
            var hinge = Hinge * place.Size;
            toCanvas = Matrix3x2.CreateTranslation(-hinge) * Matrix3x2.CreateScale(Scale.X, Scale.Y) *
                Matrix3x2.CreateRotation(Angle * Geometry.Degrees) * Matrix3x2.CreateTranslation(spot + hinge) * parent.toCanvas;
        }
        Canvas = CanvasFor(parent.Canvas!);
        opening = parent.opening;
        (reacts, disabled) = (parent.reacts, parent.disabled);
        LayBranch(parent.shownTint);
    }

    void LayBranch(Colour tint)
    {
        shownTint = (tint * Tint).Fade(Opacity);
        shown = shownTint.A > 0.002f;
        disabled |= Disabled;
        reacts &= Hit != Hit.BranchThrough && Opacity > 0;
        if (Clips)
            opening = Opening.Inside(opening, this);
        Canvas!.Collect(this);
        Arrange();
    }

    /// <summary>Returns the canvas that this element is drawn on.</summary>
    private protected virtual Canvas CanvasFor(Canvas parent) => parent;

    /// <summary>Starts the layout at the root of a canvas.</summary>
    private protected void LayRoot(Canvas canvas, Vector2 size)
    {
        Bounds = new(0, 0, size.X, size.Y);
        toCanvas = Matrix3x2.Identity;
        Canvas = canvas;
        opening = null;
        reacts = true;
        disabled = false;
        LayBranch(Colour.White);
    }

    /// <summary>The distance from the element to a point of the window, in pixels. 0 if the point is on the element.</summary>
    internal float DistanceTo(Vector2 place)
    {
        var area = OnScreen;
        return Vector2.Distance(place, Vector2.Clamp(place, area.Place, area.Place + area.Size));
    }

    /// <summary>True if a press at this point of the canvas counts for the element.</summary>
    internal bool Contains(Vector2 point)
    {
        if (!Matrix3x2.Invert(toCanvas, out var back))
            return false;
        var area = new Rect(-HitMargin.Left, -HitMargin.Top, Bounds.Width + HitMargin.Size.X, Bounds.Height + HitMargin.Size.Y);
        return (area.Contains(Vector2.Transform(point, back)) || IsWithinLeastTarget(point))
            && (opening == null || opening.Contains(point));
    }

    /// <summary>Small buttons react in a larger area than they cover, so that a finger can hit them.</summary>
    bool IsWithinLeastTarget(Vector2 point)
    {
        if (this is not Button || Canvas is not { IsInWorld: false } canvas)
            return false;
        var place = OnScreen;
        var off = Vector2.Abs(Vector2.Transform(point, canvas.Scaling) - place.Centre);
        var reach = Vector2.Max(place.Size, new(App.Interface.LeastTarget)) / 2;
        return off.X < reach.X && off.Y < reach.Y;
    }
}

/// <summary>The area in which a clipped branch is visible, with round corners. In units of the canvas.</summary>
public sealed class Opening
{
    public Rect Area { get; private set; }
    /// <summary>The whole clipping element, even where an outer one hides part of it. Its corners are round.</summary>
    public Rect Rounded { get; private set; }
    public float Radius { get; private set; }
    public int Version { get; private set; }

    // Each element keeps its Opening and reuses it, so that a window that doesn't change allocates no memory.
    internal static Opening Inside(Opening? outer, Element element)
    {
        var opening = element.ownOpening ??= new();
        var rounded = new Rect(0, 0, element.Bounds.Width, element.Bounds.Height).Transformed(element.ToCanvas);
        var area = outer == null ? rounded : rounded.Common(outer.Area);
        var radius = element.ClipRadius * element.ToCanvas.M11;
        if (opening.Rounded != rounded || opening.Area != area || opening.Radius != radius)
            opening.Version++;
        opening.Rounded = rounded;
        opening.Area = area;
        opening.Radius = radius;
        return opening;
    }

    public bool Contains(Vector2 point) => Area.Contains(point);
}
