using System.Reflection;
using System.Runtime.CompilerServices;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Uses the spare processor cores while the first one opens the window and builds the station. Nothing depends on it: code that needs
/// something earlier makes it itself, and then also gets the error if that fails.
/// </summary>
public static class HeadStart
{
    const BindingFlags All =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    public static void Begin()
    {
        InBackground(PrepareFonts);
        InBackground(ReadFiles);
        InBackground(Compile);
    }

    static void InBackground(Action job) => Task.Factory.StartNew(job, TaskCreationOptions.LongRunning);

    static void PrepareFonts() => Array.ForEach([StationUITheme.TitleFont, StationUITheme.HudFont, StationUITheme.BodyFont], Fonts.Prepare);

    static void ReadFiles()
    {
        var assets = Assets.Shipped;
        string[] models = [.. assets.FilesIn(["models"])];
        assets.Preload(models).Wait();
        InBackground(() => _ = ProductFronts.Print);
        Model.Simplify(assets.ModelsOf(models));
        assets.Preload(assets.FilesIn(["sounds"]));
    }

    /// <summary>
    /// Compiles all methods in advance. Otherwise each one is compiled when it first runs, and the first sale runs a hundred of them in one
    /// frame.
    /// </summary>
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
