using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything that is different for the player while they are in the casino.</summary>
static class CasinoStay
{
    const float casinoPlayerScale = 0.729f; // the town is larger than life, but the casino is not
    const float SalonLens = 44;

    /// <summary>Applies the changes. When the returned hold ends, everything is as it was before.</summary>
    public static Hold Begin(Place casino)
    {
        var (player, view, music) = (The.Player.player, The.Player.playerCamera.Get<View>()!, The.Station.musicComponents);
        var (scale, lens) = (player.Scale, view.Angle);
        player.Scale = scale * casinoPlayerScale;
        view.Angle = SalonLens;
        casino.Enter(player);
        music.Visit(Sounds.casinoMusic);
        // These parts are hidden by their tint, because other code switches them on and off and fades them.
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
