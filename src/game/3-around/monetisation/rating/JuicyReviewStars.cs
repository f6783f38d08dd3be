using Tollaven.Engine;

namespace Tollaven;

/// <summary>Animates the stars when their window opens: they pop up one after the other and tilt to alternating sides.</summary>
public sealed class JuicyReviewStars(Element[] stars) : Component
{
    const float FirstZoom = 0.1f, Delay = 0.07f, Tilt = 8;

    protected override void Enabled()
    {
        foreach (var (i, star) in stars.Index())
        {
            var tilt = i % 2 == 0 ? Tilt : -Tilt;
            (star.Zoom, star.Rotation) = (FirstZoom, Geometry.Turn(0));
            star.Tween("pop", 0.3, t => star.Zoom = Geometry.Lerp(FirstZoom, 1, t)).Ease(Ease.BackOut).Wait(0.08 + Delay * i);
            star.Tween("nod", 0.15, t => star.Rotation = Geometry.Turn(0, 0, tilt * t)).Repeat(2, backAndForth: true).Wait(0.1 + Delay * i);
        }
    }
}
