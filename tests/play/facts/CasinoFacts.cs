using Tollaven.Engine;

namespace Tollaven.Play;

sealed class CasinoFacts : IFacts
{
    public Fact[] All =>
    [
        new("scene", _ => CasinoSceneTravel.Whereabouts),
        new("guests", _ => Guests.Count(guest => guest.phase != CasinoCrowd.Phase.Away)),
        new("seated", _ => Guests.Count(guest => guest.view is { IsLive: true, IsSeated: true })),
        new("owner_says", _ => The.Invitation.View.Dialogue.ChatId is not "" and var line ? line : "nothing"),
        new("owner_hint", _ => The.Invitation.View.Hint),
        new("owner_distance", _ => The.Invitation.Host is { } host
            ? MathF.Round(Geometry.FlatDistance(host.Node.WorldPosition, The.Player.Feet), 1) : -1),
        new("invitation_badge", _ => The.Invitation.View.ShowsBadge),
        new("welcome_spins", _ => CasinoWelcomeSpins.CompletedSpins),
    ];

    static IEnumerable<CasinoCrowd.Visitor> Guests => Place.Current?.Get<CasinoCrowd>()?.Visitors ?? [];
}
