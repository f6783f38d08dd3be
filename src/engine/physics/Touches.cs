using Jitter2.Collision;

namespace Tollaven.Engine;

/// <summary>Who is in which trigger, and who has still to be told. Every "entered" is followed by one "left".</summary>
sealed class Touches
{
    readonly record struct News(Collider Trigger, Collider Other, bool Entered);

    readonly List<Collider> stirred = [];
    readonly List<News> news = [];

    /// <summary>This collider was moved, or has just come.</summary>
    internal void Stir(Collider moved)
    {
        if (moved.stirred)
            return;
        moved.stirred = true;
        stirred.Add(moved);
    }

    internal void Update(Physics physics)
    {
        for (var i = 0; i < stirred.Count; i++)
        {
            var moved = stirred[i];
            moved.stirred = false;
            if (moved.form?.RigidBody != null)
                Check(physics, moved);
        }
        stirred.Clear();
        Tell();
    }

    void Check(Physics physics, Collider moved)
    {
        for (var i = moved.touching.Count - 1; i >= 0; i--)
        {
            if (!Touch(moved, moved.touching[i]))
                Part(moved, moved.touching[i]);
        }
        foreach (var form in physics.Around(moved.Bounds))
        {
            var other = form.Owner;
            if (!moved.Trigger && !other.Trigger || other == moved || moved.touching.Contains(other))
                continue;
            // Two things that have always stood there take no notice of each other.
            if (!moved.Travels && !other.Travels || moved.carrier != null && moved.carrier == other.carrier || !Touch(moved, other))
                continue;
            moved.touching.Add(other);
            other.touching.Add(moved);
            Report(moved, other, true);
        }
    }

    static bool Touch(Collider one, Collider other) =>
        one.form is { RigidBody: { } a } form && other.form is { RigidBody: { } b } &&
        NarrowPhase.Overlap(form, other.form, a.Orientation, b.Orientation, a.Position, b.Position);

    internal void PartAll(Collider gone)
    {
        while (gone.touching.Count > 0)
            Part(gone, gone.touching[^1]);
    }

    void Part(Collider one, Collider other)
    {
        one.touching.Remove(other);
        other.touching.Remove(one);
        Report(one, other, false);
    }

    void Report(Collider one, Collider other, bool entered)
    {
        if (one.Trigger)
            Report(new(one, other, entered));
        if (other.Trigger)
            Report(new(other, one, entered));
    }

    void Report(News latest)
    {
        // Whoever is gone before his coming was told never came.
        if (latest.Entered || !news.Remove(latest with { Entered = true }))
            news.Add(latest);
    }

    void Tell()
    {
        var asleep = 0;
        while (news.Count > asleep)
        {
            var next = news[asleep];
            if (!next.Trigger.IsDestroyed && !next.Trigger.Node.IsActive)
            {
                asleep++; // hears of it when it wakes
                continue;
            }
            news.RemoveAt(asleep);
            if (next.Trigger.IsDestroyed)
                continue;
            Tell(next.Trigger.Node, next);
            if (next.Trigger.carrier is { } carrier && carrier.Node != next.Trigger.Node)
                Tell(carrier.Node, next);
        }
    }

    static void Tell(Node node, News news)
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            if (!component.IsLive)
                continue;
            try
            {
                if (news.Entered)
                    component.TriggerEntered(news.Other);
                else
                    component.TriggerLeft(news.Other);
            }
            catch (Exception problem)
            {
                Log.Here.Error($"{node.Path} {component.GetType().Name}.{(news.Entered ? "TriggerEntered" : "TriggerLeft")}", problem);
            }
        }
    }
}
