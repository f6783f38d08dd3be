using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the player's level and the progress to the next one.</summary>
public sealed class LevelBlock : HudBlock
{
    readonly Label level, experience;
    readonly Glint tip;
    readonly Meter meter;

    public LevelBlock() : base("Level", 190, 70, 46)
    {
        Star = Icon("LevelStar", 0, 0, 62, 65);
        level = Text(0, 16, 62, 36, 33, "#0C2A43", Align.Centre);
        experience = Text(67, 10, 108, 28, 24, "#0C2A43");
        experience.Style = experience.Style with { LeastSize = 14 }; // later levels need thousands of XP
        meter = Add(new Meter(Meter.Filler.Amber)).Put(66, 38, 104, 14);
        tip = meter.Add(new Glint(30));
    }

    /// <summary>Earned stars fly to this picture.</summary>
    public PictureView Star { get; }

    public void Show(int number, int earned, int needed)
    {
        Active = true;
        level.Show($"{number}");
        experience.Show($"{earned}/{needed} XP");
        meter.Share = (float)earned / needed;
    }

    /// <summary>Call this when a star has landed.</summary>
    public void PlayArrivalFeedback()
    {
        Star.Tween("ring", 0.3, t => Star.Zoom = level.Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI));
        tip.Anchor = new(meter.Share, 0.5f, meter.Share, 0.5f);
        tip.Flash(after: 0.1);
    }
}
