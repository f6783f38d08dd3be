using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class AnimationTests : EngineTest
{
    readonly Node mila;
    readonly Animator animator;
    readonly Bones bones;

    public AnimationTests()
    {
        mila = app.Assets.Model("person_mila").Make().At(new(10, 0, 20), yaw: 90);
        animator = mila.Add(new Animator(app.Assets.Model("people_clips").Clips,
            new Motion("Idle", ("Walk", "Walk"), ("Offer", "Offer")),
            new Motion("Walk", ("!Walk", "Idle")),
            new Motion("Offer", ("", "Idle")) { Clip = "HoldOut", Loops = false }));
        scene.Add(mila);
        bones = mila.Get<Bones>()!;
    }

    void RunFor(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds * 50); i++)
            app.Step(0.02);
    }

    static void Near(Vector3 wanted, Vector3 found, float within) =>
        Assert.True(Vector3.Distance(wanted, found) <= within, $"wanted {wanted}, found {found}");

    [Fact]
    public void StatesFollowTheirTransitionsWithoutAWindow()
    {
        animator.Set("Walk", true);
        Assert.Equal("Walk", animator.State);
        RunFor(animator.Length * 3);

        animator.Set("Offer", true); // has no effect until the walk has ended
        Assert.Equal("Walk", animator.State);
        animator.Set("Walk", false);
        RunFor(0.1);
        Assert.Equal("Offer", animator.State);
        animator.Set("Offer", false);
        RunFor(animator.Length);
        Assert.Equal("Idle", animator.State);
    }

    // She looks east, so her right hand is on the south side.
    [Fact]
    public void FigureTakesThePosesOfItsClips()
    {
        RunFor(0.5);
        Near(new(10, 1.9f, 20), bones.Place("rig:Head"), 0.25f);
        Assert.True(bones.Place("rig:RightHand").Z < 19.8f);
        Assert.True(bones.Place("rig:LeftHand").Z > 20.2f);
        var atRest = bones.Place("rig:RightHand").X;
        animator.Play("Offer");
        RunFor(1);
        Assert.InRange(bones.Place("rig:RightHand").X - atRest, 0.3f, 0.7f);
    }

    // The skin has to follow the bones. In the rest pose, it doesn't move at all.
    [Fact]
    public void SkinFollowsTheBones()
    {
        var still = scene.Add(app.Assets.Model("person_theo").Make());
        foreach (var bone in still.InChildren<MeshView>().First(view => view.Pose != null).Pose!)
            Near(new(1, 2, 3), Vector3.Transform(new(1, 2, 3), bone), 0.001f);

        RunFor(0.5);
        bones.Turn("rig:Head", yaw: 0, pitch: 90); // face down: the crown goes where the nose was
        var view = mila.Part("Body").Get<MeshView>()!;
        var crown = Array.FindIndex(view.Mesh.Points, point => point.Y > 2.2f);
        var moved = Vector3.Transform(view.Mesh.Points[crown], view.Pose![view.Mesh.BoneWeights[crown].Bone0]);
        Assert.True(moved.Z > 0.4f && moved.Y < 1.9f, $"the crown went to {moved}");
    }

    [Fact]
    public void ClipsBlendWithoutAJump()
    {
        RunFor(0.5);
        animator.Play("Offer", 0.4f);
        var hand = bones.Place("rig:RightHand");
        for (var i = 0; i < 25; i++)
        {
            app.Step(0.02);
            var next = bones.Place("rig:RightHand");
            Near(hand, next, 0.08f);
            hand = next;
        }
    }

    sealed class Pointing(Bones bones, Vector3 goal) : Component
    {
        protected override void LateUpdate() => bones.Reach("rig:RightHand", goal, elbowWay: Vector3.UnitY);
    }

    [Fact]
    public void HandReachesAPointAndCarriesABag()
    {
        var goal = new Vector3(10.45f, 1.3f, 19.7f);
        mila.Add(new Pointing(bones, goal));
        var bag = new Node("Bag");
        bones.Hold(bag, "rig:RightHand");
        RunFor(1);
        Near(goal, bones.Place("rig:RightHand"), 0.005f);
        Near(goal, bag.WorldPosition, 0.005f);
        Assert.True(bones.Place("rig:RightForeArm").Y > (goal.Y + bones.Place("rig:RightArm").Y) / 2 + 0.05f, "the elbow hangs");

        bag.PickUpTo(scene);
        mila.Position = new(0, 0, 0);
        RunFor(0.1);
        Near(goal, bag.WorldPosition, 0.005f);
    }
}
