using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player is told when the game can't start or go on.</summary>
public static class LastWords
{
    /// <param name="detailsFile">Where the failure was written down; null if it could not be.</param>
    public static string About(Exception failure, string? detailsFile)
    {
        if (failure is FolderInUseException)
            return Say("Tollaven is already running.");
        while (failure is TypeInitializationException or AggregateException && failure.InnerException is { } inner)
            failure = inner;
        return $"{Say("Tollaven has run into a problem.")}\n\n{failure.Message}"
            + (failure is NoWindowException { IsForDriver: true } ? $"\n\n{Say("A newer driver for your graphics card may help.")}" : "")
            + (detailsFile == null ? "" : $"\n\n{Say("Details are in this file:")}\n{detailsFile}");
    }

    /// <summary>The texts may be the very thing that is missing. Then all is said in English.</summary>
    public static void FindLanguage(Assets assets, string[] deviceLanguages)
    {
        if (Loc.Keys.Any())
            return;
        try
        {
            Loc.InitWithoutGame(assets, deviceLanguages);
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine(problem.Message);
        }
    }

    // The system's dialog has the system's fonts, which may lack the player's letters: the English stands below.
    static string Say(string english) => Loc.T(english) is var own && own != english ? $"{own}\n{english}" : english;
}
