using Engine;
using Engine.Graphics;
using Roguelike.World;

namespace Roguelike.Tests.World;

public sealed class QualityGovernorTests : BudgetScene
{
    private readonly QualityGovernor governor;
    private double now = Clock.RealNow;

    public QualityGovernorTests()
    {
        QualityGovernor.ForgetProbes();
        governor = Eye.Add<QualityGovernor>();
    }

    [Theory]
    [InlineData(1, 20, 2)]
    [InlineData(1, 35, 3)]
    [InlineData(2, 35, 3)]
    [InlineData(1, 17, 1)]
    public void Slow_frames_lower_the_picture_quality(int from, float milliseconds, int to)
    {
        RenderBudget.SetLevel(from, "test");
        Play(7.2f, milliseconds);
        Assert.Equal(to, RenderBudget.Level);
    }

    [Fact]
    public void A_few_long_frames_do_not_change_the_quality()
    {
        RenderBudget.SetLevel(1, "test");
        for (var i = 0; i < 40; i++)
        {
            Play(.3f, 12);
            Play(.05f, 50);
        }
        Assert.Equal(1, RenderBudget.Level);
    }

    [Fact]
    public void Fast_frames_raise_the_picture_quality_but_not_soon_after_a_change()
    {
        RenderBudget.SetLevel(2, "test");
        Play(29, 10);
        Assert.Equal(2, RenderBudget.Level);
        Play(4, 10);
        Assert.Equal(1, RenderBudget.Level);
        Play(25, 10);
        Assert.Equal(1, RenderBudget.Level);
    }

    /// <summary>
    /// A screen shows each frame for whole refreshes. One of 60 a second turns slightly slow frames into very slow ones, and one of 144 a
    /// second quick frames into slow ones, so that the quality went up and down twice a minute.
    /// </summary>
    [Theory]
    [InlineData(67, 16.7f, 20)]
    [InlineData(67, 16.7f, 33.3f)]
    [InlineData(32, 13.9f, 20.8f)]
    public void A_failed_rise_in_quality_is_taken_back_and_the_next_try_waits_twice_as_long(
        float secondsToFirstTry, float milliseconds, float millisecondsAbove)
    {
        RenderBudget.SetLevel(2, "test");
        Play(secondsToFirstTry, milliseconds);
        Assert.Equal(1, RenderBudget.Level);
        Play(4.8f, millisecondsAbove);
        Assert.Equal(2, RenderBudget.Level);
        Play(100, milliseconds);
        Assert.Equal(2, RenderBudget.Level);
        Play(30, milliseconds);
        Assert.Equal(1, RenderBudget.Level);
    }

    /// <summary>After a failed try of the best level, 20 s with another busy program cost half an hour at the lowest one.</summary>
    [Theory]
    [InlineData(32, 13.9f)]
    [InlineData(67, 16.7f)]
    public void A_card_that_was_busy_returns_to_the_quality_below_the_one_that_has_failed(float secondsToFirstTry, float milliseconds)
    {
        RenderBudget.SetLevel(1, "test");
        Play(secondsToFirstTry, milliseconds);
        Assert.Equal(0, RenderBudget.Level);
        Play(4.8f, 33.3f);
        Assert.Equal(1, RenderBudget.Level);
        Play(20, 50);
        Assert.Equal(RenderBudget.Cheapest, RenderBudget.Level);
        Play(150, milliseconds);
        Assert.Equal(1, RenderBudget.Level);
    }

    /// <summary>A screen with 50 frames a second, and a driver that draws no more than 30 to save power.</summary>
    [Theory]
    [InlineData(50, 20)]
    [InlineData(60, 33.3f)]
    public void A_capped_frame_rate_doesnt_lower_the_quality(float refreshRate, float milliseconds)
    {
        Screen.RefreshRate = refreshRate;
        RenderBudget.SetLevel(0, "test");
        Play(40, milliseconds);
        Assert.Equal(0, RenderBudget.Level);
        Play(60, milliseconds);
        Assert.Equal(0, RenderBudget.Level);
        Play(8, 1.5f * milliseconds);
        Assert.NotEqual(0, RenderBudget.Level);
        Screen.RefreshRate = 0;
    }

    /// <summary>In a fight that is too slow at every quality, frames last as long as if something else held them to that pace.</summary>
    [Theory]
    [InlineData(50, 20)]
    [InlineData(60, 16.7f)]
    public void A_frame_rate_counts_as_capped_only_until_frames_are_as_quick_as_the_screen(float refreshRate, float milliseconds)
    {
        Screen.RefreshRate = refreshRate;
        RenderBudget.SetLevel(0, "test");
        Play(40, 2 * milliseconds);
        Assert.Equal(0, RenderBudget.Level);
        Play(10, milliseconds);
        Play(8, 2 * milliseconds);
        Assert.NotEqual(0, RenderBudget.Level);
        Screen.RefreshRate = 0;
    }

    /// <summary>A shared run goes on meanwhile.</summary>
    [Fact]
    public void Slow_frames_while_the_player_is_at_another_window_dont_lower_the_quality()
    {
        RenderBudget.SetLevel(0, "test");
        Screen.HasFocus = false;
        Play(12, 50);
        Screen.HasFocus = true;
        Play(2, 50);
        Assert.Equal(0, RenderBudget.Level);
    }

    [Fact]
    public void A_machine_that_slept_keeps_its_quality()
    {
        RenderBudget.SetLevel(0, "test");
        Play(7, 12);
        Play(1, 20_000);
        Play(7, 12);
        Assert.Equal(0, RenderBudget.Level);
    }

    /// <summary>
    /// A frame that misses one refresh of the screen lasts for two. At high quality most frames do so, at low quality only some.
    /// </summary>
    [Fact]
    public void A_graphics_card_that_is_often_too_slow_stays_at_low_quality()
    {
        Play(6, 33.3f);
        for (var i = 0; i < 300; i++)
        {
            Play(.08f, 16.7f);
            Play(.03f, 33.3f);
        }
        Assert.Equal(RenderBudget.Cheapest, RenderBudget.Level);
    }

    private void Play(float seconds, float milliseconds)
    {
        var end = now + seconds;
        while (now < end) governor.RecordFrame(now += milliseconds / 1000, milliseconds / 1000);
    }
}
