/*
 * Defines shared finishes as stacks of coats over a corner radius. Each stack begins with the same
 * haze and a tighter shadow, followed by a rim and an inset face. The pills and small buttons get
 * theirs from Glossy, which adds a strip of gloss; the others list their coats directly.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The surfaces of the HUD. They are lighter and finer than those of windows, because the world is right behind them.</summary>
static class HudSurfaces
{
    /// <summary>
    /// Must stay above the finishes: static fields are initialised in textual order, and each
    /// finish reads this one.
    /// </summary>
    static readonly Coat Haze = new(0, "#06243A38") { Down = 5, Softness = 8 };

    public static readonly Finish
        PalePill = Glossy(24, "#FFFFFC", "#B5C4CA", "#F4F4EF", "#D9E1E4", "#FFFFFFCC"),
        NavyButton = Glossy(13, "#9BCBDC", "#174253", "#22566D", "#10354E", "#FFFFFF3D"),
        TimePill = Glossy(6, "#9BCBDC", "#174253", "#22566D", "#10354E", "#FFFFFF3D"),
        GreenButton = Glossy(11, "#7BD579", "#1D692B", "#2CAB34", "#137025", "#FFFFFF3D"),
        CreamLauncher = new(19, Haze, new(0, "#56391F59") { Down = 3 },
            new(0, "#FFFDF4", "#C58D49"), new(1.5f, "#FFF7E7", "#F2D6B1"), new(3, "#FFF7E7", "#F6E3C7")),
        HarbourLauncher = new(19, Haze, new(0, "#0B314061") { Down = 3 },
            new(0, "#E9FBFF", "#1B7F99"), new(1.5f, "#6FD0E4", "#0F6F88"), new(3, "#4CBAD2", "#14819D")),
        VipLauncher = new(19, Haze, new(0, "#2C1A0561") { Down = 3 },
            new(0, "#FFF4C4", "#B8740F"), new(1.5f, "#FFD968", "#E29A1D"), new(4, "#1F96AB", "#07465C")),
        TaskPill = new(31, Haze, new(0, "#6645224D") { Down = 3 },
            new(0, "#FFF9E9", "#D5A363"), new(1.6f, "#FFF6E7", "#EFD4AD"), new(3, "#FFF6E7", "#F4DEBD"));

    /// <summary>
    /// The gloss keeps clear of the rounded corners: a radius of 24 insets its sides by 6, a radius
    /// of 6 by 1.5.
    /// </summary>
    static Finish Glossy(float radius, Colour rim, Colour rimFoot, Colour face, Colour foot, Colour gloss) => new(radius, Haze,
        new(0, "#092A3959") { Down = 3 }, new(0, rim, rimFoot), new(1.5f, face, foot),
        new(5.5f, gloss, gloss.Fade(0)) { Sides = new(radius / 4, 0), MostHeight = 1.2f, Radius = 0.6f });
}
