using Battlefield.Forces;
using Engine;
using Engine.Navigation;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Forces;

public sealed class PaceTests
{
    [Fact]
    public void Battles_beside_each_other_keep_their_own_pace_and_one_that_stood_still_goes_on_as_it_was()
    {
        (Clock.FixedFrameSeconds, Clock.Scale) = (Field.Frame, 1);
        Game.Register("Pace", static _ =>
        {
            var arena = new SceneObject("Arena").Add<BattleArena>();
            arena.Crowd.Settle(new(new(-50, -50), new(100, 100), static (_, _) => 0));
            new SceneObject("Walker").Add<Walker>();
        });
        var battles = new[] { 1, .5f, 0 }.Select(static pace => new Battle(pace)).ToArray();
        for (var frame = 0; frame < 100; frame++) Game.Step();
        Assert.Equal([2, 1, 0], battles.Select(static battle => MathF.Round(battle.Elapsed, 2)));
        Assert.Equal(battles[0].Gone, battles[1].Gone * 2, 1f);
        Assert.Equal(0, battles[2].Gone);
        battles[2].Simulation.SetScale(1);
        battles[0].Simulation.SetScale(0);
        var stopped = battles[0].Gone;
        for (var frame = 0; frame < 100; frame++) Game.Step();
        Assert.Equal(stopped, battles[0].Gone);
        Assert.Equal(stopped, battles[2].Gone, .1f);
        foreach (var battle in battles) battle.End();
        Game.Step();
    }

    /// <summary>
    /// A match server runs for months. If this fails, its clock becomes too coarse, and its warriors strike faster or slower than
    /// others.
    /// </summary>
    [Fact]
    public void Blows_follow_each_other_as_fast_after_sixty_days()
    {
        Assert.Equal(Gap(0), Gap(60), .001f);

        static float Gap(int days)
        {
            Clock.Now += days * 86400.0;
            Clock.RealNow += days * 86400.0;
            _ = new Field();
            var foe = Field.Dummy(new(.9f, 0, 0), health: 10000);
            Field.Warrior(default, WarriorType.Builder);
            List<int> blows = [];
            foe.Health.OnHealthChanged += _ => blows.Add(Clock.Frame);
            Field.Run(20);
            return (blows[^1] - blows[0]) * Field.Frame / (blows.Count - 1);
        }
    }

    private sealed class Battle
    {
        private readonly Scene scene = Game.LoadBeside("Pace")!;
        private readonly Walker walker;
        private readonly double began;

        public Battle(float pace)
        {
            walker = scene.First<Walker>()!;
            Assert.True(walker.Enter(scene.First<Crowd>()!, new(-40, 0, 0)));
            Assert.True(walker.SendTo(new(40, 0, 0)));
            Simulation = new SceneObject("Clock").Add<SceneSimulation>();
            Simulation.Initialize(scene);
            Simulation.SetScale(pace);
            began = SceneSimulation.Time(walker);
        }

        public SceneSimulation Simulation { get; }

        public float Elapsed => (float)(SceneSimulation.Time(walker) - began);

        public float Gone => walker.Position.X + 40;

        public void End()
        {
            Simulation.Owner.DestroyNow();
            Game.Unload(scene);
        }
    }
}
