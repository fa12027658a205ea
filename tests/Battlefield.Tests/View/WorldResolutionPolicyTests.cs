using Battlefield.View;
using Engine.Graphics;

namespace Battlefield.Tests.View;

public sealed class WorldResolutionPolicyTests
{
    /// <summary>Each number stands for 1.25 seconds of frames that take this many milliseconds.</summary>
    [Theory]
    [InlineData(new[] { 90f }, .7f)]
    [InlineData(new[] { 51f, 31 }, 1)]
    [InlineData(new[] { 51f, 51 }, .85f)]
    [InlineData(new[] { 51f, 51, 51, 51 }, .7f)]
    [InlineData(new[] { 51f, 51, 51, 51, 51 }, 1)]
    [InlineData(new[] { 51f, 51, 51, 51, 51, 90, 90, 90 }, 1)]
    [InlineData(new[] { 90f, 85, 60 }, .5f)]
    public void The_resolution_is_lowered_only_while_that_helps(float[] stretches, float scale)
    {
        WorldResolutionPolicy policy = new(30);
        foreach (var milliseconds in stretches) Play(policy, milliseconds, 1);
        Assert.Equal(scale, policy.Scale);
    }

    [Fact]
    public void After_a_calm_stretch_the_resolution_rises_again_unless_that_was_too_slow()
    {
        WorldResolutionPolicy policy = new(60);
        Play(policy, 45, 1);
        Assert.Equal(.7f, policy.Scale);
        Play(policy, 16, 12);
        Assert.Equal(.85f, policy.Scale);
        Play(policy, 30, 1);
        Assert.Equal(.7f, policy.Scale);
        Play(policy, 16, 15);
        Assert.Equal(.7f, policy.Scale);
        Play(policy, 9, 1);
        Assert.Equal(.85f, policy.Scale);
        policy.Observe(float.NaN);
        policy.Observe(-1);
        Assert.Throws<ArgumentOutOfRangeException>(() => new WorldResolutionPolicy(0));
    }

    [Fact]
    public void Things_keep_their_forms_until_a_lower_resolution_has_been_of_use()
    {
        WorldResolutionPolicy policy = new(30);
        for (var stretch = 0; stretch < 60; stretch++)
        {
            Play(policy, 66, 1);
            Assert.Equal(1, policy.DetailScale);
        }
        policy = new(30);
        Play(policy, 66, 2);
        Assert.Equal((.85f, 1), (policy.Scale, policy.DetailScale));
        Play(policy, 40, 1);
        Assert.Equal((.85f, .85f), (policy.Scale, policy.DetailScale));
        // A finer resolution is tried together with the forms that it needs, or it would be too slow as soon as they appear.
        for (var stretch = 0; stretch < 20 && policy.Scale < 1; stretch++) Play(policy, 30, 1);
        Assert.Equal((1, 1), (policy.Scale, policy.DetailScale));
    }

    /// <summary>Frames that last as long as the screen shows them are as quick as they can be.</summary>
    [Theory]
    [InlineData(45)]
    [InlineData(50)]
    public void On_a_slow_screen_the_resolution_falls_only_for_slower_frames_and_rises_again(int refreshRate)
    {
        Screen.RefreshRate = refreshRate;
        try
        {
            var refresh = 1000f / refreshRate;
            WorldResolutionPolicy policy = new(60);
            Play(policy, refresh, 5);
            Assert.Equal(1, policy.Scale);
            Play(policy, refresh * 2, 2);
            Assert.Equal(.85f, policy.Scale);
            Play(policy, refresh, 15);
            Assert.Equal(1, policy.Scale);
        }
        finally
        {
            Screen.RefreshRate = 0;
        }
    }

    private static void Play(WorldResolutionPolicy policy, float milliseconds, int stretches)
    {
        for (var stretch = 0; stretch < stretches; stretch++)
            for (var passed = 0f; passed < 1250; passed += milliseconds) policy.Observe(milliseconds / 1000);
    }
}
