using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Makes a person lean away while they squeeze past the player. While they walk through the player, they and what they carry are invisible.
/// </summary>
public sealed class PersonalSpace(Bones bones) : Component
{
    const float LeanDistance = 1.35f, TouchDistance = 0.6f; // metres from the camera
    const float MostLean = 26;
    const float AboveNeck = 0.2f;

    readonly List<MeshView> hidden = [];

    protected override void LateUpdate()
    {
        var size = The.Player.player.Scale.Y; // in the casino everybody is smaller
        var eye = App.Look.Camera.Place;
        // The head of a seated person is lower. Further away, this doesn't matter.
        var head = Vector3.Distance(Node.WorldPosition, eye) < 4 ? bones.Place("rig:Head") : Node.WorldPosition;
        var away = head + new Vector3(0, AboveNeck * size, 0) - eye;
        var distance = away.Length() / size;
        if (distance > TouchDistance)
            Show();
        else if (hidden.Count == 0)
            Hide();
        if (distance >= LeanDistance || away.Flat().LengthSquared() < 0.01f)
            return;
        var lean = MostLean * MathF.Min((LeanDistance - distance) / (LeanDistance - TouchDistance), 1);
        var axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, away));
        bones.Swing("rig:Spine", Quaternion.CreateFromAxisAngle(axis, lean * Geometry.Degrees));
    }

    void Hide()
    {
        hidden.AddRange(Node.InChildren<MeshView>().Where(static view => view.Visible));
        hidden.ForEach(static view => view.Visible = false);
    }

    // This includes what the person has put down meanwhile.
    void Show()
    {
        hidden.ForEach(static view => view.Visible = true);
        hidden.Clear();
    }
}
