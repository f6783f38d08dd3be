using System.Numerics;

namespace Tollaven;

/// <summary>
/// Turns the player's view to a new crate a second time if the crate has tumbled away since the first, unless the player has done something
/// else in between.
/// </summary>
sealed class CrateFocus
{
    const double LeastWait = 2, MostWait = 6; // seconds
    const float Moved = 0.5f; // metres

    FurnitureBox? focusBox;
    Vector3 focusBoxFrom;
    double? focusBoxSince;
    long lastFrame;
    bool focusBoxDone;

    /// <summary>Call this in every frame while the pointer leads to the crate.</summary>
    public void Watch(FurnitureBox box)
    {
        var (now, place) = (Game.App.Real.Now, box.Node.WorldPosition);
        if (box != focusBox)
        {
            focusBox = box;
            focusBoxSince = null;
            focusBoxDone = false;
        }
        focusBoxDone |= focusBoxSince != null && Game.App.Frame > lastFrame + 1;
        lastFrame = Game.App.Frame;
        if (focusBoxSince == null && The.Guidance.HasFocused(box.Node))
            (focusBoxSince, focusBoxFrom) = (now, place);
        if (focusBoxDone || focusBoxSince is not { } since || now < since + (box.IsResting ? LeastWait : MostWait))
            return;
        focusBoxDone = true;
        if (Vector3.Distance(place, focusBoxFrom) >= Moved)
            The.Guidance.ResetWorldFocus();
    }
}
