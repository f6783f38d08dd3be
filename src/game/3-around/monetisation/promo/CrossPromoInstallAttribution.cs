namespace Tollaven;

/// <summary>Finds out whether the player came here from another of our games. This is only checked once per installation.</summary>
public static class CrossPromoInstallAttribution
{
    public const string CheckedKey = "QuorvelCrossPromoInstallChecked";
    const long ReferrerLifetimeSeconds = 30 * 24 * 3600;

    public static void CheckOnLaunch(IReferrerService shop)
    {
        if (Game.Store.Get(CheckedKey, 0) == 1)
            return;
        var app = Game.App;
        if (!Services.Try(() => shop.Read(answer => app.Post(() => Resolve(answer))), out var problem))
            Game.Log.Warning($"[CrossPromo] Install referrer unavailable: {problem.Message}"); // the next launch asks again
    }

    /// <summary>Reads which game showed the link, and where. Null if it was none of ours, or if the installation is too long ago.</summary>
    public static (CrossPromo.GameInfo Source, string Placement)? ParseReferrer(string? referrer, long installBegin, long now)
    {
        if (referrer == null || installBegin > 0 && now - installBegin > ReferrerLifetimeSeconds)
            return null;
        Dictionary<string, string> values = [];
        foreach (var piece in referrer.Split('&'))
        {
            if (piece.Split('=', 2) is [var key, var value])
                values[Decode(key)] = Decode(value);
        }
        if (CrossPromo.FindByUtmSource(values.GetValueOrDefault("utm_source")) is not { } source || source == CrossPromo.SelfInfo)
            return null;
        var (placement, medium) = (CrossPromo.EventPart(values.GetValueOrDefault("utm_content")), values.GetValueOrDefault("utm_medium"));
        return (source, placement != "" ? placement : medium == "in_game_tv" ? "BramblefordTV" : CrossPromo.PascalCase(medium));
    }

    static string Decode(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));

    static void Resolve(ReferrerAnswer answer)
    {
        var now = new DateTimeOffset(Game.App.Calendar.Utc).ToUnixTimeSeconds();
        if (answer.Code == ReferrerAnswer.ReferrerOk && ParseReferrer(answer.Referrer, answer.InstallBegin, now) is { } install)
            The.CrossPromo.ReportInstall(install.Source, install.Placement, MarkChecked);
        else if (answer.Code is ReferrerAnswer.ReferrerOk or ReferrerAnswer.ReferrerFeatureNotSupported)
            MarkChecked();
    }

    static void MarkChecked()
    {
        Game.Store.Set(CheckedKey, 1);
        StationPreferenceBatch.Save();
    }
}
