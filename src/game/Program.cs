using Tollaven;
using Tollaven.Engine;

const string Title = "Tollaven";
var applicationData =
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
var folder = Path.Combine(applicationData, Title);
var errors = new ErrorFile(folder);
AppDomain.CurrentDomain.UnhandledException += (_, crash) => errors.Write($"{crash.ExceptionObject}");

if (Play() is not { } failure)
    return 0;
var isWritten = failure is not FolderInUseException && errors.Write($"{failure}");
FailureMessage.FindLanguage(Assets.Shipped, App.DeviceLanguages);
App.Alert(Title, FailureMessage.About(failure, isWritten ? errors.FilePath : null));
return 1;

Exception? Play()
{
    App? app = null;
    try
    {
        HeadStart.Begin();
        app = App.WithWindow(new(Title) { Icon = "AppIconSmall", Remembers = true }, folder, Environment.TickCount);
        app.Log.Echo = true;
        app.Log.Written += errors.Hear;
        Startup.Start(app);
        app.Run();
        app.Dispose();
        return app.Failure;
    }
    catch (Exception problem)
    {
        app?.Abandon(); // saves nothing, because something may be half done
        return problem;
    }
}
