using Engine;
using Harness.Roguelike;
using Roguelike.Foes;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Harness.Tests.Roguelike;

public sealed class RunDriverTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public RunDriverTests() => Clock.FixedFrameSeconds = 1 / 60f;

    public void Dispose()
    {
        Clock.FixedFrameSeconds = 0;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A second call must not change how the run ended either.</summary>
    [Fact]
    public void A_scene_that_never_gets_ready_ends_the_run_with_a_report()
    {
        var driver = new SceneObject("Harness").Add<RunDriver>();
        (driver.OutputDirectory, driver.MaxDurationSeconds) = (folder, 0);
        for (var frame = 0; frame < 4; frame++) Game.Step();
        driver.FinishRun("something else");
        var report = File.ReadAllText(Path.Combine(folder, "report.json"));
        Assert.Contains("\"endReason\": \"FAILED: scene not ready\"", report);
        Assert.Equal("FAILED: scene not ready", driver.Report.EndReason);
    }

    /// <summary>A run whose waves have failed would otherwise wait until its time limit.</summary>
    [Theory]
    [InlineData(false, "FAILED: InvalidOperationException: no such foe")]
    [InlineData(true, "FAILED: no such foe")]
    public void An_exception_in_the_game_ends_the_run_and_is_its_reason(bool isTimeout, string reason)
    {
        var driver = new SceneObject("Harness").Add<RunDriver>();
        driver.OutputDirectory = folder;
        Game.Step();
        new SceneObject("Waves").Add<WaveManager>().Run(Fail());
        for (var frame = 0; frame < 2; frame++) Game.Step();
        Assert.Equal(reason, driver.Report.EndReason);
        Assert.Single(NoExceptionsAttribute.Take());

        IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw isTimeout ? new TimeoutException("no such foe") : new InvalidOperationException("no such foe");
        }
    }

    /// <summary>The player's own village comes back with the result, and a trial has a single wave.</summary>
    [Fact]
    public void A_trial_that_the_bot_wins_lasts_until_its_result()
    {
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Game.Step();
        var game = Find.First<RoguelikeGameController>()!;
        BossTrial.Begin(game, 0, BossTrial.Preset(0), aul: 2);
        var driver = new SceneObject("Harness").Add<RunDriver>();
        (driver.OutputDirectory, driver.MaxDurationSeconds, driver.FixedStep, driver.TargetWaves) = (folder, 600, false, 0);
        for (var frame = 0; frame < 6000 && driver.Report.EndReason.Length == 0; frame++)
        {
            game.Hero!.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
            if (frame > 600)
                foreach (var giant in Find.All<UlmarGiant>()) giant.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e7f));
            Game.Step();
        }
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        Assert.Equal(("trial won", false), (driver.Report.EndReason, driver.Report.HeroDied));
    }
}
