using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The plug of a charger. While it is in a car, light pulses run along its cable and the port glows.</summary>
public sealed class EvChargePlug(Node plug, Node cableOrigin) : Nozzle(plug, cableOrigin, 0.06f, new(Cable.Name), "#FF8A1F")
{
    const float Slope = 38, chargeFlow = 0.9f;

    public static readonly Surface Cable = new("Charging cable", """
        float pulse = amount * smoothstep(0.55, 1.0, sin((uv.x * 5.0 - time.x * 2.0 * amount) * 6.2832));
        albedo *= 1.0 - pulse;
        glow = vec3(0.3, 1.3, 0.7) * pulse;
        """);

    static readonly Vector3 way = new(MathF.Cos(Slope * Geometry.Degrees), -MathF.Sin(Slope * Geometry.Degrees), 0);

    Node portGlow = null!;

    protected override (Vector3 Tip, Vector3 Way, float Slope, float Inside) Spout => (way * 0.32f, way, Slope, 0.06f);
    public override string PutBackFirst => HandsAreFull;
    protected override string TooFar => "Too far from the charger.";
    protected override bool MakesWay => true;
    public override string ActionSprite => "EvPlug";
    public override bool AnswersTaps => true;

    protected override void Created()
    {
        Node.Part("Tail").Rotation = Geometry.Turn(0, 0, -Slope - 30); // the cable leaves the grip backwards
        portGlow = Node.Part("Glow");
    }

    /// <summary>Puts the plug into the car, which begins to charge. Does nothing unless the car is waiting for a plug.</summary>
    public void PlugInto(EvChargingCar visit)
    {
        if (visit.phase != EvChargingCar.Phase.Waiting)
            return;
        visit.PluggedIn(byPlayer: IsCarried);
        PlugInto(visit.Port.Socket);
    }

    protected override void Update()
    {
        base.Update();
        portGlow.Active = IsPluggedIn;
        hose.Get<MeshView>()!.Amount = IsPluggedIn ? chargeFlow : 0;
    }
}
