using System.Numerics;
using Engine.Animation;

namespace Engine.Tests.Animation;

/// <summary>
/// A body of two bones whose height tells which clip plays: at 0 it is idle, and each other clip rises by 1 from a height of its own.
/// </summary>
public sealed class AnimatorTests : IDisposable
{
    private static readonly string[] Bones = ["Hips", "Head"];

    private readonly SceneObject body = new("body");
    private readonly Transform hips, head;
    private readonly Animator animator;

    public AnimatorTests()
    {
        (Clock.FixedFrameSeconds, Clock.Scale) = (.1f, 1);
        hips = new SceneObject("Hips", body.Transform).Transform;
        head = new SceneObject("Head", hips).Transform;
        animator = body.Add<Animator>();
        animator.Animations = new(Bones)
        {
            States = new() { ["Idle"] = Clip("Idle", 0, 0, true), ["Strike"] = Clip("Strike", 10, 1), ["Dodge"] = Clip("Dodge", 20, 1) },
            Gaits = [Clip("Walk", 30, 1, true), Clip("Run", 40, 1, true)],
            UpperBodyMask = [false, true],
        };
    }

    public void Dispose()
    {
        Clock.Scale = 1;
        body.DestroyNow();
    }

    [Fact]
    public void Animators_still_pose_their_bones_while_the_game_is_paused()
    {
        animator.SetClipTime("Strike", .5f);
        animator.CrossFade("Strike", 0);
        Game.Step();
        Clock.Scale = 0;
        hips.LocalPosition = new(9, 9, 9);
        animator.SetClipTime("Strike", .75f);
        Game.Step();
        Assert.Equal(new(0, 10.75f, 0), hips.LocalPosition);
    }

    [Fact]
    public void A_fade_that_is_broken_off_goes_on_from_the_pose_that_was_shown()
    {
        Game.Step();
        animator.CrossFade("Strike", .4f);
        for (var i = 0; i < 2; i++) Game.Step();
        var shown = hips.LocalPosition.Y;
        Assert.Equal(5, shown, .01f);
        animator.CrossFade("Dodge", .4f);
        Clock.Scale = 0;
        Game.Step();
        Assert.Equal(shown, hips.LocalPosition.Y, .01f);
        Clock.Scale = 1;
        for (var i = 0; i < 2; i++) Game.Step();
        Assert.Equal((shown + 20) / 2, hips.LocalPosition.Y, .01f);
        for (var i = 0; i < 2; i++) Game.Step();
        Assert.Equal(20, hips.LocalPosition.Y, .01f);
    }

    [Fact]
    public void An_action_that_follows_on_itself_fades_from_where_it_was()
    {
        animator.CrossFade("Strike", 0);
        animator.SetClipTime("Strike", 1);
        Game.Step();
        animator.SetClipTime("Strike", 0);
        animator.CrossFade("Strike", .2f);
        Game.Step();
        Assert.Equal(10.5f, hips.LocalPosition.Y, .01f);
    }

    [Fact]
    public void A_new_animator_shows_the_last_requested_state_at_once()
    {
        animator.CrossFade("Move", .3f);
        animator.CrossFade("Dodge", .3f);
        Game.Step();
        Assert.Equal(new(0, 20, 0), hips.LocalPosition);
        Assert.Equal(1, hips.LocalRotation.Length(), 1e-5f);
    }

    /// <summary>
    /// Men who followed their leader and stopped with him breathed and swayed as one. Once they no longer did, they leaned on their swords
    /// between two blows, as in the middle of a long wait.
    /// </summary>
    [Theory]
    [InlineData("Move", 1, .3f, .4f)]
    [InlineData("Move", 24, .8f, .08f)]
    [InlineData("Strike", 1, .3f, .1f)]
    public void A_body_that_stops_or_sets_out_begins_at_a_moment_of_its_own(string before, float clipSeconds, float share, float height)
    {
        animator.Animations = new(Bones)
        {
            States = new() { ["Idle"] = Clip("Idle", 0, 1, true, clipSeconds) }, Gaits = [Clip("Walk", 30, 1, true)],
        };
        animator.StartAt(share);
        animator.CrossFade(before, 0);
        for (var i = 0; i < 3; i++) Game.Step();
        animator.CrossFade("Idle", 0);
        Game.Step();
        Assert.Equal(height, hips.LocalPosition.Y, .01f);
        animator.CrossFade("Move", 0);
        Game.Step();
        Assert.Equal(30.1f + height + share, hips.LocalPosition.Y, .01f);
    }

    [Fact]
    public void The_upper_half_acts_while_the_legs_walk_between_two_gaits()
    {
        (animator.MoveSpeed, animator.MoveRate) = (.5f, 2);
        animator.CrossFade("Move", 0);
        animator.SetClipTime("Strike", .25f);
        animator.CrossFade("Strike", 0, 1);
        animator.SetLayerWeight(1, .5f);
        Game.Step();
        Assert.Equal(35.2f, hips.LocalPosition.Y, .01f);
        Assert.Equal((35.2f + 10.25f) / 2, head.LocalPosition.Y, .01f);
    }

    private static AnimationClip Clip(string name, float floor, float rise, bool loops = false, float seconds = 1)
    {
        BonePose low = new(new(0, floor, 0), Quaternion.Identity), high = new(new(0, floor + rise, 0), Quaternion.Identity);
        return new(name, seconds, loops, [0, 1], [low, low, high, high]);
    }
}
