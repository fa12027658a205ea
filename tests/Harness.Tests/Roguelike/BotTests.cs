using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;
using Harness.Roguelike;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Harness.Tests.Roguelike;

public sealed class BotTests : IDisposable
{
    private readonly PlayerController hero;

    public BotTests()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        Chance.Seed(1);
        hero = Stage.Open().Hero;
    }

    public void Dispose() => Clock.FixedFrameSeconds = 0;

    /// <summary>A strike or a roll drops the guard, and the blow would hit the bot.</summary>
    [Fact]
    public void The_bot_keeps_its_guard_up_while_a_blow_lands()
    {
        hero.CommandSource = null;
        var thrall = FighterTemplates.Thrall.Spawn(new(0, 0, 1.6f), Rotations.Look(-Vector3.UnitZ)).Get<ThrallWarrior>()!;
        thrall.Configure(1000, 1, 3.6f);
        BotCommandSource bot = new(hero, seekChests: false, BotProfile.Skilled);
        int guards = 0, givenUp = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            Game.Step();
            var commands = bot.ReadCommands();
            if (!commands.Guard) continue;
            guards++;
            if (commands.LightAttack || commands.HeavyAttack || commands.Dodge) givenUp++;
        }
        Assert.True(guards > 0);
        Assert.Equal(0, givenUp);
    }

    /// <summary>The giantess's sweeps land one frame after they are due, so the guard must not end earlier.</summary>
    [Fact]
    public void The_bot_keeps_its_guard_up_until_the_great_sword_has_struck()
    {
        var giantess = FighterTemplates.SwordGiant.Spawn(new(0, 0, 3), Rotations.Look(-Vector3.UnitZ)).Get<UlmarGiant>()!;
        giantess.Enabled = false;
        giantess.Get<HealthComponent>()!.SetCurrentAndMaxHealth(10000, 10000);
        Game.Step();
        var moves = giantess.Get<SeskaMoves>()!;
        (moves.Target, moves.Damage) = (hero.Transform, 20);
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        var before = hero.Health!.CurrentHealth;
        var sweeps = moves.Run(moves.Sweeps(3, spinLast: false));
        for (var frame = 0; frame < 900 && !sweeps.IsDone; frame++) Game.Step();
        Assert.True(sweeps.IsDone);
        Assert.Equal(before, hero.Health.CurrentHealth);
    }

    [Fact]
    public void The_bot_leaves_ground_that_is_about_to_burn()
    {
        var thrall = FighterTemplates.Thrall.Spawn(new(5, 0, 0), Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.Enabled = false;
        Game.Step();
        BotCommandSource bot = new(hero, seekChests: false, BotProfile.Skilled);
        Assert.True(bot.ReadCommands().Move.X > .9f, "He goes for the thrall.");
        var zone = BurnZone.Add(new(1, 0, 0), 3, 5);
        Assert.True(bot.ReadCommands().Move.X < -.9f, "He gets out of the fire.");
        zone.Remove();
    }

    /// <summary>Blows don't turn the bot around, so it would strike at the wall in front of it for ever.</summary>
    [Theory]
    [InlineData(BotProfile.Spammer)]
    [InlineData(BotProfile.Facetank)]
    public void The_bot_turns_to_a_foe_behind_its_back(BotProfile profile)
    {
        new SceneObject("Wall") { Transform = { Position = new(0, 1, .8f) } }.Add<BoxCollider>().Size = new(8, 2, .5f);
        Harden(hero.Health!);
        var thrall = FighterTemplates.Thrall.Spawn(new(0, 0, -1.6f), Quaternion.Identity);
        Harden(thrall.Get<HealthComponent>()!);
        var dealt = 0f;
        hero.OnDamageDealt += (damage, _) => dealt += damage;
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, profile);
        for (var frame = 0; frame < 600; frame++) Game.Step();
        Assert.True(dealt > 0);

        static void Harden(HealthComponent health) => health.SetCurrentAndMaxHealth(10000, 10000);
    }
}
