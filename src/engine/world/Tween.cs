using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Changes a value smoothly over time.</summary>
public sealed class Tween
{
    readonly Node node;
    readonly string property;
    readonly double seconds;
    readonly Action<float> set;
    double begin;
    int runs = 1;
    bool backAndForth;
    Ease ease = Engine.Ease.QuadOut;
    Action? then;

    internal Tween(Node node, string property, double seconds, Action<float> set)
    {
        this.node = node;
        this.property = property;
        this.seconds = seconds;
        this.set = set;
        begin = node.Clock.Now;
        var steps = node.App.World.Steps;
        steps.Replace(node, property);
        steps.Add(this);
    }

    public bool IsDone { get; private set; }

    public Tween Ease(Ease way)
    {
        ease = way;
        return this;
    }

    /// <summary>Delays the start by this many seconds.</summary>
    public Tween Wait(double time)
    {
        begin += time;
        return this;
    }

    /// <summary>Runs this many times in total, or forever if 0. With backAndForth, every second run goes backwards.</summary>
    public Tween Repeat(int times = 0, bool backAndForth = false)
    {
        (runs, this.backAndForth) = (times == 0 ? int.MaxValue : times, backAndForth);
        return this;
    }

    /// <summary>Calls the action when the tween reaches its end. It isn't called if the tween is stopped before.</summary>
    public Tween Then(Action action)
    {
        then += action;
        return this;
    }

    /// <summary>Ends the tween and leaves the value as it is now.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Jumps to the final value.</summary>
    public void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        Set(backAndForth && runs % 2 == 0 ? 0 : 1);
        then?.Invoke();
    }

    internal bool Changes(Node node, string property) => !IsDone && this.node == node && this.property == property;

    internal bool Step()
    {
        if (IsDone || node.IsDestroyed)
        {
            IsDone = true;
            return false;
        }
        var passed = node.Clock.Now - begin;
        if (passed < 0)
            return true;
        try
        {
            var run = seconds <= 0 ? runs : passed / seconds;
            if (run >= runs)
            {
                Finish();
                return false;
            }
            var share = (float)(run - Math.Floor(run));
            Set(ease.At(backAndForth && (long)run % 2 == 1 ? 1 - share : share));
        }
        catch (Exception problem)
        {
            Log.Here.Error($"{node.Path} {property}", problem);
            IsDone = true;
        }
        return !IsDone;
    }

    void Set(float share) => set(share);
}

public static class Tweens
{
    /// <summary>
    /// Calls <paramref name="set"/> in every frame with a value from 0 to 1. Replaces a running tween of the same node and property name.
    /// </summary>
    public static Tween Tween(this Node node, string property, double seconds, Action<float> set) => new(node, property, seconds, set);

    public static Tween MoveTo(this Node node, Vector3 goal, double seconds)
    {
        var from = node.Position;
        return node.Tween("place", seconds, t => node.Position = Vector3.Lerp(from, goal, t));
    }

    public static Tween TurnTo(this Node node, Quaternion goal, double seconds)
    {
        var from = node.Rotation;
        return node.Tween("turn", seconds, t => node.Rotation = Quaternion.Slerp(from, goal, t));
    }

    public static Tween ScaleTo(this Node node, Vector3 goal, double seconds)
    {
        var from = node.Scale;
        return node.Tween("scale", seconds, t => node.Scale = Vector3.Lerp(from, goal, t));
    }

    /// <summary>Makes the node pulse: it grows by this share of its size and swings back to normal.</summary>
    public static Tween Punch(this Node node, float by, double seconds)
    {
        var size = node.Scale;
        return node.Tween("punch", seconds, t => node.Scale = size * (1 + by * MathF.Sin(t * MathF.PI * 3) * (1 - t))).Ease(Ease.Linear);
    }
}
