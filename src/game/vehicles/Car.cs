using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car with somebody at its wheel.</summary>
public sealed class Car(PathFollower follower, CarFront front) : Component
{
    static readonly string[] looks =
        ["mila", "theo", "rosa", "finn", "aiko", "otto", "lena", "sami", "greta", "bruno", "ines", "jonas", "pearl", "kenji", "ruby", "omar"];

    public PathFollower pathFollower => follower;
    public CarFront carFront => front;
    public string template = "";
    public int paint;
    public int driverIndex;
    public Node customer = null!;

    public bool IsAmbientTraffic { get; init; }
    public bool isLeaving;

    public static Car Make(string template, int driverIndex, bool passing)
    {
        var node = Game.App.Assets.Model($"car_{template}").Make();
        node.Name = template;
        var solid = node.FindDeep("Solid")!;
        solid.Layer = Layers.Car;
        solid.Tag = "Car";
        solid.Add(new BoxCollider(System.Numerics.Vector3.One));

        var follower = node.Add(new PathFollower(solid.Scale.Z, solid.Scale.X));
        var front = node.Add(new CarFront(follower));
        node.Add(new WheelSpinner(follower, [.. node.Children.Where(child => child.Name.StartsWith("Wheel", StringComparison.Ordinal))], 0.41f));
        node.FindDeep("Symbol")!.Active = false;
        var customer = node.FindDeep("Driver")!.Add(Driver.Make(looks[driverIndex % looks.Length]));
        return node.Add(new Car(follower, front) { template = template, driverIndex = driverIndex, customer = customer, IsAmbientTraffic = passing });
    }

    protected override void Enabled() => CarManager.Instance!.Rules.Add(front);
    protected override void Disabled()
    {
        CarManager.Instance?.Rules.Remove(front);
        CarManager.Instance?.Gone(this);
    }

    protected override void Started()
    {
        follower.right = IsAmbientTraffic ? Right.Street : Right.Entering;
        follower.TripEnded += Node.Destroy;
        follower.Arrived += () => After(10, Leave);
    }

    void Leave()
    {
        isLeaving = true;
        follower.right = Right.Leaving;
        follower.isPaused = false;
    }
}
