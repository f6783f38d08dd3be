using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Turns the wheel and moves the ball so that it ends in the pocket of a given number. The number is decided elsewhere.</summary>
public sealed class RouletteWheelRig : Component
{
    const double SpinDuration = 7;
    const float LeavesRim = 0.73f; // share of SpinDuration

    readonly Node rotor, ball;
    readonly Node[] pockets;
    readonly Vector3 onRim;
    Tween? ambient;

    /// <param name="table">Its node "Ball orbit" must have the same centre as its "Rotor", and must not turn.</param>
    public RouletteWheelRig(Node table)
    {
        rotor = table.Part("Rotor");
        ball = table.Part("Ball orbit/Ball");
        pockets = [.. Enumerable.Range(0, RouletteBets.Pockets).Select(number => rotor.Part($"Pocket {number}"))];
        onRim = ball.Position;
        rotor.Add(RoulettePrint.WheelNumbers(pockets));
    }

    public bool IsSpinning { get; private set; }

    public IEnumerator<Wait> SpinTo(int number)
    {
        CancelAmbientSpin();
        var (pocket, start) = (pockets[number].Position, rotor.Rotation.Yaw());
        var rotorTurn = 1080 + App.Random("roulette wheel").Between(0, 360);
        // The ball makes six rounds against the rotor's direction, and then the part of a seventh that brings it over its pocket.
        var ballTurn = -2160 - (Geometry.AngleTo(start + rotorTurn + pocket.Yaw(), onRim.Yaw()) + 360) % 360;
        var audio = CasinoAudio.For(Node);
        IsSpinning = true;
        audio.BeginRoll();
        var spin = rotor.Tween("spin", SpinDuration, t =>
        {
            var turned = Ease.CubicOut.At(t);
            var settled = Geometry.Smooth(Math.Clamp((t - LeavesRim) / (1 - LeavesRim), 0, 1));
            var hop = MathF.Abs(MathF.Sin(75 * t)) * 0.009f * settled * (1 - settled);
            var place = new Vector3(0, Geometry.Lerp(onRim.Y, pocket.Y, settled) + hop,
                Geometry.Lerp(onRim.Flat().Length(), pocket.Flat().Length(), settled));
            rotor.Rotation = Geometry.Turn(start + rotorTurn * turned);
            ball.Position = Vector3.Transform(place, Geometry.Turn(onRim.Yaw() + ballTurn * turned));
            audio.Roll(t, t * (float)SpinDuration);
        }).Ease(Ease.Linear);
        try
        {
            yield return Wait.For(spin);
        }
        finally
        {
            audio.EndRoll(landed: spin.IsDone);
            if (!spin.IsDone)
                ball.Position = onRim;
            spin.Stop();
            IsSpinning = false;
        }
    }

    /// <summary>
    /// Spins the wheel silently, for a guest's bet. Wheel and ball make whole turns, so they end where they began. Does nothing while the
    /// wheel is already spinning: the guest has then bet on that spin.
    /// </summary>
    public void BeginAmbientSpin(float duration)
    {
        if (IsSpinning || ambient is { IsDone: false })
            return;
        var (turn, place) = (rotor.Rotation, ball.Position);
        ambient = rotor.Tween("spin", Math.Max(1, duration), turned =>
        {
            rotor.Rotation = Geometry.Turn(720 * turned % 360) * turn;
            ball.Position = Vector3.Transform(place, Geometry.Turn(-1080 * turned % 360));
        }).Ease(Ease.CubicOut);
    }

    public void CancelAmbientSpin() => ambient?.Finish();
}
