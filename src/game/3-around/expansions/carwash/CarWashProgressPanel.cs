using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The panel above the car in the bay, with a progress bar for foam and one for water.</summary>
public sealed class CarWashProgressPanel(CarWash wash) : Component
{
    const float AboveRoof = 0.42f, Ceiling = 2.85f; // metres; the panel's middle is this far above the roof, but never above the ceiling
    const float IdleAlpha = 0.5f, PopScale = 0.14f, PopSeconds = 0.3f;

    static readonly Finish plate = new(44, new Coat(0, "#FFD464", "#F0A32A"), new Coat(5, "#2C3E66", "#1E2B4A"));

    readonly Canvas canvas = new("Progress") { UnitsPerMetre = 340, Size = new(560, 96), Active = false };
    readonly Meter foamFill = new(Meter.Filler.Amber), rinseFill = new(Meter.Filler.Blue);
    readonly IconView foamDone = new("Check");
    readonly Element rinseStep = new("Rinse");
    CarWashWand? shown;
    float pop;

    protected override void Created()
    {
        canvas.Add(new Panel(plate));
        canvas.Add(new IconView("CarWash").Put(20, 16, 64, 64));
        canvas.Add(foamFill.Put(94, 33, 176, 30));
        canvas.Add(foamDone.Put(154, 20, 56, 56));
        canvas.Add(rinseStep.Put(286, 0, 274, 96));
        rinseStep.Add(new IconView("Drop").Put(0, 20, 56, 56));
        rinseStep.Add(rinseFill.Put(66, 33, 176, 30));
        Node.Add(canvas);
    }

    protected override void Started() => The.Hud.keptClear.Add(canvas);

    protected override void LateUpdate()
    {
        if (shown != wash.GunNeeded)
            (shown, pop) = (wash.GunNeeded, 1);
        canvas.Active = shown != null;
        if (shown == null)
            return;
        var visit = wash.Current!;
        foamFill.ShowAtOnce(visit.foam);
        rinseFill.ShowAtOnce(visit.rinse);
        (foamDone.Active, rinseStep.Opacity) = (!shown.foam, shown.foam ? IdleAlpha : 1);

        pop = MathF.Max(pop - Clock.Delta / PopSeconds, 0);
        var place = wash.CarCenter + Vector3.UnitY * MathF.Min(visit.Hull.Bounds.Most.Y + AboveRoof, Ceiling);
        Node.At(place, (App.Look.Camera.Place - place).Yaw()).Scale = new(1 + PopScale * MathF.Sin(pop * MathF.PI));
    }
}
