using Tollaven;
using Tollaven.Engine;

const string Title = "Tollaven";
var folder = Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), Title);
try
{
    using var app = App.WithWindow(new(Title) { Icon = "AppIconSmall", Remembers = true }, folder, Environment.TickCount);
    app.Log.Echo = true;
    Startup.Start(app);
    app.Run();
    return 0;
}
catch (NoWindowException problem)
{
    problem.Tell(Title);
    return 1;
}
