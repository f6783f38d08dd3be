using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The casino's floor plan. It says where everything is, relative to the casino's root node. The art scripts use the same file.
/// </summary>
public sealed record CasinoPlan(
    CasinoPlan.Origin Root, CasinoPlan.Portal SalonPortal, CasinoPlan.Space[] Rooms, Vector3 GuestEntrance,
    Vector3[] WanderPoints, Vector3[] Chimes, CasinoPlan.Game[] Machines, CasinoPlan.Game[] Tables,
    CasinoPlan.Station[] Stations, CasinoPlan.Resident[] Residents)
{
    public const string File = "casino/room.json";

    public sealed record Origin(Vector3 At, float Yaw);
    public sealed record Portal(Vector3 At, float Width, float Height);
    public sealed record Game(string Id, Vector3 At, float Yaw, string? Theme, string? Name);
    public sealed record Resident(string Id, string Template, Vector3 Anchor, Vector3 LookAt, string? Table);

    public sealed record Space(string Id, float[] X, float[] Z, float Height)
    {
        public Box Box => new(new(X[0], 0, Z[0]), new(X[1], Height, Z[1]));
    }

    /// <summary>A place for one guest, at a machine or table, or to rest. Guests stand if there is no seat.</summary>
    public sealed record Station(
        Vector3 Approach, Vector3? Seat, Vector3 LookAt, string? SlotCamera, string? Roulette, bool NpcOnly, bool Lounge)
    {
        public string Game => SlotCamera ?? Roulette ?? "";
    }

    static readonly JsonSerializerOptions reading = new(JsonSerializerDefaults.Web) { Converters = { new PointReader() } };

    public static CasinoPlan Read(Assets assets) => JsonSerializer.Deserialize<CasinoPlan>(assets.Text(File), reading)!;

    public Game Table(string id) => Tables.First(table => table.Id == id);
    public Box Room(string id) => Rooms.First(room => room.Id == id).Box;

    /// <summary>Reads points. A point with only two numbers is on the floor.</summary>
    sealed class PointReader : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader, options) switch
            {
                [var x, var z] => new(x, 0, z),
                [var x, var y, var z] => new(x, y, z),
                _ => throw new JsonException("A point has two numbers, or three."),
            };

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
