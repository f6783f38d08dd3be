using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Plays the murmur of the casino's guests and, now and then, the announcement of a distant win. There is one inside the casino and one at
/// its door, for players who walk past.
/// </summary>
public sealed class CasinoAtmosphere : Component
{
    const float DoorAudibleDistance = 9;

    static readonly (float Distance, float Loudness)[] DoorRolloff = [(0, 1), (1.5f, 1), (4, 0.55f), (6, 0.2f), (8, 0.025f), (9, 0)];

    readonly Chance chance = Game.App.Random("casino sounds");
    readonly Vector3[] chimePlaces;
    readonly Sound[] chimes;
    Speaker roomSource = null!, accentSource = null!;
    double nextChime;
    int lastCue = -1;
    bool wasAudible;

    CasinoAtmosphere(Sound[] chimes, Vector3[] chimePlaces)
    {
        this.chimes = chimes;
        this.chimePlaces = chimePlaces;
    }

    public static CasinoAtmosphere AtDoor() => new(Sounds.casinoFanfares, [Vector3.Zero]) { IsAtDoor = true };
    public static CasinoAtmosphere InRoom(Vector3[] chimePlaces) => new(Sounds.casinoFarFanfares, chimePlaces);

    bool IsAtDoor { get; init; }

    protected override void Created()
    {
        roomSource = Add(Sounds.casinoMurmur.MakeLoop());
        accentSource = Add(new Node("Chime")).Add(new Speaker(Recording.Silence) { Near = chimes[0].Near, Far = chimes[0].Far });
        // The speakers' own volume falls in a straight line, which is too loud for sound through a door. So it stays constant within
        // earshot, and DoorRolloff sets the volume.
        if (IsAtDoor)
        {
            roomSource.Near = DoorAudibleDistance;
            roomSource.Far = 99;
            accentSource.Near = DoorAudibleDistance;
            accentSource.Far = 99;
        }
    }

    protected override void Enabled() => (nextChime, wasAudible) = (App.Real.Now + chance.Between(8, 15), false);

    protected override void Update()
    {
        var (now, distance) = (App.Real.Now, Vector3.Distance(App.Look.Camera.Place, Node.WorldPosition));
        var audible = (IsAtDoor ? distance < DoorAudibleDistance && !PlayerVisit.IsVisiting : PlayerVisit.IsInside)
            && CasinoAudio.SoundEnabled && The.Player.State != SimulationPlayer.States.InSlotMachine;
        if (audible && !wasAudible)
        {
            roomSource.Play();
            if (IsAtDoor)
                nextChime = now + chance.Between(1.5f, 3.5f);
        }
        wasAudible = audible;
        if (!audible)
            roomSource.Stop();
        var mayChime = audible && !CasinoAudio.AnnouncementBusy;
        if (!mayChime)
            accentSource.Stop();
        var loudness = IsAtDoor ? ThroughDoor(distance) : 1;
        (roomSource.Volume, accentSource.Volume) = (Sounds.casinoMurmur.Volume * loudness, chimes[0].Volume * loudness);

        if (now < nextChime)
            return;
        nextChime = now + (IsAtDoor ? chance.Between(22, 36) : chance.Between(12, 22));
        if (!mayChime || accentSource.IsPlaying)
            return;
        lastCue = (lastCue + chance.Whole(1, chimes.Length)) % chimes.Length; // never the same twice in a row
        accentSource.Node.Position = chance.Pick(chimePlaces);
        accentSource.Recording = App.Assets.Recording(chimes[lastCue].Clip);
        accentSource.Play();
    }

    static float ThroughDoor(float distance)
    {
        for (var i = 1; i < DoorRolloff.Length; i++)
        {
            var (near, far) = (DoorRolloff[i - 1], DoorRolloff[i]);
            var share = (distance - near.Distance) / (far.Distance - near.Distance);
            if (share < 1)
                return Geometry.Lerp(near.Loudness, far.Loudness, Geometry.Smooth(share));
        }
        return 0;
    }
}
