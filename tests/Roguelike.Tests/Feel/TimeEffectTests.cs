using Engine;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class TimeEffectTests : FeelScene
{
    [Fact]
    public void The_game_stays_paused_until_the_last_reason_is_gone()
    {
        GameTime.Base = 2;
        GameTime.Hold("pause", true);
        GameTime.Hold("pause", true);
        GameTime.Hold("boons", true);
        GameTime.Hold("pause", false);
        Assert.Equal(0, Clock.Scale);
        GameTime.Hold("boons", false);
        Assert.Equal(2, Clock.Scale);
    }

    [Fact]
    public void Overlapping_hitstops_end_with_the_latest_and_are_never_shortened()
    {
        GameFeel.Hitstop(.07f);
        Pass(.05f);
        GameFeel.Hitstop(.12f);
        GameFeel.Hitstop(.01f);
        Pass(.11f);
        Assert.Equal(.05f, GameTime.Feel);
        Pass(.02f);
        Assert.Equal(1, GameTime.Feel);
    }

    [Fact]
    public void Slow_motion_ends_a_hitstop_and_prevents_others()
    {
        GameFeel.Hitstop(.5f);
        GameFeel.WaveClearSlomo();
        Assert.Equal(.3f, GameTime.Feel);
        GameFeel.Hitstop(.5f);
        Pass(.44f);
        Assert.Equal(.3f, GameTime.Feel);
        Pass(.3f);
        Assert.InRange(GameTime.Feel, .5f, .99f);
        Pass(.3f);
        Assert.Equal(1, GameTime.Feel);
    }

    [Fact]
    public void A_pause_stops_the_game_but_not_the_end_of_a_hitstop()
    {
        GameFeel.Hitstop(.1f);
        GameTime.Hold("pause", true);
        Pass(.2f);
        Assert.Equal(0, Clock.Scale);
        GameTime.Hold("pause", false);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void Nothing_touches_the_clock_while_time_effects_are_suppressed()
    {
        GameFeel.SuppressTimeEffects = true;
        GameFeel.Hitstop(.1f);
        GameFeel.WaveClearSlomo();
        Assert.Equal(1, GameTime.Feel);
    }
}
