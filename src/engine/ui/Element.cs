using System.Numerics;

namespace Tollaven.Engine;

/// <summary>What a pointer meets on an element.</summary>
public enum Hit : byte
{
    /// <summary>Nothing; what lies inside may still catch it.</summary>
    Through,
    /// <summary>Stops here, whatever lies behind.</summary>
    Shield,
    /// <summary>Listens to what nobody else wanted, the world included.</summary>
    Zone,
    /// <summary>Nothing, and the same for the whole branch.</summary>
    BranchThrough,
}

/// <summary>
/// A rectangle in a window, with other elements inside. Without a size it fills its parent; with one it sits at the top left,
/// unless it is anchored. Position, Rotation and Scale move only its picture: they are for motion and leave the layout alone.
/// </summary>
public class Element(string name = "") : Node(name)
{
    Anchor? anchor;

    /// <summary>The side or point of the parent it holds on to.</summary>
    public Anchor Anchor
    {
        get => anchor ?? new(0, 0, Size.X == 0 ? 1 : 0, Size.Y == 0 ? 1 : 0);
        set => anchor = value;
    }

    /// <summary>The point of its own that sits on the anchor, 0 to 1; by itself the matching one.</summary>
    public Vector2? Pivot { get; set; }
    /// <summary>From the anchor to the pivot: right, down.</summary>
    public Vector2 Offset { get; set; }
    /// <summary>Added to what the anchor spans. Where both are nothing, it is as large as what it shows.</summary>
    public Vector2 Size { get; set; }
    /// <summary>Kept free around it.</summary>
    public Edges Margin { get; set; }
    /// <summary>The point it turns and grows around, 0 to 1.</summary>
    public Vector2 Hinge { get; set; } = new(0.5f);

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>In a stack: the share of the free room it takes.</summary>
    public float Grow { get; set; }
    /// <summary>A stack passes over it.</summary>
    public bool Floats { get; set; }

    /// <summary>How opaque the whole branch is.</summary>
    public float Opacity { get; set; } = 1;
    /// <summary>Multiplied into the colours of the whole branch.</summary>
    public Colour Tint { get; set; } = Colour.White;
    /// <summary>Nothing in this branch reacts, but it still shields what lies behind.</summary>
    public bool Disabled { get; set; }
    public Hit Hit { get; set; }
    /// <summary>How far a pointer may miss it. Between two neighbours the nearer one gets it.</summary>
    public Edges HitMargin { get; set; }
    /// <summary>Cuts off what stands out over its edge.</summary>
    public bool Clips { get; set; }
    /// <summary>The radius of the corners that it is cut with.</summary>
    public float ClipRadius { get; set; }

    /// <summary>The texts of the whole branch are shown as they are written, in every language.</summary>
    public bool Verbatim { get; init; }
    public bool IsVerbatim => Verbatim || Parent is Element { IsVerbatim: true };

    /// <summary>Where parts go that are added to it: new Column { Gap = 8, Content = { title, row } }.</summary>
    public virtual Element Content => this;

    // what the layout found

    /// <summary>Where it lies in its parent, before it is moved or turned.</summary>
    public Rect Bounds { get; private set; }
    /// <summary>From its own measure (0, 0 is its top left) to its canvas.</summary>
    public ref readonly Matrix3x2 ToCanvas => ref toCanvas;
    Matrix3x2 toCanvas = Matrix3x2.Identity;
    public Canvas? Canvas { get; private set; }

    internal Colour shownTint;
    internal Opening? opening, ownOpening;
    internal bool shown, reacts, disabled;

    /// <summary>Where it is in the window, in pixels.</summary>
    public Rect OnScreen
    {
        get
        {
            var place = new Rect(0, 0, Bounds.Width, Bounds.Height).Moved(toCanvas);
            return Canvas is { IsInWorld: true } sign ? sign.Seen(place) : place.Moved(Canvas?.Scaling ?? Matrix3x2.Identity);
        }
    }

    public Vector2 FromWindow(Vector2 point) =>
        Matrix3x2.Invert(toCanvas * (Canvas?.Scaling ?? Matrix3x2.Identity), out var back) ? Vector2.Transform(point, back) : default;

    /// <summary>Puts its middle on a place of the window, wherever its parent is: for marks over things in the world.</summary>
    public void PutAt(Vector2 window)
    {
        (Anchor, Pivot) = (Anchor.TopLeft, new(0.5f));
        Offset = ((Element)Parent!).FromWindow(window);
    }

    /// <summary>Shown to the player: awake, and neither it nor a parent is faded out.</summary>
    public bool IsVisible => IsActive && shown;

    /// <summary>Its scale, the same across and down.</summary>
    public float Zoom
    {
        get => Scale.X;
        set => Scale = new(value, value, 1);
    }

    /// <summary>Degrees, clockwise.</summary>
    public float Angle
    {
        get => 2 * MathF.Atan2(Rotation.Z, Rotation.W) / Geometry.Degrees;
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * Geometry.Degrees);
    }

    /// <summary>As large as what it shows, when it may be so wide.</summary>
    public virtual Vector2 Fit(float width) => default;

    /// <summary>What it wants in a stack: its size, or else as large as what it shows.</summary>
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

    /// <summary>Where it lies in a parent of this size.</summary>
    Rect PlaceIn(Vector2 parent)
    {
        var anchor = Anchor;
        var from = new Vector2(anchor.FromX, anchor.FromY) * parent + new Vector2(Margin.Left, Margin.Top);
        var to = new Vector2(anchor.ToX, anchor.ToY) * parent - new Vector2(Margin.Right, Margin.Bottom);
        var (wide, high) = (anchor.FromX != anchor.ToX, anchor.FromY != anchor.ToY);
        // On a point there is nothing to span; a margin only pushes away from the side it holds on to.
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

    /// <summary>Gives the elements inside their places, in the order they are drawn.</summary>
    void Arrange()
    {
        Plan();
        var children = Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is Element { Active: true } child)
                child.Lay(Place(child));
        }
    }

    /// <summary>Called before the elements inside get their places.</summary>
    private protected virtual void Plan() { }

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
        Canvas = HomeOf(parent.Canvas!);
        opening = parent.opening;
        (reacts, disabled) = (parent.reacts, parent.disabled);
        Meet(parent.shownTint);
    }

    private protected void Meet(Colour tint)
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

    /// <summary>The canvas it is drawn on.</summary>
    private protected virtual Canvas HomeOf(Canvas parent) => parent;

    /// <summary>The root of a canvas begins the layout here.</summary>
    private protected void LayRoot(Canvas canvas, Vector2 size)
    {
        Bounds = new(0, 0, size.X, size.Y);
        toCanvas = Matrix3x2.Identity;
        Canvas = canvas;
        opening = null;
        reacts = true;
        disabled = false;
        Meet(Colour.White);
    }

    /// <summary>How far this place of the window is from its edge, in pixels; 0 on it.</summary>
    internal float MissedBy(Vector2 place)
    {
        var area = OnScreen;
        return Vector2.Distance(place, Vector2.Clamp(place, area.Place, area.Place + area.Size));
    }

    /// <summary>This point of the canvas lies on it.</summary>
    internal bool Holds(Vector2 point)
    {
        if (!Matrix3x2.Invert(toCanvas, out var back))
            return false;
        var area = new Rect(-HitMargin.Left, -HitMargin.Top, Bounds.Width + HitMargin.Size.X, Bounds.Height + HitMargin.Size.Y);
        return (area.Holds(Vector2.Transform(point, back)) || IsWithinLeastTarget(point)) && (opening == null || opening.Holds(point));
    }

    /// <summary>However small a button is drawn, a finger can hit it.</summary>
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

/// <summary>A window through which a branch is seen, with round corners; in the canvas's measure.</summary>
public sealed class Opening
{
    public Rect Area { get; private set; }
    public Rect Rounded { get; private set; }
    public float Radius { get; private set; }
    public int Version { get; private set; }

    // Kept with the element, so that a steady window creates no garbage.
    internal static Opening Inside(Opening? outer, Element element)
    {
        var opening = element.ownOpening ??= new();
        var rounded = new Rect(0, 0, element.Bounds.Width, element.Bounds.Height).Moved(element.ToCanvas);
        var area = outer == null ? rounded : rounded.Common(outer.Area);
        var radius = element.ClipRadius * element.ToCanvas.M11;
        if (opening.Rounded != rounded || opening.Area != area || opening.Radius != radius)
            opening.Version++;
        opening.Rounded = rounded;
        opening.Area = area;
        opening.Radius = radius;
        return opening;
    }

    public bool Holds(Vector2 point) => Area.Holds(point);
}
