using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

/// <summary>A test of the engine alone, in an empty scene. An error in the log fails it, unless it expects one.</summary>
public abstract class EngineTest : IDisposable
{
    protected readonly App app = App.WithoutWindow(Directory.CreateTempSubdirectory("tollaven").FullName);
    protected readonly Scene scene;
    protected bool expectsErrors;

    protected EngineTest()
    {
        scene = app.World.Add(new Scene("Test"));
        scene.Open();
    }

    public void Dispose()
    {
        app.Dispose();
        Directory.Delete(app.Folder, recursive: true);
        if (!expectsErrors)
            Assert.Empty(app.Log.Errors);
        GC.SuppressFinalize(this);
    }
}
