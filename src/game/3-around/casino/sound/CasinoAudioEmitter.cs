using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays the sounds of one game: its current cue and, at the roulette table, the ball.</summary>
public sealed class CasinoAudioEmitter : Component
{
    const float FirstTick = 0.79f, LastTick = 0.975f; // shares of the spin

    readonly Chance rollRandom = Game.App.Random("roulette sounds");
    Speaker? cueSource, rollSource, tickSource;
    float nextTick;
    int tickIndex;

    public void Play(Sound cue)
    {
        cueSource?.Stop();
        cueSource = cue.Play();
    }

    public void Stop()
    {
        cueSource?.Stop();
        EndRoll(landed: false);
    }

    protected override void Disabled() => Stop();

    public void BeginRoll()
    {
        EndRoll(landed: false);
        rollSource ??= Add(new Node("Roulette ball rolling") { Position = new(0, 1, 0) }).Add(Sounds.rouletteRoll.MakeLoop());
        (nextTick, tickIndex) = (FirstTick, rollRandom.Whole(0, Sounds.rouletteTicks.Length));
        rollSource.Volume = 0;
        rollSource.Play();
    }

    /// <summary>Call this in every frame of a spin. The rolling fades in and out, then the ball rattles over the pockets.</summary>
    /// <param name="progress">The share of the spin that is over.</param>
    /// <param name="elapsed">Seconds since the spin began.</param>
    public void Roll(float progress, float elapsed)
    {
        if (rollSource == null)
            return;
        var swell = Geometry.Smooth(Math.Clamp(elapsed / 0.18f, 0, 1));
        var gone = Geometry.Smooth(Math.Clamp((progress - 0.45f) / 0.35f, 0, 1));
        rollSource.Volume = Sounds.rouletteRoll.Volume * swell * (1 - gone);
        if (progress > LastTick || progress < nextTick)
            return;
        nextTick = progress + rollRandom.Between(0.055f, 0.08f);
        tickSource = Sounds.rouletteTicks[tickIndex++ % Sounds.rouletteTicks.Length].Play(rollSource.Node.WorldPosition);
        tickSource.Volume *= 1 - 0.35f * progress;
    }

    public void EndRoll(bool landed)
    {
        rollSource?.Stop();
        tickSource?.Stop();
        if (landed && rollSource != null)
            tickSource = Sounds.roulettePocket.Play(rollSource.Node.WorldPosition);
    }
}
