using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class LookTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tollaven").FullName;
    App app;
    Scene scene;

    public LookTests() => scene = Open(app = App.WithoutWindow(folder));

    static Scene Open(App app)
    {
        var scene = app.World.Add(new Scene("Test"));
        scene.Open();
        return scene;
    }

    public void Dispose()
    {
        app.Dispose();
        Assert.Empty(app.Log.Errors);
        Directory.Delete(folder, recursive: true);
    }

    View Look(Vector3 from, float yaw, float pitch = 0, int priority = 0)
    {
        var eye = scene.Add(new Node("Eye") { Position = from, Rotation = Geometry.Turn(yaw, pitch) });
        return eye.Add(new View { Priority = priority });
    }

    [Fact]
    public void CameraGoesToTheMostImportantViewAndBack()
    {
        var camera = app.Look.Camera;
        Assert.False(camera.Sees(Box.Around(default, new(1000))));
        var player = Look(default, 0);
        Assert.False(camera.IsBlending); // there is nowhere to come from
        camera.BlendSeconds = 1;
        var register = Look(new(10, 0, 0), 90, priority: 5);
        Assert.Equal(0, camera.Place.X, 3);
        app.Step(0.5);
        Assert.True(camera.IsBlending);
        Assert.Equal(5, camera.Place.X, 3);
        Assert.Equal(45, camera.Turn.Yaw(), 3);

        // Broken off halfway, it turns round where it is.
        register.On = false;
        Assert.Equal(5, camera.Place.X, 3);
        player.Node.Position = new(0, 0, 4);
        app.Step(1);
        Assert.False(camera.IsBlending);
        Assert.Equal(new Vector3(0, 0, 4), camera.Place);

        register.On = true;
        camera.Cut();
        Assert.Equal(10, camera.Place.X, 3);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(130, -20)]
    [InlineData(-75, 60)]
    public void PointOnTheScreenLeadsBackToThePointInTheWorld(float yaw, float pitch)
    {
        var view = Look(new(3, 2, -7), yaw, pitch);
        var camera = app.Look.Camera;
        var point = view.Node.ToWorld(new(2, 1, 10));
        var seen = camera.ToScreen(point);
        Assert.True(seen.X > 640 && seen.Y < 360, "right and above the middle");
        Assert.Equal(10, seen.Z, 3);
        var ray = camera.RayAt(new(seen.X, seen.Y));
        Assert.Equal(0, Vector3.Distance(point, ray.At(Vector3.Distance(point, ray.From))), 3);
        Assert.True(camera.Sees(Box.Around(point, new(0.1f))));

        var behind = view.Node.ToWorld(new(2, 1, -10));
        Assert.True(camera.ToScreen(behind).Z < 0);
        Assert.False(camera.Sees(Box.Around(behind, new(0.1f))));
        Assert.True(camera.Sees(Box.Around(behind, new(50)))); // large enough to reach into the picture
    }

    MeshView Block(Box box, Colour colour, Material material)
    {
        var builder = new MeshBuilder("Block") { Colour = colour };
        builder.Box(box);
        return scene.Add(new Node("Block")).Add(new MeshView(builder.Build(), material));
    }

    [Theory]
    [InlineData("#1E73E8", "#1E73E8FF")]
    [InlineData("#05FAF080", "#05FAF080")]
    public void AColourIsToldAsItIsWritten(string written, string told) => Assert.Equal(told, ((Colour)written).ToString());

    [Fact]
    public void PictureHasTheColoursOfTheLight()
    {
        app.Dispose();
        try
        {
            app = App.WithWindow(new("Test") { Width = 320, Height = 180, Hidden = true }, folder, 1);
        }
        catch (InvalidOperationException problem)
        {
            Assert.Skip(problem.Message);
        }
        scene = Open(app);
        var sky = Sky.Day with { Fog = 0, Glow = 1, SunHeight = 45, SunHeading = 270 };
        app.Look.Sky = sky;
        Look(new(0, 5, 0), 0, pitch: 90); // straight down, north above
        Block(new(new(-50, -1, -50), new(50, 0, 50)), "#808080", Material.Solid);
        Block(new(new(-2, 0, 1), new(-1, 0.1f, 2)), "#E23F3B", Material.Glow);
        // The sun stands in the west, so this wall's shadow falls to the east.
        Block(new(new(0, 0, -2), new(0.1f, 1.5f, 0)), "#FFFFFF", Material.Solid);
        app.Step(0.1);
        var picture = app.Picture();

        Vector3 At(float x, float z)
        {
            var place = app.Look.Camera.ToScreen(new(x, 0, z));
            var at = ((int)place.Y * picture.Width + (int)place.X) * 4;
            return new Vector3(picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2]) / 255;
        }
        static void Same(Vector3 expected, Vector3 seen) =>
            Assert.True(Vector3.Distance(expected, seen) < 0.012f, $"{expected} became {seen}");

        Same(new(0xE2 / 255f, 0x3F / 255f, 0x3B / 255f), At(-1.5f, 1.5f));
        var grey = ((Colour)"#808080").Linear();
        var shade = grey * sky.Above.Linear();
        var sunny = shade + grey * sky.Sun.Linear() * MathF.Sqrt(0.5f);
        Same(Seen(shade), At(0.8f, -1));
        Same(Seen(sunny), At(-0.8f, -1));
        Same(Seen(sunny), At(2.5f, -1));

        static Vector3 Seen(Vector4 light) => new(Bright(light.X), Bright(light.Y), Bright(light.Z));
        static float Bright(float light) => 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
    }
}
