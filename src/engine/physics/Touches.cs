using Jitter2.Collision;

namespace Tollaven.Engine;

/// <summary>
/// Keeps track of what is inside the triggers with <see cref="Collider.Notices"/>, and calls TriggerEntered and TriggerLeft. Each entering
/// is followed by one leaving.
/// </summary>
sealed class Touches
{
    readonly record struct Change(Collider Trigger, Collider Other, bool Entered);

    readonly List<Collider> waiting = [];
    readonly List<Change> changes = [];

    /// <summary>Call this after a collider was moved or added.</summary>
    internal void CheckLater(Collider moved)
    {
        if (moved.willBeChecked)
            return;
        moved.willBeChecked = true;
        waiting.Add(moved);
    }

    internal void Update(Physics physics)
    {
        for (var i = 0; i < waiting.Count; i++)
        {
            var moved = waiting[i];
            moved.willBeChecked = false;
            if (moved.form?.RigidBody != null)
                Check(physics, moved);
        }
        waiting.Clear();
        ReportChanges();
    }

    void Check(Physics physics, Collider moved)
    {
        for (var i = moved.touching.Count - 1; i >= 0; i--)
        {
            if (!Touch(moved, moved.touching[i]))
                Separate(moved, moved.touching[i]);
        }
        foreach (var form in physics.Around(moved.Bounds))
        {
            var other = form.Owner;
            if (!moved.Notices && !other.Notices || other == moved || moved.touching.Contains(other))
                continue;
            // Colliders don't notice each other if neither has ever moved, or if both are carried by the same body or character.
            if (!moved.Travels && !other.Travels || moved.carrier != null && moved.carrier == other.carrier || !Touch(moved, other))
                continue;
            moved.touching.Add(other);
            other.touching.Add(moved);
            Note(moved, other, true);
        }
    }

    static bool Touch(Collider one, Collider other) =>
        one.form is { RigidBody: { } a } form && other.form is { RigidBody: { } b } &&
        NarrowPhase.Overlap(form, other.form, a.Orientation, b.Orientation, a.Position, b.Position);

    internal void SeparateAll(Collider gone)
    {
        while (gone.touching.Count > 0)
            Separate(gone, gone.touching[^1]);
    }

    void Separate(Collider one, Collider other)
    {
        one.touching.Remove(other);
        other.touching.Remove(one);
        Note(one, other, false);
    }

    void Note(Collider one, Collider other, bool entered)
    {
        if (one.Notices)
            Note(new(one, other, entered));
        if (other.Notices)
            Note(new(other, one, entered));
    }

    void Note(Change latest)
    {
        // If something leaves before its entering was reported, neither is reported.
        if (latest.Entered || !changes.Remove(latest with { Entered = true }))
            changes.Add(latest);
    }

    void ReportChanges()
    {
        var postponed = 0;
        while (changes.Count > postponed)
        {
            var next = changes[postponed];
            if (!next.Trigger.IsDestroyed && !next.Trigger.Node.IsActive)
            {
                postponed++; // until the trigger's node is active again
                continue;
            }
            changes.RemoveAt(postponed);
            if (next.Trigger.IsDestroyed)
                continue;
            Report(next.Trigger.Node, next);
            if (next.Trigger.carrier is { } carrier && carrier.Node != next.Trigger.Node)
                Report(carrier.Node, next);
        }
    }

    static void Report(Node node, Change change)
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            if (!component.IsLive)
                continue;
            try
            {
                if (change.Entered)
                    component.TriggerEntered(change.Other);
                else
                    component.TriggerLeft(change.Other);
            }
            catch (Exception problem)
            {
                Log.Here.Error($"{node.Path} {component.GetType().Name}.{(change.Entered ? "TriggerEntered" : "TriggerLeft")}", problem);
            }
        }
    }
}
