using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A drawing of the story, made of layers. The name of each layer says how it moves.</summary>
public sealed class StoryPicture : Element
{
    const float PopTime = 0.35f, PopGap = 0.15f, FirstPop = 0.2f;
    const float DriveTime = 1.2f, RiseTime = 2.5f;
    const float DriftSpeed = 12, DriftReach = 50; // drifting layers turn back after this distance
    const float SpinSpeed = 3;

    [Flags]
    enum Motion { Still = 0, Pop = 1, Drift = 2, Drive = 4, Spin = 8, Sway = 16, Float = 32, Rise = 64, Fall = 128, Twinkle = 256 }

    sealed record Cut(string Name, float[] Place, float[] Part);
    sealed record Moving(PictureView View, Motion Motion, float Phase, float PopsAt);

    public static readonly Vector2 PageSize = new(1280, 720);
    static readonly Vector2 rainfall = new(-64, 200);

    readonly List<Moving> layers = [];
    float time;

    public StoryPicture(string drawing, params StoryWriting[] writings) : base("Picture " + drawing)
    {
        Size = PageSize;
        var assets = Game.App.Assets;
        var popsAt = FirstPop;
        foreach (var cut in JsonSerializer.Deserialize<Cut[]>(assets.Text($"pictures/story/{drawing}.json"))!)
        {
            var motion = Motion.Still;
            foreach (var word in cut.Name.Split('-'))
                motion |= Enum.TryParse<Motion>(word, ignoreCase: true, out var one) ? one : Motion.Still;
            var view = Show(cut, motion, layers.Count * 2.4f);
            // Two copies of the rain take turns, so that it never ends.
            if (motion.HasFlag(Motion.Fall))
                Show(cut, motion, layers[^1].Phase + 0.5f);
            if (motion.HasFlag(Motion.Pop))
                popsAt += PopGap;
            foreach (var writing in writings.Where(writing => writing.Layer == cut.Name))
            {
                var corner = writing.Middle - view.Offset - new Vector2(writing.Width / 2, 30);
                var style = writing.Style.Across == Align.Start ? writing.Style with { Across = StoryPages.LineBegins } : writing.Style;
                view.Add(new Label(writing.Text, style) { Angle = writing.Angle }).Put(corner.X, corner.Y, writing.Width, 60);
            }
        }
        Add(new EachFrame(Move));

        PictureView Show(Cut cut, Motion motion, float phase)
        {
            var view = Add(new PictureView(assets.Picture("story/" + drawing), cut.Name)
            {
                Sizing = Sizing.Stretch,
                Section = new(cut.Part[0], cut.Part[1], cut.Part[2], cut.Part[3]),
                Hinge = new(0.5f, motion.HasFlag(Motion.Sway) ? 0 : motion == Motion.Pop ? 1 : 0.5f),
            }).Put(cut.Place[0], cut.Place[1], cut.Place[2], cut.Place[3]);
            layers.Add(new(view, motion, phase, popsAt));
            return view;
        }
    }

    /// <summary>Which part stays visible if the window can't show the whole drawing: 0 is the top, 1 the bottom.</summary>
    public float Focus { get; init; }

    public static string FileOf(string drawing) => $"pictures/story/{drawing}.png";

    void Move()
    {
        // The drawing doesn't move behind the loading screen. Long frames count as short ones, so that the player sees every entrance.
        if (!StationOpening.PreparingStation)
            time += Math.Min(Clock.Delta, 0.1f);
        foreach (var layer in layers)
            Pose(layer);
    }

    void Pose(Moving layer)
    {
        var (view, motion, phase, popsAt) = layer;
        var (shift, zoom, opacity) = (Vector2.Zero, 1f, 1f);
        if (motion.HasFlag(Motion.Pop))
        {
            var popped = Math.Clamp((time - popsAt) / PopTime, 0, 1);
            (zoom, opacity) = (Geometry.Lerp(0.6f, 1, Ease.BackOut.At(popped)), Math.Min(popped * 4, 1));
        }
        if (motion.HasFlag(Motion.Drift))
            shift.X += DriftReach * MathF.Sin(time * DriftSpeed / DriftReach * (1 + 0.25f * MathF.Sin(phase)));
        if (motion.HasFlag(Motion.Drive))
        {
            shift.X -= (view.Offset.X + view.Width) * (1 - Ease.CubicOut.At(Math.Min(time / DriveTime, 1)));
            shift.Y -= 1.2f * MathF.Abs(MathF.Sin(time * 7));
        }
        if (motion.HasFlag(Motion.Float))
            shift.Y += 6 * MathF.Sin(time * 1.9f + phase);
        if (motion.HasFlag(Motion.Rise))
            shift.Y += 60 * (1 - Ease.CubicOut.At(Math.Min(time / RiseTime, 1)));
        if (motion.HasFlag(Motion.Fall))
        {
            var fallen = (time * 1.6f + phase) % 1;
            (shift, opacity) = (rainfall * (fallen - 0.5f), MathF.Sin(fallen * MathF.PI));
        }
        if (motion.HasFlag(Motion.Twinkle))
        {
            var breath = MathF.Sin(time * 2.6f + phase);
            (zoom, opacity) = (0.9f + 0.18f * breath, 0.8f + 0.2f * breath);
        }
        if (motion.HasFlag(Motion.Spin))
            view.Angle = time * SpinSpeed % 360;
        // The wider a layer, the less it swings: a flag flutters, but its rope is tied at both ends.
        if (motion.HasFlag(Motion.Sway))
            view.Angle = Math.Min(8, 240 / view.Width) * MathF.Sin(time * 2.2f - view.Offset.X / 90);
        view.Position = new(shift, 0);
        view.Zoom = zoom;
        view.Opacity = opacity;
    }
}
