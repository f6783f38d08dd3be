namespace Tollaven.Engine;

/// <summary>All animated figures.</summary>
public sealed class Figures
{
    readonly List<Animator> animators = [];
    readonly List<Bones> bones = [];

    internal void Add(Animator animator)
    {
        if (!animators.Contains(animator))
            animators.Add(animator);
    }

    internal void Add(Bones figure) => bones.Add(figure);
    internal void Remove(Bones figure) => bones.Remove(figure);

    internal void Animate()
    {
        animators.RemoveAll(animator => !animator.IsLive);
        foreach (var animator in animators)
            animator.Advance();
        foreach (var figure in bones)
            figure.Begin();
    }

    /// <summary>Moves held things along with the bones, after LateUpdate has changed those.</summary>
    internal void Settle()
    {
        foreach (var figure in bones)
            figure.CarryHeld();
    }
}
