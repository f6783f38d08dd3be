using Tollaven.Engine;
using static System.MathF;

namespace Tollaven;

/// <summary>The animations of the VIP window. They depend on the time and on how long the window has been open.</summary>
sealed class VipWindowFx : Component
{
    const float Entrance = 0.45f, ShadeTime = 0.2f, PopTime = 0.35f;

    readonly List<Action> poses = [];
    double openedAt;
    float now, age;

    protected override void Enabled() => openedAt = App.Real.Now;

    protected override void LateUpdate()
    {
        now = (float)App.Real.Now;
        age = (float)(App.Real.Now - openedAt);
        foreach (var pose in poses)
            pose();
    }

    float Share(float delay, float seconds) => Math.Clamp((age - delay) / seconds, 0, 1);
    float Wave(float period, float phase) => Sin(Tau * (now / period + phase));

    public void Bind(Element content, Element shade) => poses.Add(() =>
    {
        content.Zoom = 0.8f + 0.2f * Ease.BackOut.At(Share(0, Entrance));
        shade.Opacity = Share(0, ShadeTime);
    });

    public void SetBadge(Element badge) => poses.Add(() => badge.Angle = 18 * Exp(-3.2f * age) * Cos(9 * age) - 2.2f * Sin(1.7f * now));

    public void SetPulse(Element element, Func<bool> when) =>
        poses.Add(() => element.Zoom = when() ? 1 + 0.035f * (0.5f * Sin(5 * now) + 0.5f) : 1);

    public void AddPop(Element element, float delay) => poses.Add(() => element.Zoom = Ease.BackOut.At(Share(delay, PopTime)));

    public void AddBreath(Element element, float depth, float period, float phase) =>
        poses.Add(() => element.Opacity = 1 - depth + depth * (0.5f * Wave(period, phase) + 0.5f));

    public void AddBob(Element element, float height, float period, float phase) =>
        poses.Add(() => element.Position = new(0, -height * Wave(period, phase), 0));

    /// <summary>Moves an element from left to right once per period.</summary>
    /// <param name="reach">Distance from the middle to both ends.</param>
    /// <param name="travel">Seconds for the movement. For the rest of the period, the element stays at the right end.</param>
    public void AddSweep(Element element, float reach, float period, float travel, float delay) =>
        poses.Add(() => element.Position = new(reach * (2 * Min((delay + now) % period / travel, 1) - 1), 0, 0));

    public void AddSparkle(Element element, float period, float phase) => poses.Add(() =>
    {
        element.Zoom = Pow(Max(0, Wave(period, phase)), 2);
        element.Angle = -(40 * now + 90 * phase) % 360;
    });
}
