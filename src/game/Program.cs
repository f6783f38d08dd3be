using Tollaven;
using Tollaven.Engine;

var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Tollaven");
using var app = App.WithWindow(new WindowOptions("Tollaven"), folder, Environment.TickCount);
Game.Start(app);
app.Run();
