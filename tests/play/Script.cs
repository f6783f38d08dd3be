using System.Globalization;
using System.Numerics;

namespace Tollaven.Play;

/// <summary>Plays the game by a script and stops at the first step that fails.</summary>
/// <param name="output">Receives everything that the script prints.</param>
/// <param name="visitor">A game that is already open. Without one, the script opens its own.</param>
public sealed class Script(TextWriter output, Visitor? visitor = null) : IDisposable
{
    public const string Help = """
        ./play FILE        plays the game by a script with one step per line. Lines that begin with # are remarks.
        ./play -           reads the steps from the keyboard

        option size 1280x720 · option window off · option speed 20 · option seed 7 · option data DIR · option start open
                                      Options come before all other steps. Speed 20 plays 20 game seconds per second. Speed 0 is the
                                      default and as fast as possible. Start is "first" (the very first launch), "open" (day 1
                                      without story and lessons, the default) or "grown" (last level, everything owned). If DIR
                                      has a saved game, the script continues it instead.
        option settings FILE          uses this file instead of shipping.ini
        option frames 30              frames per game second, as on a slow machine. The default is 60
        wait 2.5                      waits for 2.5 seconds of game time
        until CONDITION 30            waits until the condition is true. Fails after 30 seconds
        work until CONDITION 300      the same, while the player fills cars, serves customers, orders goods and fills shelves
        follow until CONDITION 900    the same, while a new player follows the lessons ("print lesson" prints the current title)
        fidget 10 · fidget 10 plugged plays ten days with a cat on the keyboard. Without "plugged", there are also crashes
        milestone "car wash" 1:10 CONDITION
                                      says after how many hours of play a career should reach this condition
        career 2:00                   an average player runs and grows the station until all milestones are reached, with a crash now
                                      and then. Prints each milestone. Fails after two hours of play, if there is nothing new for half
                                      an hour, or if a milestone is reached more than a third too early or too late
        walk to NAME · walk to 4,-12  walks to a named place or thing, or to a point (x,z)
        aim NAME · look 90 -10        turns the view to a thing, or to this yaw and pitch
        hover 0,7,-8 180 25           puts the player into the air at x,y,z with this yaw and pitch, to watch. They can't walk afterwards
        use · use hold 2              clicks to use the thing in view, or holds the button for two seconds
        key W 1.5 · tap Escape        holds a key for 1.5 seconds, or taps it
        type 12.50                    types a text
        press E · release E           holds a key during the steps in between
        click "SHOP" · click 640,360  clicks a button, which is found by its name or text, or a point of the window
        drag 100,100 400,100          drags the mouse from one point to another
        picture FILE.png              saves a picture of the screen
        print NAME …                  prints the values of these names
        expect CONDITION              fails if the condition is false
        debug NAME VALUE              uses the developers' panel, for example: debug cash 5000
        debug calendar 24             moves the calendar by 24 hours. Also works after quit, while the game is closed
        quit · kill                   closes the game, or simulates a power cut. The next step opens the same saved game again

        Conditions compare a name with a value (= != < <= > >=), or look for a toast, a text, an open window, the thing in view
        or a business of the player's:
        cash >= 40 · toast "Not enough cash" · text "DAY 2" · window settings · target "Register" · owned bakery

        If a step fails, ./play prints its line, what was expected and what was found, saves a picture and exits with 1.
        tests/play/tour.txt is an example: a walk through the station with a picture at each stop. There are more in tests/play/visits.
        """;

    readonly List<Milestone> milestones = [];
    Visit visit = new() { Window = true };
    Career? career;
    bool isClosed;

    Visitor Player
    {
        get
        {
            if (visitor == null)
                visitor = new Visitor(visit).WaitForStation();
            else if (isClosed)
            {
                visitor.ComeBack();
                visitor.WaitForStation();
            }
            isClosed = false;
            return visitor;
        }
    }

    Visitor Looking => Player.App.Input.CapturesMouse
        ? Player
        : throw new PlayException("The cursor is free, so the mouse does not turn the view.",
            "Close the window first, or click on the world.");

    /// <summary>True if no step failed and the game logged no error.</summary>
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
                output.WriteLine($"Line {number}: {step}");
                output.WriteLine(problem is PlayException ? problem.Message : "Can't read this step. ./play --help shows how to write it.");
                LeavePicture();
                return false;
            }
        }
        var errors = visitor?.Errors.ToList() ?? [];
        foreach (var error in errors)
            output.WriteLine($"The game logged an error: {error}");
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
            case "career": (career ??= new(Player, output)).Play(milestones, Milestone.Seconds(rest)); break;

            case "walk": Looking.WalkTo(Place(rest.StartsWith("to ", StringComparison.Ordinal) ? rest[3..] : rest)); break;
            case "aim": Looking.Aim(Player.PlaceOf(Name(rest))); break;
            case "look": Looking.Look((float)Number(words[0]), words.Length > 1 ? (float)Number(words[1]) : 0); break;
            case "hover": Player.Hover(Spot(words[0]), (float)Number(words[1]), (float)Number(words[2])); break;
            case "use": Player.Use(words.Length > 1 ? Number(words[1]) : 0); break;
            case "key": Player.Hold(words[0], Number(words[1])); break;
            case "press": Player.Press(words[0]); break;
            case "release": Player.Release(words[0]); break;
            case "tap": Player.Tap(rest); break;
            case "type": Player.Type(Name(rest)); break;
            case "click": Player.Click(IsPoint(rest) ? Point(rest) : Player.ButtonAt(Name(rest))); break;
            case "drag": Player.Drag(Point(words[0]), Point(words[1])); break;

            case "picture": Player.Picture().Save(rest); break;
            case "print":
                foreach (var name in words)
                    output.WriteLine($"{name}: {Facts.Read(Player, name)}");
                break;
            case "expect":
                if (!Facts.Holds(Player, rest))
                    throw Missed(rest);
                break;

            case "debug" when isClosed && words[0] == "calendar": visitor!.App.Calendar.Skip(TimeSpan.FromHours(Number(words[1]))); break;
            case "debug": Debug(words[0], words.Length > 1 ? words[1] : ""); break;
            case "quit" or "kill":
                if (order == "quit")
                    Player.Quit();
                else
                    Player.Kill();
                isClosed = true;
                break;
            default:
                throw Sight.Unknown(order,
                    ["option", "wait", "until", "work", "follow", "fidget", "milestone", "career", "walk", "aim", "look", "hover", "use",
                    "key", "press", "release", "tap", "type", "click", "drag", "picture", "print", "expect", "debug", "quit", "kill"]);
        }
    }

    void Debug(string name, string value)
    {
        var game = Player; // opens the game if it is closed
        if (Startup.DebugOptions.FirstOrDefault(option => Sight.Same(option.Name, name)) is not { } option)
            throw Sight.Unknown(name, Startup.DebugOptions.Select(option => option.Name));
        if (option.Run is { } run)
            run();
        else if (option.Set is { } set)
            set(value);
        else
            throw new PlayException($"{option.Name} can't be changed.", $"To read it, write: print {option.Name}");
        game.Step();
        game.WaitForStation(); // some options restart the game
    }

    void SetOption(string name, string value)
    {
        if (visitor != null)
            throw new PlayException("Options must come before all other steps.", "The game is already open.");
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
    /// <param name="meanwhile">Plays until the condition is true. Returns false if that takes longer than the given seconds.</param>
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
        if (visitor == null || isClosed || !visitor.Visit.Window)
            return;
        visitor.Picture().Save("play-failed.png");
        output.WriteLine("The screen at that moment: play-failed.png");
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
