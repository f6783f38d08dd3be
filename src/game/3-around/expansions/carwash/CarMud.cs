using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws a second skin over a car. It shows the mud and a film of foam on it, and finally a gleam that runs along the clean paint.
/// </summary>
public sealed class CarMud(CarWashCar visit, CarFoam foam) : Component
{
    const int Long = CarWashLook.MapLength, High = CarWashLook.MapHeight, Wide = CarWashLook.MapWidth;
    const double GleamTime = 1.3;

    /// <summary>
    /// The space around the car as a grid of cells. The picture shows its slices one below the other. Red is foam, green is clean.
    /// </summary>
    readonly Picture map = new(Long, High * Wide, new byte[Long * High * Wide * 4]);
    readonly List<MeshView> skins = [];

    protected override void Created()
    {
        var hull = visit.Hull;
        foreach (var part in Node.InChildren<MeshView>().Where(part => !part.Node.IsPartOf(visit.Car.customer)))
            part.Materials = [.. part.Materials.Select(material => material == Material.Paint ? CarWashLook.Polish : material)];
        var wheels = Node.Children.Where(CarHull.IsWheel).ToList();
        Dictionary<string, float> numbers = new()
        {
            ["seed"] = App.Random("spray").Between(0, 9),
            ["front"] = wheels.Max(wheel => wheel.Position.Z),
            ["rear"] = wheels.Min(wheel => wheel.Position.Z),
        };
        Cover(Node, hull.Skin, numbers);
        foreach (var wheel in wheels)
            Cover(wheel, hull.WheelSkin, new(numbers) { ["hubX"] = wheel.Position.X, ["hubZ"] = wheel.Position.Z });
    }

    void Cover(Node part, Mesh skin, Dictionary<string, float> numbers) => skins.Add(part.Add(new Node("Car wash mud"))
        .Add(new MeshView(skin, CarWashLook.Mud with { Picture = map, Numbers = numbers }) { CastsShadow = false }));

    protected override void LateUpdate()
    {
        if (foam.IsChanging)
            Paint();
        if (visit.stage == CarWashCar.Stage.Clean)
            Gleam();
    }

    void Paint()
    {
        Span<(byte, byte)> dabs = stackalloc (byte, byte)[visit.Hull.Dabs.Count];
        for (var dab = 0; dab < dabs.Length; dab++)
        {
            var (white, clean) = foam.At(dab);
            dabs[dab] = ((byte)(white * 255), (byte)(clean * 255));
        }
        for (var cell = 0; cell < visit.Hull.NearestDabs.Length; cell++)
            (map.Pixels[cell * 4], map.Pixels[cell * 4 + 1]) = dabs[visit.Hull.NearestDabs[cell]];
        map.Changed();
    }

    void Gleam()
    {
        On = false;
        var body = skins[0];
        skins.ForEach(skin => skin.Visible = skin == body);
        body.Materials = [CarWashLook.Gleam];
        body.Node.Tween("gleam", GleamTime, t => body.Amount = t).Ease(Ease.SineInOut).Then(body.Node.Destroy);
    }
}
