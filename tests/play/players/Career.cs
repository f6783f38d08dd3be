using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Lets an <see cref="Owner"/> play for two hours each evening, with a crash now and then.</summary>
public sealed class Career(Visitor visitor, TextWriter output)
{
    const double Evening = 2 * 3600; // seconds
    const double LongestDay = 30 * 60; // seconds. The first day takes half as long
    const double LongestWait = 30 * 60; // seconds without anything new

    sealed class Crash : Exception;

    readonly Owner owner = new(visitor);
    readonly Income income = new Income(visitor).Listen();
    readonly Novelties novelties = new();
    readonly Chance luck = new(visitor.Visit.Seed, "career");
    readonly DateTime began = visitor.App.Calendar.Utc;
    int evenings, kills;
    double killAt = 150;
    (int Number, double Began) day;

    /// <summary>Plays until all milestones are reached, and removes each from the list.</summary>
    public void Play(List<Milestone> ahead, double mostSeconds)
    {
        List<string> off = [];
        novelties.LongestWait = default;
        while (ahead.Count > 0)
        {
            if (visitor.Played > mostSeconds)
                throw Stuck($"Expected {string.Join(", ", ahead.Select(milestone => milestone.Name))} by now.");
            Live();
            novelties.Look(visitor.Played);
            foreach (var milestone in ahead.FindAll(milestone => Facts.Holds(visitor, milestone.Condition)))
            {
                ahead.Remove(milestone);
                output.WriteLine($"{milestone.Name,-24}{Milestone.Hours(visitor.Played),6} for {milestone.Due,-9}"
                    + $"   day {The.Day.day}, level {The.Stars.level}, {kills} kills");
                if (!milestone.IsOnTimeAt(visitor.Played))
                    off.Add(milestone.Name);
            }
        }
        output.WriteLine($"income a minute, hour by hour: {income.PerMinute}");
        var (wait, end) = novelties.LongestWait;
        output.WriteLine($"longest time without anything new: {Milestone.Hours(wait)}, until {end}");
        if (wait > LongestWait)
            throw new PlayException("Expected something new every half hour.", $"There was none for {Milestone.Hours(wait)}, until {end}.");
        if (off.Count > 0)
            throw new PlayException("Expected every milestone within a third of its time.", $"Too early or late: {string.Join(", ", off)}");
    }

    void Live()
    {
        // The calendar follows the hours of play, because the script plays them much faster.
        visitor.App.Calendar.Set(began + TimeSpan.FromDays(evenings) + TimeSpan.FromSeconds(visitor.Played - evenings * Evening));
        WatchTheDay();
        if (visitor.Played > (evenings + 1) * Evening)
        {
            GoToBed();
            return;
        }
        visitor.Stepped = CrashWhenDue;
        try
        {
            owner.DoNext();
        }
        catch (Crash)
        {
            visitor.Stepped = null;
            Recover();
        }
        catch (PlayException problem)
        {
            throw Stuck(problem.Message);
        }
        finally
        {
            visitor.Stepped = null;
        }
    }

    void WatchTheDay()
    {
        if (visitor.App.Log.Errors.FirstOrDefault() is { } error)
            throw Stuck($"The game logged an error: {error}");
        if (The.Day.day != day.Number)
        {
            day = (The.Day.day, visitor.Played);
        }
        else if (visitor.Played > day.Began + LongestDay)
            throw Stuck("Expected the day to end.");
    }

    void GoToBed()
    {
        visitor.Quit();
        visitor.App.Calendar.Skip(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(Evening));
        evenings++;
        visitor.ComeBack();
        visitor.WaitForStation();
        income.Listen();
    }

    /// <summary>Called after every frame, so a crash can interrupt anything.</summary>
    void CrashWhenDue()
    {
        if (visitor.Played > killAt)
            throw new Crash();
    }

    /// <summary>
    /// Starts the game again and plans the next crash. There are more in the first hour, when everything happens for the first time.
    /// </summary>
    void Recover()
    {
        visitor.LosePower();
        income.Listen();
        kills++;
        killAt = visitor.Played + luck.Between(0.5f, 1.5f) * (visitor.Played < 3600 ? 8 : 20) * 60;
    }

    PlayException Stuck(string expected) => new(expected, $"After {Milestone.Hours(visitor.Played)} and {kills} kills: " + string.Join("; ",
        "day clock cash level energy fuel tanker stock boxes crates hands shifts jobs lesson window state place target".Split(' ')
            .Select(fact => $"{fact}: {Facts.Read(visitor, fact)}")));
}
