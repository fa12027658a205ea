using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Rig;
using Roguelike.Scenes;
using Roguelike.Skills;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class KinsmanTests : IDisposable
{
    private readonly Field meadow = new();

    public void Dispose() => meadow.Dispose();

    /// <summary>Kinsmen fight at the hero's side, and must not take his place.</summary>
    [Fact]
    public void Kinsmen_leave_the_hero_room_to_strike()
    {
        var men = Band([-70, 0, 70]);
        meadow.Dummy(new(0, 0, 1.8f), 1e6f);
        meadow.Pass(5);
        foreach (var man in men)
        {
            var way = man.Transform.Position - meadow.Hero.Transform.Position;
            Assert.True(way.Length() > 1.3f, $"{man.Name} stands {way.Length():0.0} m from his leader");
        }
        for (var i = 1; i < men.Length; i++)
            Assert.True(Vector3.Distance(men[i].Transform.Position, men[i - 1].Transform.Position) > 1);
    }

    /// <summary>He ran against a hoard that stood where he wanted to strike, and never struck.</summary>
    [Fact]
    public void A_kinsman_whose_place_is_taken_strikes_from_where_he_is()
    {
        Band([-70]);
        Vector3 foe = new(0, 0, 2.2f);
        HoardTemplates.Chest.Spawn(meadow.Home + foe + new Vector3(1.13f, 0, -1.13f), Quaternion.Identity);
        var health = meadow.Dummy(foe, 1000).Get<HealthComponent>()!;
        meadow.Pass(8);
        Assert.InRange(health.CurrentHealth, 0, 960);
    }

    /// <summary>The way to his place beside a foe may lead him past the foe. He once began his blow with his back to him then.</summary>
    [Fact]
    public void A_kinsman_faces_the_foe_whom_he_strikes()
    {
        var man = Band([0])[0];
        var foe = meadow.Dummy(new(0, 0, 4), 1e6f);
        man.Transform.Position = meadow.Home + new Vector3(2, 0, 7);
        var rig = man.Get<RigAnimator>()!;
        meadow.Await(() => rig.Current is RigAnimator.Action.Light1 or RigAnimator.Action.Light2);
        Assert.InRange(Angles.Between(man.Transform.Forward, Ground.Flat(foe.Transform.Position - man.Transform.Position)), 0, 45);
    }

    /// <summary>He shuffled after every step of his hero, though he stood where he could strike.</summary>
    [Fact]
    public void A_kinsman_who_reaches_his_foe_stands_still()
    {
        var man = Band([0])[0];
        meadow.Dummy(new(0, 0, 4), 1e6f);
        meadow.Pass(4);
        var walked = 0f;
        for (var frame = 0; frame < 576; frame++)
        {
            var place = man.Transform.Position;
            // Two steps to one side, and two back.
            meadow.Buttons.Move(frame % 72 < 36 ? new(frame % 288 < 144 ? .9f : -.9f, 0) : default);
            Game.Step();
            walked += Vector3.Distance(man.Transform.Position, place);
        }
        Assert.InRange(walked, 0, 2);
    }

    /// <summary>Outside a fight no kinsman may stand between the hero and the camera, wherever it looks from.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(180)]
    public void Kinsmen_never_stand_between_hero_and_camera(float yaw)
    {
        var men = Band([-70, 0, 70]);
        meadow.Hero.SetCameraFacing(yaw);
        var back = -PlayerController.ViewRelative(yaw, Vector2.UnitY);
        men[1].Transform.Position = meadow.Home + 3 * back;
        meadow.Pass(4);
        foreach (var man in men)
        {
            var way = man.Transform.Position - meadow.Hero.Transform.Position;
            var along = Vector3.Dot(way, back);
            Assert.True(along < .5f || (way - back * along).Length() > .9f, $"{man.Name} hides his leader from {way}");
        }
    }

    /// <summary>Kinsmen who wait for a slow hero to go on were in the picture when the player looked around.</summary>
    [Fact]
    public void Kinsmen_make_way_for_a_camera_that_turns()
    {
        var men = Band([-70, 0, 70]);
        meadow.Pass(3);
        meadow.Buttons.Move(new(0, .3f));
        var hiding = 0;
        for (var frame = 0; frame < 720; frame++)
        {
            meadow.Buttons.Press(new() { CameraYawDelta = 1 });
            Game.Step();
            var (back, side) = (-View(Vector2.UnitY), View(Vector2.UnitX));
            hiding += men.Count(man =>
            {
                var way = man.Transform.Position - meadow.Hero.Transform.Position;
                return Vector3.Dot(way, back) > .5f && MathF.Abs(Vector3.Dot(way, side)) < .8f;
            });
        }
        Assert.Equal(0, hiding);

        Vector3 View(Vector2 direction) => PlayerController.ViewRelative(meadow.Hero.CameraYaw, direction);
    }

    /// <summary>They ran across behind him, through the picture, whenever a stone came between them.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(.4f)]
    public void Kinsmen_keep_their_sides_while_the_hero_walks_past_stones(float speed)
    {
        var men = Band([-70, 70]);
        meadow.Hero.SetCameraFacing(0);
        for (var i = 1; i < 4; i++)
            new SceneObject("Stone") { Transform = { Position = meadow.Home + new Vector3(2, 1, 8 * i) } }.Add<BoxCollider>().Size = new(1, 2, 3);
        meadow.Pass(3);
        meadow.Buttons.Move(new(0, speed));
        for (var frame = 0; frame < 240 / speed; frame++)
        {
            Game.Step();
            Assert.True(men[0].Transform.Position.X < meadow.Hero.Transform.Position.X - .5f);
            Assert.True(men[1].Transform.Position.X > meadow.Hero.Transform.Position.X + .5f);
        }
    }

    /// <summary>They stopped and ran on again every other second, in and out of the picture.</summary>
    [Theory]
    [InlineData(.2f, 1)]
    [InlineData(.45f, 1)]
    [InlineData(.45f, .1f)]
    public void Kinsmen_keep_pace_with_a_hero_who_walks_slowly(float speed, float healthShare)
    {
        var men = Band([-70, 70]);
        foreach (var health in men.Select(static man => man.Get<HealthComponent>()!))
            health.SetCurrentAndMaxHealth(healthShare * health.MaxHealth, health.MaxHealth);
        meadow.Buttons.Move(new(0, speed));
        meadow.Pass(3);
        var places = men.Select(Place).ToArray();
        for (var frame = 0; frame < 240; frame++)
        {
            Game.Step();
            Assert.All(men.Zip(places), pair => Assert.InRange(Vector3.Distance(Place(pair.First), pair.Second), 0, .2f));
        }

        Vector3 Place(AllyFollower man) => man.Transform.Position - meadow.Hero.Transform.Position;
    }

    /// <summary>A kinsman whose place beside the hero burns must find one beside the fire, and stay there.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1.5f, -1.5f)]
    [InlineData(-2.5f, 0)]
    public void Kinsmen_stay_out_of_burning_ground(float x, float z)
    {
        var men = Band([-70, 0, 70]);
        meadow.Pass(3);
        HazardPatch.Spawn(meadow.Home + new Vector3(x, 0, z), 1.7f, 3, 0);
        meadow.Pass(3);
        var before = men.Select(static man => (man.Transform.Position, man.Get<HealthComponent>()!.CurrentHealth)).ToArray();
        meadow.Pass(3);
        foreach (var (man, (place, health)) in men.Zip(before))
        {
            Assert.Equal(health, man.Get<HealthComponent>()!.CurrentHealth);
            Assert.True(Vector3.Distance(place, man.Transform.Position) < .3f, $"{man.Name} walks from {place} to {man.Transform.Position}");
        }
    }

    /// <summary>Fire that burns where the hurt fall back to would kill them while they wait for their wounds to heal.</summary>
    [Fact]
    public void A_badly_hurt_kinsman_recovers_beside_the_fire_behind_his_leader()
    {
        var health = Band([0])[0].Get<HealthComponent>()!;
        meadow.Pass(1);
        HazardPatch.Spawn(meadow.Home - new Vector3(0, 0, 3.5f), 1.7f, 3, 0);
        health.SetCurrentAndMaxHealth(30, 100);
        meadow.Pass(5);
        Assert.InRange(health.CurrentHealth, 35, 70);
    }

    /// <summary>A foe behind the hero stands between him and the camera. Kinsmen must strike it from the sides.</summary>
    [Fact]
    public void Kinsmen_fight_without_hiding_the_hero()
    {
        var men = Band([-70, 0, 70]);
        meadow.Hero.SetCameraFacing(0);
        var foe = meadow.Dummy(new(0, 0, -5), 1e6f).Get<HealthComponent>()!;
        var hidden = 0;
        for (var frame = 0; frame < 60; frame++)
        {
            meadow.Pass(.1f);
            if (frame >= 20) hidden += men.Count(man => man.Transform.Position - meadow.Home is { Z: < 0, X: > -.8f and < .8f });
        }
        Assert.Equal((0, true), (hidden, foe.CurrentHealth < 1e6f));
    }

    [Fact]
    public void A_kinsman_is_seen_to_strike()
    {
        var man = Band([40])[0];
        var foe = meadow.Dummy(new(0, 0, 4), 1e6f).Get<HealthComponent>()!;
        meadow.Await(() => foe.CurrentHealth < 1e6f);
        // At his side the hand hangs lower.
        var hand = man.Transform.PointToLocal(man.Transform.Descendant("RightHand")!.Position);
        Assert.True(hand is { Y: > 1, Z: > .4f }, $"The blow lands while his hand is at {hand}.");
    }

    /// <summary>All kinsmen turned to their leader whenever a foe fell, and back to the next one at once.</summary>
    [Fact]
    public void Kinsmen_dont_turn_round_between_two_foes()
    {
        var man = Band([40])[0];
        ThrallWarrior[] row = [.. Enumerable.Range(0, 5).Select(place => meadow.Dummy(new(0, 0, 3 + 2.5f * place), 1e6f))];
        meadow.Pass(2);
        foreach (var (place, foe) in row.SkipLast(1).Index())
        {
            // He looks for a foe at intervals, and each of these falls at another moment between them.
            meadow.Pass(1 + .1f * place);
            foe.Get<CombatTargetComponent>()!.Receiver.ForceKillAdministrative();
            for (var frame = 0; frame < 30; frame++)
            {
                Game.Step();
                Assert.True(man.Transform.Forward.Z > .3f, $"He looks to {man.Transform.Forward} after foe {place}.");
            }
        }
    }

    [Fact]
    public void Kinsmen_step_back_from_a_giants_raised_club()
    {
        var giant = meadow.Giant(new(0, 0, 3));
        meadow.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        var man = Band([40])[0];
        meadow.Await(() => giant.IsWindingUp);
        man.Transform.Position = meadow.Home + new Vector3(2, 0, 3);
        meadow.Pass(.3f);
        Assert.InRange(Ground.Distance(man.Transform.Position, giant.Transform.Position), 2.5f, 4.5f);
    }

    [Fact]
    public void A_badly_hurt_kinsman_stays_behind_his_leader_until_he_has_recovered()
    {
        var man = Band([40])[0];
        var foe = meadow.Dummy(new(0, 0, 6), 1e6f);
        var health = man.Get<HealthComponent>()!;
        meadow.Pass(3);
        Assert.True(AwayFromFoe() < 3);
        health.SetCurrentAndMaxHealth(.3f * health.MaxHealth, health.MaxHealth);
        meadow.Pass(3);
        Assert.True(AwayFromFoe() > 7);
        // He waits quietly, and not between the hero and the camera.
        var place = man.Transform.Position;
        Assert.True(MathF.Abs(place.X - meadow.Home.X) > 1);
        for (var frame = 0; frame < 60; frame++)
        {
            meadow.Pass(1 / 60f);
            Assert.Equal(0, Vector3.Distance(place, man.Transform.Position), .05f);
        }
        meadow.Await(() => health.CurrentHealth > .65f * health.MaxHealth);
        Assert.True(AwayFromFoe() > 7);
        Assert.InRange(meadow.Until(() => AwayFromFoe() < 3), 1, 5);

        float AwayFromFoe() => Ground.Distance(man.Transform.Position, foe.Transform.Position);
    }

    /// <summary>He ran to and fro, even through the hero, whenever this one struck to another side.</summary>
    [Fact]
    public void A_badly_hurt_kinsman_waits_quietly_while_his_leader_strikes_on_all_sides()
    {
        var man = Band([40])[0];
        meadow.Dummy(new(0, 0, 6), 1e6f);
        var health = man.Get<HealthComponent>()!;
        health.SetCurrentAndMaxHealth(.1f * health.MaxHealth, health.MaxHealth);
        meadow.Pass(3);
        var place = man.Transform.Position;
        foreach (var yaw in (float[])[120, -100, 170, 0, 150])
        {
            meadow.Hero.FaceYaw(yaw);
            meadow.Pass(.4f);
            Assert.Equal(0, Vector3.Distance(place, man.Transform.Position), .05f);
        }
        // Now the fight has moved to his side.
        meadow.Pass(4);
        Assert.True(Vector3.Dot(man.Transform.Position - meadow.Home, meadow.Hero.Transform.Forward) < -1);
    }

    /// <summary>Their places behind him may lie in rocks, and on his other side they would be in the fight.</summary>
    [Fact]
    public void A_badly_hurt_kinsman_waits_beside_the_rocks_behind_his_leader()
    {
        var rock = new SceneObject("Rock").Add<BoxCollider>();
        (rock.Transform.Position, rock.Size) = (meadow.Home + new Vector3(0, 1, -4.5f), new(8, 4, 4));
        var man = Band([40])[0];
        man.Transform.Position = meadow.Home + new Vector3(1, 0, 4);
        meadow.Dummy(new(0, 0, 6), 1e6f);
        var health = man.Get<HealthComponent>()!;
        health.SetCurrentAndMaxHealth(.2f * health.MaxHealth, health.MaxHealth);
        meadow.Pass(3);
        var place = man.Transform.Position;
        Assert.True(place.Z < meadow.Home.Z + 1.5f);
        meadow.Pass(1);
        Assert.Equal(0, Vector3.Distance(place, man.Transform.Position), .05f);
    }

    /// <summary>
    /// A wall that their leader had built in a gorge shut kinsmen out of the next arena, where they stood in each other. Freed thralls, who
    /// stand still between fights, held them up as well.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Kinsmen_follow_their_leader_past_his_own_wall_and_freed_thralls(bool wall)
    {
        foreach (var x in (float[])[-3, 3])
        {
            var cliff = new SceneObject("Cliff").Add<BoxCollider>();
            (cliff.Transform.Position, cliff.Size) = (meadow.Home + new Vector3(x, 2, 5), new(1, 4, 40));
        }
        var men = Band([-70, 0, 70]);
        if (wall) FieldStonesAbility.Raise(meadow.Home + new Vector3(0, 0, 2), yaw: 0, width: 3.6f, lifetime: 13, collapseDamage: 0, meadow.Hero);
        else
            for (var x = -2; x <= 2; x++) meadow.Dummy(new(x, 0, 2), 100).ChangeSides(meadow.Hero.Targetable!.Team);
        meadow.Hero.Transform.Position += new Vector3(0, 0, 15);
        meadow.Pass(5);
        Assert.All(men, man => Assert.InRange(Ground.Distance(man.Transform.Position, meadow.Hero.Transform.Position), 0, 5));
    }

    [Fact]
    public void Kinsmen_charge_only_at_the_word_of_the_hero_whom_they_follow()
    {
        var men = Band([-70, 70]);
        var friend = FighterTemplates.Hero.Spawn(meadow.Home + new Vector3(3, 0, 0), Quaternion.Identity).Get<PlayerController>()!;
        meadow.Dummy(new(0, 0, 8), 1e6f);
        men[1].Initialize(friend, new(1, 0, 0), 0);
        friend.Run(friend.Add<ChargeAbility>().Execute());
        Assert.Equal([false, true], men.Select(static man => man.Charging));
    }

    /// <summary>A song strengthens the kinsmen who hear it begin, and must not weaken one who joins while it is sung.</summary>
    [Fact]
    public void A_kinsman_who_joins_during_a_song_keeps_his_strength()
    {
        var singer = Band([-70])[0];
        var usual = singer.AttackDamage;
        meadow.Hero.Run(KinsmanCare.Lift(1.4f, 8));
        var late = Band([70])[0];
        Assert.Equal((1.4f * usual, usual), (singer.AttackDamage, late.AttackDamage));
        meadow.Pass(8.1f);
        Assert.Equal((usual, usual), (MathF.Round(singer.AttackDamage, 3), late.AttackDamage));
    }

    /// <summary>Two heroes have the skill that passes wounds on, and one of them leaves the party.</summary>
    [Fact]
    public void Wounds_pass_to_other_foes_while_one_hero_has_that_skill()
    {
        var friend = FighterTemplates.Hero.Spawn(meadow.Home + new Vector3(9, 0, 0), Quaternion.Identity);
        meadow.Hero.Add<TheDebtPassesSkill>();
        friend.Add<TheDebtPassesSkill>();
        friend.DestroyNow();
        var (first, next) = (meadow.Dummy(new(0, 0, 5), 100), meadow.Dummy(new(1, 0, 5), 100));
        BleedEffect.Apply(first.Get<CombatTargetComponent>(), 10, 5);
        first.Get<CombatTargetComponent>()!.Receiver.ForceKillAdministrative();
        meadow.Pass(.1f);
        Assert.Equal(7, BleedEffect.PerSecondOn(next.Owner), .01f);
    }

    private AllyFollower[] Band(float[] flanks) =>
    [
        .. flanks.Select(flank =>
        {
            Vector3 place = new(flank / 30, 0, -3);
            var man = FighterTemplates.Kinsman.Spawn(meadow.Home + place, Quaternion.Identity).Get<AllyFollower>()!;
            man.Initialize(meadow.Hero, place, flank);
            return man;
        }),
    ];
}
