using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds what cars and the tanker have in common, such as a driver, lights and turning wheels.</summary>
static class Vehicle
{
    public static Node Make(string model, string driver)
    {
        var node = Game.App.Assets.Model(model).Make();
        var solid = node.Part("Solid");
        (solid.Layer, solid.Tag) = (Layers.Car, "Car");
        solid.Add(new BoxCollider(Vector3.One));
        var follower = node.Add(new PathFollower(solid.Scale.Z, solid.Scale.X));
        node.Add(new CarFront(follower));
        node.Add(new WheelSpinner(follower));
        node.Add(new CarBody(follower, node.Part("Shadow")));
        CarLights.Install(node, follower);
        node.Add(new DriverSeat(node, driver));
        return node;
    }
}
