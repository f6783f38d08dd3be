using Tollaven.Engine;

namespace Tollaven;

/// <summary>The messages for players when the game can't start or has to stop.</summary>
public static class FailureMessage
{
    /// <param name="detailsFile">File with the details of the failure. Null if it couldn't be written.</param>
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

    /// <summary>
    /// Loads the player's language if that hasn't happened yet. If the texts themselves are missing, the messages are in English.
    /// </summary>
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

    // The dialog uses the system's fonts, which may lack the letters of the player's language. So the English text follows.
    static string Say(string english) => Loc.T(english) is var own && own != english ? $"{own}\n{english}" : english;
}
