using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The brush that appears where the player scrubs. It moves to and fro in time with its sound.</summary>
public sealed class CleaningBrush(Speaker rubbing) : Component
{
    const float StrokesPerSecond = 2; // the same as in the sound
    const float Reach = 0.2f;
    const double GrowTime = 0.15;

    /// <summary>Where the stick ends, relative to the camera: just below the visible part.</summary>
    static readonly Vector3 hand = new(0.42f, -0.5f, 0.6f);

    Vector3 place;
    double began;

    public static Node Make()
    {
        var brush = Game.App.Assets.Model("cleaning_brush").Make();
        brush.Active = false;
        var rubbing = brush.Add(Sounds.brush.MakeLoop());
        brush.Add(new CleaningBrush(rubbing));
        return brush;
    }

    public void Clean(Vector3 position)
    {
        var eye = The.Player.playerCamera.WorldPosition;
        place = position;
        Node.At(place, (place - eye).Yaw());
        Node.Active = true;
        began = Clock.Now;
        rubbing.Play();
        Node.Scale = new(0.01f);
        Node.ScaleTo(Vector3.One, GrowTime).Ease(Ease.BackOut);
    }

    public void Close()
    {
        rubbing.Stop();
        Node.ScaleTo(new(0.01f), GrowTime).Then(() => Node.Active = false);
    }

    protected override void Update()
    {
        if (!rubbing.IsPlaying)
            return;
        var stroke = MathF.Cos((float)(Clock.Now - began) * StrokesPerSecond * MathF.Tau);
        Node.Position = place + Node.Forward * (stroke * Reach) + Node.Right * (MathF.Sin((float)(Clock.Now - began) * 3) * Reach * 0.8f);
    }

    protected override void LateUpdate()
    {
        var stick = Node.Part("Stick");
        var way = The.Player.playerCamera.ToWorld(hand) - stick.WorldPosition;
        stick.WorldRotation = Geometry.Turn(way.Yaw(), way.Pitch());
        stick.Scale = new(1, 1, way.Length());
    }
}
