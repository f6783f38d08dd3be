using Tollaven.Engine;

namespace Tollaven;

/// <summary>The brake lights and, after dark, the headlights' beam on the road. They are off while the car is parked at its stop.</summary>
public sealed class CarLights(PathFollower follower, MeshView tailLights, Node beam) : Component
{
    const float BrakingThreshold = 0.4f; // m/s²; slowing down by less than this doesn't count as braking

    static readonly Material[] shining = [Material.Glow], dull = [Material.Solid];

    static readonly Surface light = new("Headlight beam", """
        float ahead = 1.0 - uv.y, aside = abs(uv.x * 2.0 - 1.0) / (0.4 + 0.6 * ahead);
        opacity = 0.6 * (1.0 - smoothstep(0.25, 1.0, aside)) * smoothstep(0.0, 0.15, ahead) * uv.y * uv.y * smoothstep(0.25, 0.7, night);
        albedo = vec3(0.0);
        glow = vec3(1.0, 0.86, 0.55);
        """, EveningLights.Night)
    { SeeThrough = true };

    static readonly Material lit = new(light.Name) { Order = -1 }; // drawn before glass, which may be in front of it
    static readonly Mesh fan = Fan();

    float pace;

    public static void Install(Node vehicle, PathFollower follower)
    {
        Game.App.Look.Add(light);
        // The beam is a child of the shadow, because the shadow stays level when the body tilts.
        var beam = vehicle.Part("Shadow").Add(new Node("Beam") { Position = new(0, 0.03f, follower.Length / 2), Active = false });
        beam.Add(new MeshView(fan, lit) { CastsShadow = false });
        vehicle.Add(new CarLights(follower, vehicle.Part("Brake lights").Get<MeshView>()!, beam));
    }

    static Mesh Fan()
    {
        const float Far = 9, Aside = 3;
        var pane = new MeshBuilder("Beam");
        pane.Face(new(-Aside, 0, Far), new(Aside, 0, Far), new(Aside, 0, 0), new(-Aside, 0, 0));
        return pane.Build();
    }

    protected override void LateUpdate()
    {
        if (Clock.Delta <= 0)
            return;
        var brakes = (pace - follower.Pace) / Clock.Delta > BrakingThreshold || follower.Pace == 0;
        pace = follower.Pace;
        beam.Active = follower.IsDriving && App.Look.Sky.Lamps > 0;
        tailLights.Materials = follower.IsDriving && brakes || beam.Active ? shining : dull;
    }
}
