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
        Assert.False(camera.IsBlending); // there is no earlier view to blend from
        camera.BlendSeconds = 1;
        var register = Look(new(10, 0, 0), 90, priority: 5);
        Assert.Equal(0, camera.Place.X, 3);
        app.Step(0.5);
        Assert.True(camera.IsBlending);
        Assert.Equal(5, camera.Place.X, 3);
        Assert.Equal(45, camera.Turn.Yaw(), 3);

        // If the view is switched off halfway, the camera goes back from where it is.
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
    public void RayThroughAPointOnTheScreenHitsThatPointInTheWorld(float yaw, float pitch)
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
        (float Yaw, float Pitch)[] sides = [(0, 0), (90, 0), (180, 0), (270, 0), (0, 90), (0, -90)];
        foreach (var (yaw, pitch) in sides)
        {
            builder.Place = Matrix4x4.CreateFromQuaternion(Geometry.Turn(yaw, pitch)) * Matrix4x4.CreateScale(box.Size / 2)
                * Matrix4x4.CreateTranslation(box.Centre);
            builder.Face(new(-1, 1, -1), new(1, 1, -1), new(1, -1, -1), new(-1, -1, -1));
        }
        return scene.Add(new Node("Block")).Add(new MeshView(builder.Build(), material));
    }

    [Theory]
    [InlineData("#1E73E8", "#1E73E8FF")]
    [InlineData("#05FAF080", "#05FAF080")]
    public void ColourIsPrintedAsItIsWritten(string written, string printed) => Assert.Equal(printed, ((Colour)written).ToString());

    void OpenWindow()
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
    }

    int TrianglesDrawn()
    {
        app.Step(0.1);
        return app.Renderer!.Report.Triangles;
    }

    [Fact]
    public void ThingsKeepTheirShapeWhileThePlayerLooksAround()
    {
        OpenWindow();
        var ball = Ball();
        app.Look.Quality = Quality.Low with { Error = 0.2f, Triangles = 1000 };
        var eye = Look(default, 180).Node;
        for (var i = 0; i < 60; i++)
        {
            var place = i == 0 ? new Vector3(0, 0, -30) : new(i % 10 * 3 - 15, 0, 30 + i / 10 * 3);
            scene.Add(new Node("Ball") { Position = place }).Add(new MeshView(ball, Material.Solid));
        }
        var alone = TrianglesDrawn();

        eye.Rotation = Geometry.Turn(0);
        Assert.True(TrianglesDrawn() < 59 * alone, "with many balls in view, each has fewer triangles");
        eye.Rotation = Geometry.Turn(180);
        Assert.True(TrianglesDrawn() < alone, "turning around doesn't change that");

        for (var i = 0; i < 3; i++)
        {
            eye.Position += new Vector3(13, 0, 0);
            TrianglesDrawn();
        }
        eye.Position = default;
        Assert.Equal(alone, TrianglesDrawn());
    }

    static Mesh Ball()
    {
        const int Rings = 24;
        var builder = new MeshBuilder("Ball");
        for (var i = 0; i < Rings * Rings; i++)
        {
            var (up, level) = MathF.SinCos((i / Rings / (Rings - 1f) - 0.5f) * MathF.PI);
            var (x, z) = MathF.SinCos(i % Rings * MathF.Tau / Rings);
            var way = new Vector3(x * level, up, z * level);
            builder.Point(way, way);
        }
        for (var i = 0; i < Rings * (Rings - 1); i++)
        {
            var next = i / Rings * Rings + (i + 1) % Rings;
            builder.Triangle(i, i + Rings, next);
            builder.Triangle(next, i + Rings, next + Rings);
        }
        var mesh = builder.Build();
        return new(mesh.Name, mesh.Points, mesh.Normals, mesh.Colours, mesh.Indices, mesh.Parts) { IsLasting = true };
    }

    [Theory]
    [InlineData(2, 35, 5, true)]    // a shelf, seen from the forecourt
    [InlineData(2, 80, 5, false)]
    [InlineData(0.2, 15, 5, true)]  // a bottle on it
    [InlineData(0.2, 35, 5, false)]
    [InlineData(0.2, 35, 90, true)] // from inside a hall, everything is seen
    public void SmallThingsInAShopAreNotDrawnFromAfar(float size, float distance, float roomSize, bool isSeen)
    {
        OpenWindow();
        Look(default, 0);
        scene.Add(new Node("Shop") { Position = new(0, 0, distance) }).Add(new Room(Box.Around(default, new(roomSize)), new()));
        Block(Box.Around(new(0, 0, distance), new(size / 2)), "#808080", Material.Solid);
        Assert.Equal(isSeen, TrianglesDrawn() >= 12); // the sky has some, too
    }

    [Fact]
    public void TheLightInARoomStaysInsideAHouseOfBoards()
    {
        OpenWindow();
        Look(default, 0);
        var house = new MeshBuilder("House");
        foreach (var z in (float[])[5, 11])
        {
            for (var y = -2f; y < 2; y += 0.5f)
                house.Face(new(-3, y + 0.5f, z), new(3, y + 0.5f, z), new(3, y, z), new(-3, y, z));
        }
        scene.Add(new Node("House")).Add(new MeshView(house.Build(), Material.Solid));
        var before = Middle();
        var red = new RoomLight { Below = "#FF0000", Above = "#FF0000" };
        scene.Add(new Node("Room")).Add(new Room(new(new(-2.9f, -1.9f, 5.3f), new(2.9f, 1.9f, 10.9f)), red));
        Assert.Equal(before, Middle());
    }

    /// <summary>The colour in the middle of the picture.</summary>
    Vector3 Middle()
    {
        app.Step(0.1);
        var picture = app.Picture();
        var at = (picture.Height / 2 * picture.Width + picture.Width / 2) * 4;
        return new(picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LampsDoNotShineIntoARoomWhoseFloorReachesOutside(bool isIndoors)
    {
        OpenWindow();
        app.Look.Sky = Sky.Night;
        Look(new(0, 1, 0), 0, 90);
        var floor = new MeshBuilder("Floor") { Colour = "#404040" };
        floor.Face(new(-4, 0, 4), new(4, 0, 4), new(4, 0, -4), new(-4, 0, -4));
        scene.Add(new Node("Floor")).Add(new MeshView(floor.Build(), Material.Solid));
        if (isIndoors)
            scene.Add(new Node("Room")).Add(new Room(Box.Around(default, new(5)), new()));
        var before = Middle();
        scene.Add(new Node("Lamp") { Position = new(4, 1, 4) }).Add(new Lamp());
        Assert.Equal(isIndoors, before == Middle());
    }

    [Fact]
    public void PictureHasTheColoursOfTheLight()
    {
        OpenWindow();
        var sky = Sky.Day with { Fog = 0, Glow = 1, SunHeight = 45, SunHeading = 270 };
        app.Look.Sky = sky;
        Look(new(0, 5, 0), 0, pitch: 90); // straight down, with north at the top
        Block(new(new(-50, -1, -50), new(50, 0, 50)), "#808080", Material.Solid);
        Block(new(new(-2, 0, 1), new(-1, 0.1f, 2)), "#E23F3B", Material.Glow);
        // The sun is in the west, so this wall's shadow falls to the east.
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
