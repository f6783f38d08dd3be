using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows where to go in a lesson: a sign above the target, or an arrow at the edge of the screen that points to it.</summary>
public sealed class ItemPointer : Element
{
    readonly WorldMark mark = new();
    readonly MarkRoom room = new();
    readonly PictureView image = new() { Sizing = Sizing.Visible };
    Node? target;
    float hideWithin = 4;
    bool allowCasino, question;

    public ItemPointer() : base("Pointer")
    {
        Size = new(84);
        Opacity = 0;
        Hit = Hit.BranchThrough;
        Add(image);
        Add(new EachFrame(Follow));
    }

    /// <summary>The target. Null while the pointer is hidden.</summary>
    public Node? Target => IsShown ? target : null;
    /// <summary>True if the pointer is above its target, false if it is at the edge of the screen.</summary>
    public bool IsOverItsTarget => mark.IsInSight;

    /// <param name="hideDistance">Metres. Closer than this, the player needs no help.</param>
    /// <param name="showQuestion">True for a suggestion. It is shown as a pulsing hand instead of an exclamation mark.</param>
    public void SetItemTransformForTutorials(Node? item, float hideDistance = 4, bool showInCasino = false, bool showQuestion = false)
    {
        target = item;
        hideWithin = MathF.Max(hideDistance, 0);
        allowCasino = showInCasino;
        question = showQuestion;
    }

    bool IsShown => !PlayerVisit.IsTravelling && (allowCasino || !PlayerVisit.IsVisiting)
        && !OnboardingModalScope.BlocksTaskHud && target.Alive() is { } thing
        && Vector3.Distance(thing.WorldPosition, The.Player.Feet) >= hideWithin;

    void Follow()
    {
        Opacity = IsShown ? 1 : 0;
        if (Opacity == 0)
            return;
        var pixels = Canvas?.PixelsPerUnit ?? 1;
        room.Clear(pixels);
        var place = mark.PlaceOf(target!.WorldPosition + new Vector3(0, question ? 0.35f : 0, 0), room.Frame);
        if (question && mark.IsInSight)
            place.Y -= Size.Y / 2 * pixels; // the hand points down at a person, and must not cover them
        PutAt(mark.IsInSight ? place : room.TakeOnBorder(place, Size.X * pixels));
        image.Picture = StationUITheme.Icon(mark.IsInSight ? question ? "Hand" : "Exclamation" : "Pointer");
        image.Angle = mark.IsInSight ? question ? 180 : 0 : MathF.Atan2(mark.Way.X, -mark.Way.Y) / Geometry.Degrees;
        Zoom = question ? 1 + 0.06f * MathF.Sin(4 * (float)Game.App.Real.Now) : 1;
    }
}
