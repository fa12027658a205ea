namespace Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly SceneObject actor = new("actor");
    private readonly List<string> lines = [];

    public RoutineTests()
    {
        Clock.FixedFrameSeconds = .1f;
        Clock.Scale = 1;
        actor.Add<Actor>();
    }

    private Actor Runner => actor.Get<Actor>()!;

    public void Dispose()
    {
        Clock.Scale = 1;
        if (actor != null) actor.DestroyNow();
    }

    [Fact]
    public void Routines_run_at_once_up_to_the_first_wait_and_nested_ones_cost_no_frame()
    {
        Runner.Run(Outer());
        Assert.Equal(["outer", "inner"], lines);
        Game.Step();
        Assert.Equal(["outer", "inner", "inner after", "outer after"], lines);

        IEnumerator<Wait> Outer()
        {
            lines.Add("outer");
            yield return Wait.For(Inner());
            lines.Add("outer after");
        }

        IEnumerator<Wait> Inner()
        {
            lines.Add("inner");
            yield return Wait.Frame;
            lines.Add("inner after");
        }
    }

    [Fact]
    public void Game_seconds_stand_still_with_the_game_and_real_ones_go_on()
    {
        Runner.Run(Say("game", Wait.Seconds(.25f)));
        Runner.Run(Say("real", Wait.RealSeconds(.25f)));
        Clock.Scale = 0;
        for (var i = 0; i < 4; i++) Game.Step();
        Assert.Equal(["real", "real end"], lines);
        Clock.Scale = 1;
        for (var i = 0; i < 2; i++) Game.Step();
        Assert.DoesNotContain("game", lines);
        Game.Step();
        Assert.Contains("game", lines);
    }

    [Fact]
    public void Stopped_and_disabled_routines_still_run_their_cleanup()
    {
        var first = Runner.Run(Say("first", Wait.Seconds(9)));
        Runner.Run(Say("second", Wait.For(first)));
        Runner.Run(Say("third", Wait.Seconds(9)));
        first.Stop();
        Assert.Equal(["first end", "second", "second end"], lines);
        actor.SetActive(false);
        Assert.Equal("third end", lines[^1]);
    }

    [Fact]
    public void A_failing_step_ends_only_its_own_routine()
    {
        var failing = Runner.Run(Fail());
        var other = Runner.Run(Say("other", Wait.Frame));
        Game.Step();
        Assert.True(failing.IsDone && other.IsDone);
        Assert.True(failing.Failure is InvalidOperationException && other.Failure is null);
        Assert.Equal(["other", "other end"], lines);

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("This failure belongs to a test.");
        }
    }

    private IEnumerator<Wait> Say(string line, Wait wait)
    {
        try
        {
            yield return wait;
            lines.Add(line);
        }
        finally
        {
            lines.Add(line + " end");
        }
    }

    private sealed class Actor : Component;
}
