using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows that a worker is asleep, with a sleep mask, letters that rise above the head, and a little snoring.</summary>
public sealed class WorkerSleepIndicator(Bones bones) : Component
{
    const float Breath = 5, Rise = 0.95f; // seconds, metres
    const float SeenWithin = 18;

    readonly Node[] letters = new Node[3];
    Node mask = null!;
    float phase;

    protected override void Created()
    {
        for (var i = 0; i < letters.Length; i++)
            letters[i] = Node.Add(App.Assets.Model("sleep_letter").Make());
        bones.Hold(mask = App.Assets.Model("sleep_mask").Make(), "rig:Head");
    }

    protected override void Enabled()
    {
        mask.Active = true;
        phase = Node.Id * 0.37f % 1; // workers shouldn't snore in time with each other
    }

    protected override void Disabled() => mask.Active = false;

    protected override void LateUpdate()
    {
        var eye = App.Look.Camera.Place;
        if (Vector3.Distance(eye, Node.WorldPosition) > SeenWithin)
            return;
        var head = bones.Place("rig:Head") + new Vector3(0, 0.35f, 0);
        if ((phase += Clock.Delta / Breath) >= 1)
        {
            phase--;
            Sounds.snore.Play(head, 0.85f + Node.Id % 5 * 0.08f);
        }
        for (var i = 0; i < letters.Length; i++)
        {
            var age = (phase * 2 + (float)i / letters.Length) % 1;
            var facing = Geometry.Turn((eye - head).Yaw(), 0, 14 * MathF.Sin(age * 5 + i));
            letters[i].WorldPosition = head + Vector3.UnitY * age * Rise + facing.Right() * (0.1f * MathF.Sin(age * 7) - 0.25f * age);
            letters[i].WorldRotation = facing;
            letters[i].Scale = new(MathF.Max(0.01f, MathF.Min(0.25f + age, MathF.Min(6 * age, 5 * (1 - age)))));
        }
    }
}
