using System.Reflection;
using System.Runtime.CompilerServices;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What the spare cores do while the first one opens the window and builds the station. Nothing depends on it: whoever needs a thing
/// that isn't there yet makes it himself, and hears of it if that fails.
/// </summary>
public static class HeadStart
{
    const BindingFlags All =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    public static void Begin()
    {
        Aside(CutLetters);
        Aside(ReadFiles);
        Aside(Compile);
    }

    static void Aside(Action job) => Task.Factory.StartNew(job, TaskCreationOptions.LongRunning);

    static void CutLetters() => Array.ForEach([StationUITheme.TitleFont, StationUITheme.HudFont, StationUITheme.BodyFont], Fonts.Prepare);

    static void ReadFiles()
    {
        var assets = Assets.Shipped;
        assets.Preload(assets.FilesIn(StationScene.Folders)).Wait();
        Aside(() => _ = ProductFronts.Print);
        Model.Simplify(assets.ModelsIn(StationScene.Folders));
        assets.Preload(assets.FilesIn(["sounds"]));
    }

    /// <summary>Code is made ready when it first runs, and the first sale runs a hundred new methods in one frame.</summary>
    static void Compile()
    {
        foreach (var type in typeof(App).Assembly.GetTypes().Concat(typeof(Game).Assembly.GetTypes()))
        {
            foreach (var method in type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All)))
            {
                if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
