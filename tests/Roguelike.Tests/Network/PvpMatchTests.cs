using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Network;

/// <summary>A match hosted by the test, whose second fighter has no machine of his own.</summary>
public sealed class PvpMatchTests : IDisposable
{
    private readonly Valley valley = new();
    private readonly RoguelikeGameController game;
    private readonly PlayerController first, second;

    public PvpMatchTests()
    {
        game = Valley.Run;
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        // An earlier test may have chosen boons for the match.
        PvpMatch.Picks.Clear();
        game.StartPvp(host: true);
        first = game.Hero!;
        var made = FighterTemplates.Hero.Spawn(new(5, 0, 5), Quaternion.Identity);
        RoguelikeNetworkManager.Share(made, FighterTemplates.Hero);
        second = made.Get<PlayerController>()!;
        second.CommandSource = first.CommandSource = null;
    }

    private static PvpMatch Match => PvpMatch.Current!;

    public void Dispose()
    {
        WaveManager.Tune.Remove("pvpKills");
        valley.Dispose();
    }

    [Fact]
    public void A_match_starts_with_two_players_who_respawn_until_one_has_enough_kills()
    {
        Assert.Equal(RunState.Playing, game.State);
        Pass(1);
        Assert.Equal(PvpMatch.Phase.Waiting, Match.Stage);
        WaveManager.Tune["pvpKills"] = 2;
        Match.Enlist(second, 1, BossTrial.Parse("yakh:1"));
        Pass(.1f);
        Assert.Equal(PvpMatch.Phase.Live, Match.Stage);
        Assert.Single(second.Stats.Acquired);
        Assert.True((first.Transform.Position - second.Transform.Position).Length() > 8);

        Assert.Equal(0, Strike(20));
        Pass(2.1f);
        Assert.Equal(20, Strike(20), .1f);
        Slay();
        Assert.True(second.Health!.IsDead);
        Assert.Equal((1, 0), (Stats(first).Kills, Stats(first).Deaths));
        Assert.Equal((0, 1), (Stats(second).Kills, Stats(second).Deaths));
        Pass(3.8f);
        Assert.True(second.Health.IsDead);
        Pass(.4f);
        Assert.Equal(second.Health.MaxHealth, second.Health.CurrentHealth);

        Pass(2.1f);
        Slay();
        Pass(.1f);
        Assert.Equal((PvpMatch.Phase.Over, 0), (Match.Stage, Match.WinnerSeat));
        Pass(3.1f);
        Assert.Equal(RunState.GameOver, game.State);
        Assert.Equal(-1, game.StonesKept);
    }

    /// <summary>The loser read that he would rise again, and neither that the match was over.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Players_read_who_has_won(bool hostWins)
    {
        WaveManager.Tune["pvpKills"] = 1;
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        var (winner, loser) = hostWins ? (first, second) : (second, first);
        (loser.Stats.SecondWindCharged, loser.Stats.ReviveCharges) = (false, 0);
        loser.Health!.SetCurrentAndMaxHealth(1, loser.Health.MaxHealth);
        MeleeStrike.Strike(winner.Targetable, loser.Targetable!, new(9999, canEvade: false));
        Pass(.2f);
        Assert.True(loser.IsDead);
        Assert.Equal($"{(hostWins ? "P1" : "P2")} wins the fight!", Find.First<AnnouncementBanner>()!.Owner.GetInChildren<Label>()!.Text);
        Assert.DoesNotContain(Find.All<Label>(), static label => label.Owner.Active && label.Text.StartsWith("You rise in"));
    }

    [Fact]
    public void A_player_who_leaves_a_decided_match_still_appears_on_its_last_page()
    {
        WaveManager.Tune["pvpKills"] = 1;
        second.Get<HeroNetwork>()!.SetColour(1);
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        Slay();
        Pass(.5f);
        Assert.Equal((PvpMatch.Phase.Over, RunState.Playing), (Match.Stage, game.State));
        second.Owner.Destroy();
        Pass(4);
        Assert.Equal(RunState.GameOver, game.State);
        var table = Find.First<RoguelikeHUD>()!.PanelFor(RunState.GameOver).Transform.Descendant("CoopTable")!.Owner;
        Assert.Equal(["P2", "0", "0", "1"], table.GetAllInChildren<Label>().Select(static label => label.Text).TakeLast(4));
    }

    [Fact]
    public void A_fighter_who_struck_a_rival_shortly_before_another_slew_him_gets_an_assist()
    {
        var made = FighterTemplates.Hero.Spawn(new(-5, 0, 5), Quaternion.Identity);
        RoguelikeNetworkManager.Share(made, FighterTemplates.Hero);
        var third = made.Get<PlayerController>()!;
        third.CommandSource = null;
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Match.Enlist(third, 2, BossTrial.Parse(""));
        Pass(2.2f);
        foreach (var (wait, assists) in new[] { (4.5f, 1), (5.5f, 1) })
        {
            Assert.True(MeleeStrike.Strike(third.Targetable, second.Targetable!, new(5, canEvade: false)) > 0);
            Pass(wait);
            Slay();
            Assert.Equal((assists, 0), (Stats(third).Assists, Stats(first).Assists));
            Pass(PvpRules.RespawnSeconds + 2.5f);
        }
        Assert.Equal((2, 2, 0), (Stats(first).Kills, Stats(second).Deaths, Stats(third).Kills));
    }

    /// <summary>Both once looked at the fence behind them, and had to search for each other.</summary>
    [Fact]
    public void Players_look_into_the_arena_when_their_heroes_are_set_down()
    {
        first.SetCameraFacing(10);
        second.SetCameraFacing(200);
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(.1f);
        foreach (var hero in new[] { first, second })
            Assert.Equal(0, Angles.Shortest(hero.CameraYaw, Ground.Yaw(-hero.Transform.Position)), 1f);
    }

    [Fact]
    public void The_key_of_the_map_opens_and_closes_the_list_of_boons_in_a_match()
    {
        Pass(.1f);
        foreach (var opens in new[] { true, false })
        {
            Input.Press(Key.M, down: true);
            Game.Step();
            Input.Press(Key.M, down: false);
            Game.Step();
            Assert.Equal((opens, false), (Shows("List"), Shows("RouteMap") || Shows("MapButton")));
        }

        static bool Shows(string name) => Find.First<RoguelikeHUD>()!.Transform.Descendant(name) is var found && found != null && found.Owner.Active;
    }

    [Fact]
    public void A_roll_through_a_rivals_blow_opens_a_counter()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        Buttons buttons = new();
        second.CommandSource = buttons;
        buttons.Press(new() { Dodge = true });
        Game.Step();
        Assert.False(second.CounterWindowOpen);
        Assert.Equal(0, MeleeStrike.Strike(first.Targetable, second.Targetable!, new(5, canEvade: true)));
        Assert.True(second.CounterWindowOpen);
    }

    /// <summary>The winner once ran on the spot before the body of the rival whom he had just slain.</summary>
    [Fact]
    public void A_hero_walks_over_a_slain_rival_but_not_through_a_living_one()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        Assert.InRange(Walk(), 0, 2);
        Slay();
        Assert.InRange(Walk(), 2.9f, 3.1f);
        Pass(PvpRules.RespawnSeconds + .5f);
        Assert.InRange(Walk(), 0, 2);

        float Walk()
        {
            var start = second.Transform.Position - 2 * Vector3.UnitZ;
            ArenaMapDirector.MoveBody(first, start, Quaternion.Identity);
            for (var step = 0; step < 30; step++) first.Get<CharacterBody>()!.Move(.1f * Vector3.UnitZ);
            return Ground.Distance(first.Transform.Position, start);
        }
    }

    /// <summary>A pause once began the countdown anew, though the hero rose no later.</summary>
    [Fact]
    public void A_fallen_player_reads_the_same_countdown_after_a_pause()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        SlayFirst();
        Pass(PvpRules.RespawnSeconds - 1.5f);
        Assert.Equal("You rise in 2...", Countdown());
        game.Pause();
        Pass(.5f);
        game.Resume();
        Pass(.1f);
        Assert.Equal("You rise in 2...", Countdown());

        static string Countdown() => Find.First<RoguelikeHUD>()!.Transform.Descendant("FallenHint")!.Owner.Get<Label>()!.Text;
    }

    [Fact]
    public void A_fallen_player_is_not_called_on_to_strike()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        first.GrantCounterWindow(1.5f);
        SlayFirst();
        Pass(.1f);
        Assert.False(Find.First<RoguelikeHUD>()!.Transform.Descendant("CounterPrompt")!.Owner.Active);
    }

    /// <summary>A plaque of its own also tells the player that he has fallen.</summary>
    [Fact]
    public void A_player_slain_in_a_match_reads_that_he_fell()
    {
        Match.Enlist(second, 1, BossTrial.Parse("yakh:1"));
        Pass(2.2f);
        SlayFirst();
        Pass(.2f);
        Assert.Equal("P1 fell", Find.First<AnnouncementBanner>()!.Owner.GetInChildren<Label>()!.Text);
    }

    [Fact]
    public void Overlapping_slows_use_the_strongest_until_the_longest_ends()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        var pace = second.Stats.MoveSpeedMultiplier;
        Assert.True(PvpMatch.Hinder(first.Targetable!, second.Targetable!, .7f, 3, "smoke"));
        Assert.True(PvpMatch.Hinder(first.Targetable!, second.Targetable!, .8f, 5, "mud"));
        Pass(4.9f);
        Assert.Equal(.7f * pace, second.Stats.MoveSpeedMultiplier, 3);
        Pass(.2f);
        Assert.Equal(pace, second.Stats.MoveSpeedMultiplier, 3);
    }

    [Fact]
    public void Abilities_made_for_foes_also_affect_a_rival()
    {
        Buttons buttons = new();
        first.CommandSource = buttons;
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        var (rival, pace) = (second.Targetable!, second.Stats.MoveSpeedMultiplier);

        Face();
        buttons.Guard(down: true);
        Pass(.3f);
        buttons.Press(new() { LightAttack = true });
        Pass(.4f);
        buttons.Guard(down: false);
        Assert.InRange(second.Transform.Position.Z, 2.6f, 4);

        Face();
        first.Run(first.Add<KortaliAbility>().Execute());
        Assert.Equal(.5f * pace, second.Stats.MoveSpeedMultiplier, 3);
        Pass(4);

        first.Add<RunItToGroundSkill>();
        Pass(.1f);
        Assert.Equal(.75f * pace, second.Stats.MoveSpeedMultiplier, 3);
        Assert.Equal(1.4f, first.Events.DamageScaleFor(rival), 3);
        first.Get<RunItToGroundSkill>()!.DestroyNow();

        Face();
        var duel = first.Add<TurpalChallengeAbility>();
        first.Run(duel.Execute());
        Assert.Same(rival, duel.ForcedTarget);
        Assert.Equal(1.35f, first.Events.DamageScaleFor(rival), 3);
        duel.DestroyNow();

        first.Add<SplittingMaulSkill>();
        first.Events.RaiseHeavyLanded(second.Transform.Position, 1);
        Assert.Equal(1.2f, first.Events.DamageScaleFor(rival), 3);

        Face();
        FieldStonesAbility.Raise(new(0, 0, 20), 0, 3.6f, 13, 0, first);
        var wall = Find.Named("FieldStones")!.Get<BoxCollider>()!;
        Assert.Equal((true, false), (wall.Ignores(first.Get<CharacterBody>()!), wall.Ignores(second.Get<CharacterBody>()!)));

        var health = second.Health!.CurrentHealth;
        first.Run(first.Add<WrestlersThrowAbility>().Execute());
        Pass(.6f);
        Assert.Equal(26, health - second.Health.CurrentHealth, .1f);
        Assert.True(second.Transform.Position.Z > 5);

        first.Add<SevenFathersSkill>();
        var most = first.Health!.MaxHealth;
        Slay();
        first.Events.RaiseHitLanded(rival, 9999, crit: false);
        Assert.Equal(most + 8, first.Health.MaxHealth, .1f);

        void Face()
        {
            ArenaMapDirector.MoveBody(first, default, Quaternion.Identity);
            ArenaMapDirector.MoveBody(second, new(0, 0, 1.8f), Quaternion.Identity);
            Game.Step();
        }
    }

    /// <summary>They slid around each other, faster and faster, and the views of both players whirled.</summary>
    [Fact]
    public void Rivals_who_run_into_each_other_stay_face_to_face()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(.1f);
        ArenaMapDirector.MoveBody(first, default, Quaternion.Identity);
        ArenaMapDirector.MoveBody(second, new(.1f, 0, 4), Quaternion.Identity);
        (first.LockedTarget, second.LockedTarget) = (second.Targetable, first.Targetable);
        first.SetCameraFacing(0);
        second.SetCameraFacing(180);
        Buttons buttons = new();
        buttons.Move(Vector2.UnitY);
        first.CommandSource = second.CommandSource = buttons;
        Pass(3);
        Assert.InRange(Ground.Distance(first.Transform.Position, second.Transform.Position), .5f, 1);
        Assert.Equal(0, first.CameraYaw, 10f);
    }

    /// <summary>A hero who kept circling at arm's length made both players' views whirl.</summary>
    [Fact]
    public void A_hero_who_walks_sideways_leaves_a_rival_at_arms_length()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(.1f);
        ArenaMapDirector.MoveBody(first, default, Quaternion.Identity);
        ArenaMapDirector.MoveBody(second, new(0, 0, .9f), Quaternion.Identity);
        first.SetCameraFacing(0);
        first.LockedTarget = second.Targetable;
        Buttons buttons = new();
        buttons.Move(Vector2.UnitX);
        first.CommandSource = buttons;
        Pass(1.5f);
        Assert.True(Ground.Distance(first.Transform.Position, second.Transform.Position) > 3);
    }

    /// <summary>An arrow turns a little toward a rival. Toward a foe it turns so much that stepping aside doesn't help.</summary>
    [Theory]
    [InlineData(true, .95f, true)]
    [InlineData(true, 1.6f, false)]
    [InlineData(false, 1.6f, true)]
    public void A_rival_can_sidestep_an_arrow(bool isRival, float step, bool hits)
    {
        var target = isRival ? second.Targetable! : new SceneObject("Foe").Add<CombatTargetComponent>();
        target.Transform.Position = new(0, 0, 12);
        Game.Step();
        var hit = false;
        Arrow.Loose(new(0, 1.2f, 0), Vector3.UnitZ, target, default, (_, _) => hit = true);
        target.Transform.Position = new(step, 0, 12);
        Pass(1);
        Assert.Equal(hits, hit);
    }

    /// <summary>A player who falls is still striking. His taps turned the view to his rival and back.</summary>
    [Fact]
    public void The_last_taps_of_a_fight_do_not_change_whom_a_fallen_player_watches()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        SlayFirst();
        Pass(.3f);
        Valley.Tap(Key.MouseLeft);
        Assert.Same(first, Find.First<ThirdPersonCamera>()!.Target);
        Pass(1);
        Valley.Tap(Key.MouseLeft);
        Assert.Same(second, Find.First<ThirdPersonCamera>()!.Target);
    }

    /// <summary>The wounds of both were added up in one number.</summary>
    [Fact]
    public void Each_fighter_sees_the_damage_he_does_apart_from_his_own_wounds()
    {
        DamagePopup.Clear();
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        second.Transform.Position = first.Transform.Position + new Vector3(.8f, 0, 0);
        MeleeStrike.Land(first.Targetable, second.Targetable!, default, Vector3.UnitX, new(40, CanEvade: false));
        MeleeStrike.Land(second.Targetable, first.Targetable!, default, Vector3.UnitX, new(60, CanEvade: false));
        Assert.Equal(["40", "60"], Find.All<PopupText>().Where(static line => line.Name == "Text").Select(static line => line.Text).Order());
    }

    private static CoopRunStats Stats(PlayerController hero) => hero.Get<CoopRunStats>()!;

    private static void Pass(float seconds)
    {
        for (var i = 0; i < seconds * 60; i++) Game.Step();
    }

    private float Strike(float damage) => MeleeStrike.Strike(first.Targetable, second.Targetable!, new(damage, canEvade: false));

    private void Slay() => Strike(9999);

    /// <summary>Lets the first hero fall for good. The boons that he brings to a match are random, and some would save him.</summary>
    private void SlayFirst()
    {
        (first.Stats.SecondWindCharged, first.Stats.ReviveCharges) = (false, 0);
        first.Health!.SetCurrentAndMaxHealth(0, 100);
    }
}
