using System.Numerics;

namespace Tollaven;

/// <summary>The view turns to a crate as soon as it arrives. If the crate then tumbles away, it turns once more.</summary>
sealed class CrateFocus
{
    const double LeastWait = 2, MostWait = 6;
    const float Moved = 0.5f;

    FurnitureBox? focusBox;
    Vector3 focusBoxFrom;
    double? focusBoxSince;
    bool focusBoxDone;

    /// <summary>In every frame in which the pointer leads to it.</summary>
    public void Watch(FurnitureBox box)
    {
        var (now, place) = (Game.App.Real.Now, box.Node.WorldPosition);
        if (box != focusBox)
        {
            focusBox = box;
            focusBoxSince = null;
            focusBoxDone = false;
        }
        if (focusBoxSince == null && The.Guidance.HasFocused(box.Node))
            (focusBoxSince, focusBoxFrom) = (now, place);
        if (focusBoxDone || focusBoxSince is not { } since || now < since + (box.IsResting ? LeastWait : MostWait))
            return;
        focusBoxDone = true;
        if (Vector3.Distance(place, focusBoxFrom) >= Moved)
            The.Guidance.ResetWorldFocus();
    }
}
