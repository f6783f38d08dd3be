using Tollaven.Engine;

namespace Tollaven;

/// <summary>All that is different for the player while he is in the casino.</summary>
static class CasinoStay
{
    const float casinoPlayerScale = 0.729f; // the town is larger than life; the casino is not
    const float SalonLens = 44;

    /// <summary>When the hold ends, everything is as it was.</summary>
    public static Hold Begin(Place casino)
    {
        var (player, view, music) = (The.Player.player, The.Player.playerCamera.Get<View>()!, The.Station.musicComponents);
        var (scale, lens) = (player.Scale, view.Angle);
        player.Scale = scale * casinoPlayerScale;
        view.Angle = SalonLens;
        casino.Enter(player);
        music.Visit(Sounds.casinoMusic);
        // By their tint: whether they are switched on or faded stays their owners' business.
        var hiddenObjects = The.Hud.stationOnly.ConvertAll(part => (Part: part, part.Tint, part.Hit));
        foreach (var part in The.Hud.stationOnly)
            (part.Tint, part.Hit) = (Colour.Clear, Hit.BranchThrough);
        var (level, levelsPlace) = (The.Hud.level, The.Hud.level.Offset);
        level.Offset = levelsPlace with { X = The.Hud.fuel.Offset.X };
        return new(() =>
        {
            level.Offset = levelsPlace;
            foreach (var (part, tint, hit) in hiddenObjects)
                (part.Tint, part.Hit) = (tint, hit);
            player.Scale = scale;
            view.Angle = lens;
            The.Station.place.Enter(player);
            music.Return();
        });
    }
}
