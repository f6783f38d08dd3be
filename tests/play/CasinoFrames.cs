using System.Diagnostics;
using System.Numerics;

namespace Tollaven.Play;

/// <summary>What the casino costs: the way there, a stroll through the full room, and the memory that many visits leave.</summary>
static class CasinoFrames
{
    const int Visits = 20;

    /// <summary>From the arrival past the machines to the bar, into the salon, and back to where the whole hall is in view.</summary>
    static readonly Vector3[] stroll = [new(0, 0, 5), new(5, 0, -1), new(0, 0, -4), new(-6, 0, 7), new(-14, 0, 6), new(-2, 0, 6.5f)];

    public static IEnumerable<(string Name, string Value)> Measure(Visitor visitor)
    {
        List<double> frames = [];
        string Spread(Action doing)
        {
            frames.Clear();
            visitor.Stepped = () => frames.Add(visitor.App.Times.Whole);
            doing();
            visitor.Stepped = null;
            frames.Sort();
            return $"{frames[frames.Count / 2],5:0.0} ms   95th percentile {frames[frames.Count * 95 / 100]:0.0}, worst {frames[^1]:0.0}";
        }

        (visitor.App.ShowsFrames, visitor.App.LoadingSlice) = (true, TimeSpan.FromMilliseconds(8));
        yield return ("on the way to the casino", Spread(() => Travel(visitor, exit: false)));
        yield return ("the full casino, on arrival", Spread(() => visitor.Wait(4)));
        var room = Place.Current!.Node;
        yield return ("a stroll through it", Spread(() => Array.ForEach(stroll, stop => visitor.WalkTo(room.ToWorld(stop), near: 1))));
        yield return ("on the way back", Spread(() => Travel(visitor, exit: true)));

        var first = Memory();
        for (var i = 1; i < Visits; i++)
        {
            Travel(visitor, exit: false);
            Travel(visitor, exit: true);
        }
        yield return ($"memory after 1 and {Visits} visits", $"{first}; {Memory()}");
    }

    static void Travel(Visitor visitor, bool exit)
    {
        CasinoSceneTravel.Travel(exit);
        if (!visitor.Until(() => !CasinoSceneTravel.IsTravelling, 600) || CasinoSceneTravel.IsInside == exit)
            throw new PlayException("The journey did not end.", string.Join('\n', visitor.App.Log.Errors));
    }

    static string Memory()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        return $"{GC.GetTotalMemory(true) >> 20} of {Process.GetCurrentProcess().WorkingSet64 >> 20} MB";
    }
}
