using System.Diagnostics;
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Where a new game begins: at the very first launch, on day 1 behind story and lessons, or with all there is to own.</summary>
public enum Start { First, Open, Grown }

/// <summary>How a visit begins.</summary>
public sealed record Visit
{
    public Vector2 Size { get; init; } = new(1280, 720);
    /// <summary>Without a window there are no pictures, and time flies.</summary>
    public bool Window { get; init; }
    /// <summary>The window draws, but never shows on a screen.</summary>
    public bool Hidden { get; init; }
    public int Seed { get; init; } = 1;
    /// <summary>Saved games; a new empty folder when none is given.</summary>
    public string? Data { get; init; }
    /// <summary>A saved game that is there goes before it.</summary>
    public Start Start { get; init; } = Start.Open;
    /// <summary>The lines of a settings file to start with; without any, the one beside the program holds.</summary>
    public string[] Settings { get; init; } = [];
    /// <summary>Game seconds in one real second; 0 as fast as it goes.</summary>
    public double Speed { get; init; }
    /// <summary>In a second of the game.</summary>
    public int Frames { get; init; } = 60;
    /// <summary>As a player has it: every frame is drawn, and scenes are built in slices.</summary>
    public bool AsShipped { get; init; }
}

/// <summary>Somebody who plays the real game with mouse and keys, and can say what he sees.</summary>
public sealed class Visitor : IDisposable
{
    const float ArmsReach = 0.6f; // so near a corner of the way counts as passed
    const float TurnSpeed = 540;

    public static readonly Gait PlayersGait = new(0.5f);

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
        ShipWith(visit.Settings);
        Open(skipLessons: isNew && visit.Start != Start.First);
    }

    public Visit Visit { get; }
    public string Data { get; }
    public App App { get; private set; } = null!;
    public Scene? Station => App.World.Scenes.FirstOrDefault(scene => scene is { Name: StationScene.Name, IsOpen: true });
    public SimulationPlayerComponents Player => The.Player;

    /// <summary>From the next start on, these lines are the settings file.</summary>
    public void ShipWith(params string[] lines)
    {
        var folder = lines.Length > 0 ? Directory.CreateDirectory(Data).FullName : AppContext.BaseDirectory;
        Services.SettingsFile = Path.Combine(folder, ShippingSettings.FileName);
        if (lines.Length > 0)
            File.WriteAllLines(Services.SettingsFile, lines);
    }

    void Open(bool skipLessons = false)
    {
        var shift = App?.Calendar.Shift ?? default;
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
        // In one go, so that the same seed gives the same day on a slow machine, too.
        if (!Visit.AsShipped)
            App.LoadingSlice = TimeSpan.MaxValue;
        App.Calendar.Skip(shift);
        if (skipLessons)
        {
            Startup.SkipLessons(App.Store);
            // Somebody who has played before has agreed, whoever the partner is.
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

    /// <summary>Behind the cover there is nothing to do yet, unless a question waits for an answer.</summary>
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

    /// <summary>The last level, and all there is to own.</summary>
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

    /// <summary>Called after every frame, by those who measure.</summary>
    public Action? Stepped { get; set; }

    /// <summary>Seconds before the game, over all its starts.</summary>
    public double Played { get; private set; }

    public void Step()
    {
        // A screen shows no more pictures than it can, and waiting for it would hold the script back.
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

    /// <summary>False when it did not happen in so many seconds.</summary>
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

    /// <summary>Full shelves, all pumps, and a minute in which nobody is served.</summary>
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
        LetGo(key);
    }

    public void Press(string key) => Send(DeviceEventKind.KeyPressed, key);

    public void LetGo(string key)
    {
        Send(DeviceEventKind.KeyReleased, key);
        Step();
    }

    // Scripts may name a key as the buttons show it.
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

    /// <summary>Uses what is aimed at, the way a click does.</summary>
    public void Use(double hold = 0)
    {
        if (!App.Input.CapturesMouse)
            throw new PlayException("The cursor is free, so a click would not use what is aimed at.",
                "Close the window first, or click it.");
        Press(App.Size / 2, hold);
    }

    public void Click(Vector2 place) => Press(place, 0);

    /// <summary>With a finger, on nothing. From now on the game speaks to a touch screen's player.</summary>
    public void Touch()
    {
        App.Input.Send(new(DeviceEventKind.PointerMoved) { PointerId = 0 });
        Step();
    }

    /// <summary>A control by its name, or by a text on it.</summary>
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

    /// <summary>Notches away from the hand count up.</summary>
    public void Wheel(Vector2 place, int notches)
    {
        App.Input.Send(new(DeviceEventKind.Wheel) { Place = place, Moved = new(0, notches) });
        Wait(0.1);
    }

    // eyes and legs

    /// <summary>Turns the view with the mouse, as fast as a hand does.</summary>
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

    /// <summary>True once it looks there.</summary>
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

    /// <summary>Walks along the ground with W held, until it stands there or as near as one can get.</summary>
    public void WalkTo(Vector3 goal, float near = 0.4f)
    {
        var corners = new List<Vector3>();
        if (Place.Current!.Map.Path(Player.Feet, goal, PlayersGait, corners) == Route.None)
            throw new PlayException($"No way leads to {goal}.", $"The player stands at {Player.Feet}.");
        Send(DeviceEventKind.KeyPressed, "W");
        for (var i = 0; i < corners.Count; i++)
        {
            var close = i == corners.Count - 1 ? near : ArmsReach;
            var patience = App.Game.Now + 2 + Geometry.FlatDistance(Player.Feet, corners[i]) / 3;
            while (Geometry.FlatDistance(Player.Feet, corners[i]) > close)
            {
                if (App.Game.Now > patience)
                {
                    // A box or another thing stands there: right before it is good enough.
                    if (i == corners.Count - 1 && Geometry.FlatDistance(Player.Feet, corners[i]) < 1.5f)
                        break;
                    Send(DeviceEventKind.KeyReleased, "W");
                    var held = Player.controller.IsHeldStill ? " and is held still, as by hover or a window" : "";
                    throw new PlayException($"Got stuck on the way to {corners[i]}.", $"The player stands at {Player.Feet}{held}.");
                }
                Turn((corners[i] - Player.Feet).Yaw(), 0);
                Step();
            }
        }
        Send(DeviceEventKind.KeyReleased, "W");
        Wait(0.3);
    }

    /// <summary>Where no legs would take him: for a view from the roof.</summary>
    public void Hover(Vector3 place, float yaw, float pitch)
    {
        Player.playerScript.StopControl();
        Player.player.Get<Character>()!.PlaceAt(place, yaw);
        Player.controller.SetCameraPitch(pitch);
        Step();
    }

    public Picture Picture() =>
        Visit.Window ? App.Picture() : throw new PlayException("Without a window there is nothing to see.", "Say: option window on");

    // ends

    /// <summary>Leaves properly; the next visit goes on with the same saved game.</summary>
    public void Quit()
    {
        App.Quit();
        Step();
        App.Dispose();
    }

    /// <summary>The machine loses its power: nothing more is saved.</summary>
    public void Kill() => App.Abandon();

    public void ComeBack() => Open();

    /// <summary>Killed, and back in the open station with whatever had been saved.</summary>
    public Visitor LosePower()
    {
        Kill();
        ComeBack();
        return WaitForStation();
    }

    /// <summary>Gone properly, and back in the open station.</summary>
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

/// <summary>A step did not go as planned.</summary>
public sealed class PlayException(string expected, string found) : Exception($"{expected}\n{found}");
