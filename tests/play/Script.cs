using System.Globalization;
using System.Numerics;

namespace Tollaven.Play;

/// <summary>Plays the game line by line and stops at the first step that fails.</summary>
/// <param name="visitor">A game that is open already; without one, the script opens its own.</param>
public sealed class Script(TextWriter told, Visitor? visitor = null) : IDisposable
{
    public const string Help = """
        ./play FILE        plays the game by a script, a step a line (- reads them from the keyboard). # begins a remark.

        option size 1280x720 · option window off · option speed 20 · option seed 7 · option data DIR · option start open
                                      before the first other step. Speed 0, the start value, is as fast as it goes.
                                      Starts: first (the very first launch), open (day 1 behind story and lessons; the start value),
                                      grown (last level, everything owned). A saved game in DIR goes before all three.
        option settings FILE          starts with this file in place of shipping.ini
        option frames 30              in a second of the game, as on a weak machine; the start value is 60
        wait 2.5                      seconds of game time
        until CONDITION 30            goes on when it holds, fails after so many seconds
        work until CONDITION 300      the same, and meanwhile the player fuels, serves, orders and stocks
        follow until CONDITION 900    the same, for a newcomer who does what the guidance shows (print lesson: its title)
        fidget 10 · fidget 10 plugged so many days with a cat on the keyboard and, unless plugged, with crashes
        milestone "car wash" 1:10 CONDITION
                                      when a career should get there, in hours of play
        career 2:00                   an average player runs and grows the station, with a kill now and then, until all milestones are
                                      reached. It prints them, and fails after so many hours or when one is more than a third off
        walk to NAME                  along the walkable ground to a named place or thing; walk to 4,-12 to a point (x,z)
        aim NAME · look 90 -10        turns the view to a thing, or to yaw and pitch
        hover 0,7,-8 180 25           hangs in the air at x,y,z with this yaw and pitch, to watch; there he stays
        use · use hold 2 · key W 1.5 · tap Escape · type 12.50
        press E · release E           keeps a key down during the steps between
        click "SHOP" · click NAME · click 640,360 · drag 100,100 400,100
        picture FILE.png              what the player sees now
        print NAME …                  one line each
        expect CONDITION              such as: cash >= 40 · toast "Not enough cash" · text "DAY 2" · target "Register" · window settings
        debug NAME VALUE              what the debug panel can do, such as: debug cash 5000
        debug calendar 24             so many hours pass on the wall clock, also between quit and the next step
        quit · kill                   ends properly, or like a crash; further steps play on with the same saved game

        tests/play/tour.txt is an example: a walk through the station with a picture at each stop. tests/play/visits has more.
        A condition compares a name that print knows with = != < <= > >=, or asks for a toast, a shown text, an open window or a target.
        It exits with 0 when all steps held. Else it names the line, what was expected and what was there, and leaves a picture.
        """;

    readonly List<Milestone> milestones = [];
    Visit visit = new() { Window = true };
    Career? career;
    bool gone;

    Visitor Player
    {
        get
        {
            if (visitor == null)
                visitor = new Visitor(visit).WaitForStation();
            else if (gone)
            {
                visitor.ComeBack();
                visitor.WaitForStation();
            }
            gone = false;
            return visitor;
        }
    }

    Visitor Looking => Player.App.Input.CapturesMouse
        ? Player
        : throw new PlayException("The cursor is free, so the mouse does not turn the view.",
            "Close the window first, or click on the world.");

    /// <summary>True when every step held.</summary>
    public bool Play(IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            var step = line.Trim();
            if (step == "" || step.StartsWith('#'))
                continue;
            try
            {
                Do(step);
            }
            catch (Exception problem) when (problem is PlayException or FormatException or IndexOutOfRangeException or ArgumentException)
            {
                told.WriteLine($"Line {number}: {step}");
                told.WriteLine(problem is PlayException ? problem.Message : "This step is not written as ./play --help shows it.");
                LeavePicture();
                return false;
            }
        }
        var errors = visitor?.App.Log.Errors.ToList() ?? [];
        foreach (var error in errors)
            told.WriteLine($"The game logged an error: {error}");
        return errors.Count == 0;
    }

    void Do(string step)
    {
        var (order, rest) = step.Split(' ', 2) is [var first, var second] ? (first, second.Trim()) : (step, "");
        var words = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (order)
        {
            case "option": SetOption(words[0], words[1]); break;

            case "wait": Player.Wait(Number(rest)); break;
            case "until": Until(step, Player.Until); break;
            case "follow": Until(rest, new Newcomer(Player).FollowUntil); break;
            case "work": Until(rest, new Shopkeeper(Player).WorkUntil); break;
            case "fidget": new Fidget(Player) { HasLoosePlug = words is not [_, "plugged"] }.PlayDays((int)Number(words[0])); break;
            case "milestone": milestones.Add(Milestone.Parse(rest)); break;
            case "career": (career ??= new(Player, told)).Play(milestones, Milestone.Seconds(rest)); break;

            case "walk": Looking.WalkTo(Place(rest.StartsWith("to ", StringComparison.Ordinal) ? rest[3..] : rest)); break;
            case "aim": Looking.Aim(Player.PlaceOf(Name(rest))); break;
            case "look": Looking.Look((float)Number(words[0]), words.Length > 1 ? (float)Number(words[1]) : 0); break;
            case "hover": Player.Hover(Spot(words[0]), (float)Number(words[1]), (float)Number(words[2])); break;
            case "use": Player.Use(words.Length > 1 ? Number(words[1]) : 0); break;
            case "key": Player.Hold(words[0], Number(words[1])); break;
            case "press": Player.Press(words[0]); break;
            case "release": Player.LetGo(words[0]); break;
            case "tap": Player.Tap(rest); break;
            case "type": Player.Type(Name(rest)); break;
            case "click": Player.Click(IsPoint(rest) ? Point(rest) : Player.ButtonAt(Name(rest))); break;
            case "drag": Player.Drag(Point(words[0]), Point(words[1])); break;

            case "picture": Player.Picture().Save(rest); break;
            case "print":
                foreach (var name in words)
                    told.WriteLine($"{name}: {Facts.Read(Player, name)}");
                break;
            case "expect":
                if (!Facts.Holds(Player, rest))
                    throw Missed(rest);
                break;

            case "debug" when gone && words[0] == "calendar": visitor!.App.Calendar.Skip(TimeSpan.FromHours(Number(words[1]))); break;
            case "debug": Debug(words[0], words.Length > 1 ? words[1] : ""); break;
            case "quit" or "kill":
                if (order == "quit")
                    Player.Quit();
                else
                    Player.Kill();
                gone = true;
                break;
            default:
                throw Sight.Unknown(order,
                    ["option", "wait", "until", "work", "follow", "fidget", "milestone", "career", "walk", "aim", "look", "hover", "use",
                    "key", "press", "release", "tap", "type", "click", "drag", "picture", "print", "expect", "debug", "quit", "kill"]);
        }
    }

    void Debug(string name, string value)
    {
        var game = Player; // opens it, if need be
        if (Startup.DebugOptions.FirstOrDefault(option => Sight.Same(option.Name, name)) is not { } option)
            throw Sight.Unknown(name, Startup.DebugOptions.Select(option => option.Name));
        if (option.Run is { } run)
            run();
        else if (option.Set is { } set)
            set(value);
        else
            throw new PlayException($"{option.Name} can't be set.", $"Say: print {option.Name}");
        game.Step();
        game.WaitForStation(); // some start the game anew
    }

    void SetOption(string name, string value)
    {
        if (visitor != null)
            throw new PlayException("Options stand before the first other step.", "The game is open already.");
        visit = name switch
        {
            "settings" => visit with { Settings = File.ReadAllLines(value) },
            "size" => visit with { Size = Point(value.Replace('x', ',')) },
            "window" => visit with { Window = value != "off" },
            "speed" => visit with { Speed = Number(value) },
            "frames" => visit with { Frames = (int)Number(value) },
            "seed" => visit with { Seed = (int)Number(value) },
            "data" => visit with { Data = value },
            "start" => visit with { Start = Enum.Parse<Start>(value, ignoreCase: true) },
            _ => throw Sight.Unknown(name, ["size", "window", "speed", "frames", "seed", "data", "start", "settings"]),
        };
    }

    /// <param name="until">"until CONDITION SECONDS"</param>
    /// <param name="meanwhile">Passes the time, and tells whether the condition came true.</param>
    void Until(string until, Func<Func<bool>, double, bool> meanwhile)
    {
        var cut = until.LastIndexOf(' ');
        var condition = until["until ".Length..cut];
        if (!meanwhile(() => Facts.Holds(Player, condition), Number(until[cut..])))
            throw Missed(condition);
    }

    PlayException Missed(string condition)
    {
        var name = condition.Split(' ')[0];
        var fact = name switch { "text" => "texts", _ => name };
        return new($"Expected {condition}", $"Found {fact}: {Facts.Read(Player, fact)}");
    }

    void LeavePicture()
    {
        if (visitor == null || gone || !visitor.Visit.Window)
            return;
        visitor.Picture().Save("play-failed.png");
        told.WriteLine("What the player saw: play-failed.png");
    }

    Vector3 Place(string name)
    {
        if (!IsPoint(name))
            return Player.PlaceOf(Name(name));
        var point = Point(name);
        return new(point.X, Player.Player.Feet.Y, point.Y);
    }

    static string Name(string text) => text.Trim('"');
    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    static bool IsPoint(string text) => text.Split(',') is [var x, var y] &&
        double.TryParse(x, CultureInfo.InvariantCulture, out _) && double.TryParse(y, CultureInfo.InvariantCulture, out _);
    static Vector3 Spot(string text) =>
        text.Split(',') is [var x, var y, var z] ? new((float)Number(x), (float)Number(y), (float)Number(z)) : throw new FormatException();
    static Vector2 Point(string text) =>
        text.Split(',') is [var x, var y] ? new((float)Number(x), (float)Number(y)) : throw new FormatException();

    public void Dispose() => visitor?.Dispose();
}
