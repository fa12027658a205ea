using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Boons;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

/// <summary>Waves on an open field, from their first foe to what the heroes get for the last.</summary>
public sealed class WaveTests : IDisposable
{
    private readonly Field field = new();
    private readonly WaveManager waves = new SceneObject("Waves").Add<WaveManager>();
    private int cleared;

    public WaveTests()
    {
        waves.Hero = field.Hero;
        waves.OnWaveCleared += wave => cleared = wave;
    }

    public void Dispose()
    {
        DeveloperSettings.Wave.Set(null);
        field.Dispose();
    }

    /// <summary>An oath forbids some heroes to rest, and a boon heals others fully. A warlord's hoard makes them stronger.</summary>
    [Theory]
    [InlineData(1, "", 30, 100)]
    [InlineData(1, "oath", 10, 100)]
    [InlineData(1, "boon", 100, 100)]
    [InlineData(8, "", 120, 120)]
    public void A_cleared_wave_heals_the_hero(int wave, string has, float healed, float max)
    {
        Begin(wave);
        field.Until(static () => Find.First<Foe>() != null);
        var (stats, health) = (field.Hero.Stats, field.Hero.Health!);
        (stats.SkipsWaveHealing, stats.HealOnWaveClear) = (has == "oath", has == "boon");
        health.SetCurrentAndMaxHealth(10, 100);
        Clear();
        Assert.Equal((healed, max), (health.CurrentHealth, health.MaxHealth));
    }

    [Fact]
    public void A_cleared_wave_raises_all_who_have_fallen_for_the_party()
    {
        var friend = FighterTemplates.Hero.Spawn(new(30, 0, 0), Quaternion.Identity).Get<PlayerController>()!;
        var kinsman = FighterTemplates.Kinsman.Spawn(new(32, 0, 0), Quaternion.Identity).Get<AllyFollower>()!;
        Begin(1);
        field.Until(static () => Find.First<Foe>() != null);
        field.Hero.Stats.HasSecondWind = true;
        foreach (var fallen in (Component[])[friend, kinsman]) Slay(fallen);
        field.Pass(.2f);
        Assert.True(friend.IsDead && kinsman.IsDowned);
        Clear();
        Assert.False(friend.IsDead || kinsman.IsDowned);
        Assert.Equal(.5f * friend.Health!.MaxHealth, friend.Health.CurrentHealth, .5f);
        Assert.True(field.Hero.Stats.SecondWindCharged);
    }

    /// <summary>The player sees this number. It once counted bodies as well, so he looked for foes who lay on the ground.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(8)]
    public void The_count_of_a_waves_foes_falls_at_once_with_each_kill_and_never_rises(int wave)
    {
        Begin(wave);
        // The first foes come one by one, and all of them count from the beginning.
        field.Until(() => waves.UnbeatenCount > 0);
        var (all, mostAtOnce) = (waves.UnbeatenCount, 0);
        var left = all;
        field.Until(() =>
        {
            Assert.InRange(waves.UnbeatenCount, 0, left);
            left = waves.UnbeatenCount;
            var foes = Find.All<Foe>();
            mostAtOnce = Math.Max(mostAtOnce, foes.Length);
            var next = foes.FirstOrDefault(static foe => !foe.IsDead);
            if (next != null)
            {
                Slay(next);
                // No wave waits for an ambusher.
                if (next.Kind != FoeKind.Abrek) Assert.Equal(--left, waves.UnbeatenCount);
            }
            field.Pass(.3f);
            return cleared > 0;
        }, 300);
        Assert.Equal((wave, 0, all), (cleared, waves.AliveCount, waves.TotalKilled));
        if (wave == 6) Assert.True(mostAtOnce < all, "Some foes must wait until others have fallen.");
    }

    [Theory]
    [InlineData(5)]
    [InlineData(8)]
    public void Foes_come_from_all_sides_of_their_arena_wherever_it_lies(int wave)
    {
        Vector3 middle = new(25, 0, -20);
        waves.ArenaCenter = new SceneObject("Middle") { Transform = { Position = middle } }.Transform;
        field.Hero.Transform.Position = middle;
        Begin(wave);
        HashSet<Foe> seen = [];
        List<float> bearings = [];
        field.Until(() =>
        {
            foreach (var foe in Find.All<Foe>().Where(foe => foe.Kind != FoeKind.Abrek && seen.Add(foe)))
            {
                var outward = Ground.Flat(foe.Transform.Position - middle);
                Assert.InRange(outward.Length(), 14, 22);
                Assert.True(Vector3.Dot(foe.Transform.Forward, outward) < 0, "A foe must come with his face towards the heroes.");
                bearings.Add(Ground.Yaw(outward));
            }
            foreach (var foe in seen.Where(static foe => foe != null && !foe.IsDead)) Slay(foe);
            return cleared > 0;
        }, 300);
        foreach (var side in new[] { 0, 90, 180, 270 }) Assert.Contains(bearings, bearing => MathF.Abs(Angles.Shortest(side, bearing)) < 60);
    }

    [Fact]
    public void A_thrall_who_changes_sides_neither_counts_as_slain_nor_keeps_the_wave_going()
    {
        Begin(1);
        field.Until(static () => Find.All<ThrallWarrior>().Length > 1);
        var all = waves.AliveCount;
        var friend = Find.First<ThrallWarrior>()!;
        friend.ChangeSides(field.Hero.Targetable!.Team);
        Assert.Equal(all - 1, waves.AliveCount);
        field.Until(() =>
        {
            foreach (var foe in Find.All<Foe>().Where(foe => foe != friend)) Slay(foe);
            return cleared > 0;
        }, 100);
        Assert.Equal((1, false, all - 1), (cleared, friend.IsDead, waves.TotalKilled));
    }

    /// <summary>A player who only runs away must meet faster foes in the end.</summary>
    [Fact]
    public void Foes_of_a_wave_that_drags_on_grow_furious()
    {
        Begin(1);
        field.Until(static () => Find.All<ThrallWarrior>().Length > 2);
        // The heroes are far away, and time passes in long frames.
        field.Hero.Transform.Position = new(0, 0, 5000);
        field.Hero.CommandSource = null;
        var thrall = Find.First<ThrallWarrior>()!;
        var calm = thrall.MoveSpeed;
        Clock.FixedFrameSeconds = .25f;
        for (var i = 0; i < 4 * 100; i++) Game.Step();
        Assert.Equal(calm, thrall.MoveSpeed);
        for (var i = 0; i < 4 * 80; i++) Game.Step();
        Assert.True(thrall.MoveSpeed > 1.2f * calm);
    }

    private void Begin(int wave)
    {
        DeveloperSettings.Wave.Set($"{wave}");
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        waves.Begin();
        field.Until(() => waves.WaveNumber == wave);
    }

    private void Clear()
    {
        field.Until(() =>
        {
            foreach (var foe in Find.All<Foe>()) Slay(foe);
            return cleared > 0;
        }, 200);
        Assert.Equal(waves.WaveNumber, cleared);
    }

    private static void Slay(Component who) => who.Get<DamageReceiverComponent>()!.ForceKillAdministrative();

    /// <summary>A boon marks the places where foes will appear.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Beacons_mark_where_a_wave_comes_from_before_it_comes(bool lit)
    {
        if (lit) field.Hero.Add<TowerBeaconSkill>();
        Begin(8);
        List<Vector3> marks = [];
        field.Until(() =>
        {
            foreach (var mark in Find.All<DangerMarkerPulse>()) marks.Add(mark.Transform.Position);
            return Find.First<Foe>() != null;
        });
        Assert.Equal(lit, marks.Count > 0);
        if (lit) Assert.Contains(marks, static mark => Ground.Distance(mark, Find.First<Foe>()!.Transform.Position) < 12);
    }
}
