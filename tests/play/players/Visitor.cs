using System.Diagnostics;
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>How a new game begins: with the first launch, on day 1 without story and lessons, or with everything owned.</summary>
public enum Start { First, Open, Grown }

/// <summary>How a visit begins.</summary>
public sealed record Visit
{
    public Vector2 Size { get; init; } = new(1280, 720);
    /// <summary>Without a window, the game runs faster but can't take pictures.</summary>
    public bool Window { get; init; }
    /// <summary>Draws into a window that never appears on the screen.</summary>
    public bool Hidden { get; init; }
    public int Seed { get; init; } = 1;
    /// <summary>The folder of the saved game. Null uses a new folder, which is deleted at the end.</summary>
    public string? Data { get; init; }
    /// <summary>Ignored if the folder already has a saved game.</summary>
    public Start Start { get; init; } = Start.Open;
    /// <summary>The lines of the settings file. If empty, the game reads the file next to the program.</summary>
    public string[] Settings { get; init; } = [];
    /// <summary>Game seconds per real second. 0 is as fast as possible.</summary>
    public double Speed { get; init; }
    /// <summary>Per game second.</summary>
    public int Frames { get; init; } = 60;
    /// <summary>Draws every frame and spreads the building of scenes over several frames, as in a player's game.</summary>
    public bool AsShipped { get; init; }
}

/// <summary>Plays the real game with mouse and keys, with or without a window, and can restart it or cut its power.</summary>
public sealed class Visitor : IDisposable
{
    const float CornerRadius = 0.6f; // metres from a corner of the path at which it counts as reached
    const float TurnSpeed = 540; // degrees per second

    readonly bool ownsData;
    readonly Stopwatch watch = new();
    TimeSpan shownAt;
    bool isToGrow;

    public Visitor(Visit visit)
    {
        Visit = visit;
        ownsData = visit.Data == null;
        Data = visit.Data ?? Directory.CreateTempSubdirectory("tollaven-").FullName;
        var isNew = !Directory.Exists(Data) || Directory.GetFiles(Data, "store.json*").Length == 0;
        isToGrow = isNew && visit.Start == Start.Grown;
        UseSettings(visit.Settings);
        Open(skipLessons: isNew && visit.Start != Start.First);
    }

    public Visit Visit { get; }
    public string Data { get; }
    public App App { get; private set; } = null!;
    /// <summary>Errors from before the last start. Tests that cause errors on purpose clear this list.</summary>
    public List<string> EarlierErrors { get; } = [];
    /// <summary>The errors that the game has logged, over all starts.</summary>
    public IEnumerable<string> Errors => EarlierErrors.Concat(App.Log.Errors);
    public Scene? Station => App.World.Scenes.FirstOrDefault(scene => scene is { Name: StationScene.Name, IsOpen: true });
    public SimulationPlayerComponents Player => The.Player;

    /// <summary>Writes the settings file for the next start. Without lines, the game reads the one next to the program.</summary>
    public void UseSettings(params string[] lines)
    {
        var folder = lines.Length > 0 ? Directory.CreateDirectory(Data).FullName : AppContext.BaseDirectory;
        Services.SettingsFile = Path.Combine(folder, ShippingSettings.FileName);
        if (lines.Length > 0)
            File.WriteAllLines(Services.SettingsFile, lines);
    }

    void Open(bool skipLessons = false)
    {
        // If the constructor of a test fails, xunit doesn't dispose the test, and its game is still open.
        Game.App?.Abandon();
        var shift = App?.Calendar.Shift ?? default;
        EarlierErrors.AddRange(App?.Log.Errors ?? []);
        App = Visit.Window
            ? App.WithWindow(new("Tollaven")
            {
                Width = (int)Visit.Size.X,
                Height = (int)Visit.Size.Y,
                Hidden = !HasScreen,
                Scripted = true,
            }, Data, Visit.Seed)
            : App.WithoutWindow(Data, Visit.Seed, Visit.Size);
        App.ShowsFrames = Visit.AsShipped;
        // Builds each scene within a single frame. Otherwise, the same seed would give a different day on a slower machine.
        if (!Visit.AsShipped)
            App.LoadingSlice = TimeSpan.MaxValue;
        App.Calendar.Skip(shift);
        if (skipLessons)
        {
            Startup.SkipLessons(App.Store);
            // Players who have done the lessons have also answered the privacy card. Here they agreed.
            App.Store.Set(PrivacyState.ChoiceKey, true);
            App.Store.Set(PrivacyState.VersionKey, PrivacyState.DisclosureVersion);
            if (isToGrow)
                App.Store.Set(NoticationManager.PermissionAskedKey, 1);
            App.Store.Save();
        }
        Startup.Start(App);
        watch.Restart();
        shownAt = default;
    }

    bool HasScreen => !Visit.Hidden && (!OperatingSystem.IsLinux()
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY") + Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")));

    /// <summary>Waits until the loading screen is gone or a question has to be answered.</summary>
    public Visitor WaitForStation()
    {
        static bool IsAsked() => StationPrivacyCard.Shown != null || Services.PermissionPrompt.Any;
        var isOver = Until(() => App.Failure != null || IsAsked() || StationOpening.IsOver, 60);
        if (App.Failure != null)
            throw new PlayException("The station could not be built.", $"{App.Failure}");
        if (!isOver)
            throw new PlayException("The station did not open within a minute.", string.Join('\n', App.Log.Errors));
        if (isToGrow)
            Grow();
        return this;
    }

    /// <summary>Jumps to the last level, with everything owned.</summary>
    public void Grow()
    {
        isToGrow = false;
        foreach (var area in Startup.Areas)
        {
            area.Grow();
            Step();
        }
        StationPreferenceBatch.Save();
    }

    // time

    double Frame => 1.0 / Visit.Frames;

    /// <summary>Called after every frame.</summary>
    public Action? Stepped { get; set; }

    /// <summary>Seconds played, over all starts of the game.</summary>
    public double Played { get; private set; }

    public void Step()
    {
        // Drawing waits for the screen to refresh, which would slow down the script. So only as many frames are drawn as anybody can see.
        var isWatched = Visit.Window && HasScreen && Stepped == null;
        if (isWatched)
            App.ShowsFrames = Visit.Speed == 1 || (watch.Elapsed - shownAt).TotalSeconds > Frame;
        App.Step(Frame);
        Played += Frame;
        if (isWatched && App.ShowsFrames)
            shownAt = watch.Elapsed;
        Stepped?.Invoke();
        if (Visit.Speed <= 0)
            return;
        var ahead = App.Real.Now / Visit.Speed - watch.Elapsed.TotalSeconds;
        if (ahead > 0)
            Thread.Sleep(TimeSpan.FromSeconds(ahead));
    }

    public void Wait(double seconds)
    {
        for (var end = App.Game.Now + seconds; App.Game.Now < end - 1e-6;)
        {
            Step();
            if (App.Game.Paused)
                end -= App.Real.Delta;
        }
    }

    /// <summary>Lets the game run until something has happened. False if that takes longer than the given seconds.</summary>
    public bool Until(Func<bool> happened, double seconds)
    {
        for (var end = App.Real.Now + seconds; App.Real.Now < end;)
        {
            if (happened())
                return true;
            Step();
        }
        return happened();
    }

    /// <summary>Fills the shelves, opens all pumps and lets a minute pass in which nobody is served.</summary>
    public void LetItGetBusy()
    {
        MarketArea.FillShelves();
        VehiclesArea.OpenPumps();
        Wait(60);
    }

    // hands

    public void Tap(string key)
    {
        Send(DeviceEventKind.KeyPressed, key);
        Step();
        Send(DeviceEventKind.KeyReleased, key);
        Step();
    }

    public void Hold(string key, double seconds)
    {
        Press(key);
        Wait(seconds);
        Release(key);
    }

    public void Press(string key) => Send(DeviceEventKind.KeyPressed, key);

    public void Release(string key)
    {
        Send(DeviceEventKind.KeyReleased, key);
        Step();
    }

    // Scripts may also use the names that the game's buttons show.
    void Send(DeviceEventKind kind, string key) =>
        App.Input.Send(new(kind) { Key = key switch { "Enter" => "Return", "Esc" => "Escape", _ => key } });

    public void Type(string text)
    {
        foreach (var letter in text)
        {
            Send(DeviceEventKind.KeyPressed, letter.ToString().ToUpperInvariant());
            App.Input.Send(new(DeviceEventKind.Typed) { Text = letter.ToString() });
            Step();
            Send(DeviceEventKind.KeyReleased, letter.ToString().ToUpperInvariant());
        }
        Step();
    }

    /// <summary>Clicks to use the thing that the player aims at.</summary>
    public void Use(double hold = 0)
    {
        if (!App.Input.CapturesMouse)
            throw new PlayException("The cursor is free, so a click would not use the thing in view.",
                "Close the window first, or click it.");
        Press(App.Size / 2, hold);
    }

    public void Click(Vector2 place) => Press(place, 0);

    /// <summary>Moves a finger over the screen. From now on, the game shows its hints for touch screens.</summary>
    public void Touch()
    {
        App.Input.Send(new(DeviceEventKind.PointerMoved) { PointerId = 0 });
        Step();
    }

    /// <summary>Clicks on a control, which is found by its name or by a text on it.</summary>
    public void ClickOn(string button) => Click(this.ButtonAt(button));

    void Press(Vector2 place, double hold)
    {
        App.Input.Send(new(DeviceEventKind.PointerMoved) { Place = place });
        Step();
        App.Input.Send(new(DeviceEventKind.PointerPressed) { Place = place, Button = 1 });
        Step();
        Wait(hold);
        App.Input.Send(new(DeviceEventKind.PointerReleased) { Place = place, Button = 1 });
        Step();
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        const int Steps = 15;
        App.Input.Send(new(DeviceEventKind.PointerMoved) { Place = from });
        App.Input.Send(new(DeviceEventKind.PointerPressed) { Place = from, Button = 1 });
        Step();
        for (var i = 1; i <= Steps; i++)
        {
            App.Input.Send(new(DeviceEventKind.PointerMoved)
            { Place = Vector2.Lerp(from, to, (float)i / Steps), Moved = (to - from) / Steps });
            Step();
        }
        App.Input.Send(new(DeviceEventKind.PointerReleased) { Place = to, Button = 1 });
        Step();
    }

    /// <summary>Turns the mouse wheel. Positive notches scroll up.</summary>
    public void Wheel(Vector2 place, int notches)
    {
        App.Input.Send(new(DeviceEventKind.Wheel) { Place = place, Moved = new(0, notches) });
        Wait(0.1);
    }

    // eyes and legs

    /// <summary>Turns the view with the mouse, about as fast as a person does.</summary>
    public void Look(float yaw, float pitch)
    {
        for (var i = 0; i < 120 && !Turn(yaw, pitch); i++)
            Step();
    }

    public void Aim(Vector3 point)
    {
        for (var i = 0; i < 120; i++)
        {
            var way = point - Player.playerCamera.WorldPosition;
            if (Turn(way.Yaw(), way.Pitch()))
                break;
            Step();
        }
        Step();
    }

    /// <summary>Turns the view a little further. True once it has this direction.</summary>
    bool Turn(float yaw, float pitch)
    {
        var off = new Vector2(Geometry.AngleTo(Player.player.WorldRotation.Yaw(), yaw), pitch - Player.controller.Pitch);
        if (off.Length() < 0.15f)
            return true;
        var most = TurnSpeed * (float)Frame;
        var turn = off.Length() > most ? Vector2.Normalize(off) * most : off;
        App.Input.Send(new(DeviceEventKind.PointerMoved) { Moved = turn / FirstPersonController.DegreesPerPixel });
        return false;
    }

    /// <summary>Holds W and follows the walk map to the goal, or to right in front of it if something is in the way.</summary>
    /// <param name="near">Metres from the goal that are close enough.</param>
    public void WalkTo(Vector3 goal, float near = 0.4f)
    {
        var corners = new List<Vector3>();
        if (Place.Current!.Map.Path(Player.Feet, goal, SimulationPlayer.TightGait, corners) == Route.None)
            throw new PlayException($"There is no path to {goal}.", $"The player is at {Player.Feet}.");
        Send(DeviceEventKind.KeyPressed, "W");
        for (var i = 0; i < corners.Count; i++)
        {
            var close = i == corners.Count - 1 ? near : CornerRadius;
            var patience = App.Game.Now + 2 + Geometry.FlatDistance(Player.Feet, corners[i]) / 3;
            while (Geometry.FlatDistance(Player.Feet, corners[i]) > close)
            {
                if (App.Game.Now > patience)
                {
                    // A box or something else is in the way. Right in front of it is close enough.
                    if (i == corners.Count - 1 && Geometry.FlatDistance(Player.Feet, corners[i]) < 1.5f)
                        break;
                    Send(DeviceEventKind.KeyReleased, "W");
                    var held = Player.controller.IsHeldStill ? " and can't move, for example because of hover or an open window" : "";
                    throw new PlayException($"Got stuck on the way to {corners[i]}.", $"The player is at {Player.Feet}{held}.");
                }
                Turn((corners[i] - Player.Feet).Yaw(), 0);
                Step();
            }
        }
        Send(DeviceEventKind.KeyReleased, "W");
        Wait(0.3);
    }

    /// <summary>Puts the player anywhere, for example on a roof for the view. They can't walk afterwards.</summary>
    public void Hover(Vector3 place, float yaw, float pitch)
    {
        Player.playerScript.StopControl();
        Player.player.Get<Character>()!.PlaceAt(place, yaw);
        Player.controller.SetCameraPitch(pitch);
        Step();
    }

    public Picture Picture() =>
        Visit.Window ? App.Picture() : throw new PlayException("Pictures need a window.", "Write: option window on");

    // ends

    /// <summary>Closes the game normally. <see cref="ComeBack"/> opens the same saved game again.</summary>
    public void Quit()
    {
        App.Quit();
        Step();
        App.Dispose();
    }

    /// <summary>Simulates a power cut: nothing more is saved.</summary>
    public void Kill() => App.Abandon();

    public void ComeBack() => Open();

    /// <summary>Simulates a power cut, opens the game again and waits for the station.</summary>
    public Visitor LosePower()
    {
        Kill();
        ComeBack();
        return WaitForStation();
    }

    /// <summary>Closes the game normally, opens it again and waits for the station.</summary>
    public Visitor Restart()
    {
        Quit();
        ComeBack();
        return WaitForStation();
    }

    public void Dispose()
    {
        App.Abandon();
        if (ownsData)
            Directory.Delete(Data, recursive: true);
    }
}

/// <summary>The game didn't do what a player or a script expected.</summary>
public sealed class PlayException(string expected, string found) : Exception($"{expected}\n{found}");
