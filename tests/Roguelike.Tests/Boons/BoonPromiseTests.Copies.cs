using System.Numerics;
using Engine;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Boons;

public sealed partial class BoonPromiseTests
{
    private const float More = 2, Less = .5f;

    /// <summary>What further copies improve beside the numbers that <see cref="Promises"/> compares with the cards.</summary>
    private static readonly Promise[] Gains =
    [
        new("whirlwind", Recharge, Less),
        new("burka_guard", GuardSeconds, More),
        new("kinzhal_throw", HurtFoes, More) { Place = Crowd },
        new("scatter_shot", HurtFoes, More) { Place = Crowd, Class = HeroClass.Bowman },
        new("stone_volley", Harm, More) { Place = Crowd },
        new("kin_charge", ChargeSeconds, More) { Place = Follower },
        new("wrestlers_throw", Harm, More),
        new("wrestlers_throw", ThrowDistance, More),
        new("mountain_leap", LeapDistance, More),
        new("kortali", CalmFoes, More) { Place = Crowd },
        new("kortali", CalmSeconds, More),
        new("field_stones", WallWidth, More),
        new("field_stones", WallSeconds, More),
        new("hearth_chain", StrongSeconds, More),
        new("turpal_challenge", StrongSeconds, More),
        new("salt_in_the_wound", WoundOnFoe, More) { First = Salt },
        new("salt_in_the_wound", WoundSeconds, More) { First = Salt },
        new("wolfs_tooth", WoundOnFoe, More) { First = static field => Blow(field) },
        new("wolfs_tooth", WoundSeconds, More) { First = static field => Blow(field) },
        new("burning_blade", WoundOnFoe, More) { First = static field => Blow(field) },
        new("burning_blade", WoundSeconds, More) { First = static field => Blow(field) },
        new("broadhead", WoundOnFoe, More) { First = static field => Blow(field), Class = HeroClass.Bowman },
        new("broadhead", WoundSeconds, More) { First = static field => Blow(field), Class = HeroClass.Bowman },
        new("fire_arrows", WoundOnFoe, More) { First = static field => Blow(field), Class = HeroClass.Bowman },
        new("fire_arrows", WoundSeconds, More) { First = static field => Blow(field), Class = HeroClass.Bowman },
        new("brand", EmberDamage, More),
        new("brand", EmberSeconds, More),
        new("eagle_eye", FortyShots, More) { Place = Giant, Class = HeroClass.Bowman },
        new("whetstone", CriticalHits, More),
        new("felling_stroke", HeavyBlowDamage, More) { Place = FoesInReach, Class = HeroClass.Axeman },
        new("mowers_swing", HeavyBlowDamage, More) { Place = FoesInReach },
        new("stone_hurl", Boulder, More) { Place = static field => field.Dummy(new(-8, 0, 14), 1e6f) },
        new("throat_cut", FinishedShare, More) { Class = HeroClass.Abrek },
        new("soft_ichigi", HiddenStride, More) { Class = HeroClass.Abrek },
        new("unbowed", WoundInSwing, Less) { Class = HeroClass.Axeman },
        new("papakha", SecondsUntilFirm, Less),
        new("draw_cut", SecondsUntilDrawn, Less),
        new("blood_price", Price, Less) { Held = "whirlwind" },
        new("shield_wall", static _ => Band.Get<HealthComponent>()!.MaxHealth, More) { Place = Kinsman },
        new("belkhi", Deserters, More) { Place = Crowd },
        new("tower_stones", Stones, More),
        new("tower_beacons", static _ => TowerBeaconSkill.PartyWarning(), More),
        new("mekhk_khel", PoorestHoard, More),
    ];

    /// <summary>All boons that a hero can take several times, but for one whose second copy has nothing left to heal.</summary>
    public static TheoryData<string> Repeatable =>
        [.. BoonCatalog.All.Where(static boon => boon.MaxStacks > 1 && boon.Id != "bread_and_salt").Select(static boon => boon.Id)];

    private static HealthComponent[] Thralls => [.. Find.All<ThrallWarrior>().Select(static thrall => thrall.Get<HealthComponent>()!)];

    [Theory]
    [MemberData(nameof(Repeatable))]
    public void Each_further_copy_of_a_boon_gives_more(string id)
    {
        var gains = Array.FindAll(Gains, gain => gain.Id == id);
        Assert.True(
            gains.Length > 0 || Array.Exists(Promises, promise => promise.Id == id && promise.IsOnCard),
            $"What does a second copy of {id} improve? Measure it in a row of {nameof(Gains)}.");
        foreach (var gain in gains)
        {
            var before = Measure(gain, id);
            for (var copies = 2; copies <= Math.Min(3, BoonCatalog.ById(id)!.MaxStacks); copies++)
            {
                var now = Measure(gain, id, copies);
                Assert.True(
                    gain.Factor > 1 ? now > 1.001f * before && float.IsFinite(now) : now < .999f * before,
                    $"{gain.Measure.Method.Name}: {before} with {copies - 1}, {now} with {copies}.");
                before = now;
            }
        }
    }

    private static float Lost(IEnumerable<HealthComponent> foes) => foes.Sum(static foe => foe.MaxHealth - foe.CurrentHealth);

    private static void Crowd(Field field)
    {
        for (var i = 0; i < 14; i++) field.Dummy(new(1.2f * (i % 7 - 3), 0, i < 7 ? 3 : 12.8f), 1e5f);
    }

    /// <summary>Puts a dozen more foes where one heavy blow reaches them all. It gets weaker on its way.</summary>
    private static void FoesInReach(Field field)
    {
        for (var i = 0; i < 12; i++) field.Dummy(1.8f * Ground.Toward(10 * i - 55), 1e5f);
    }

    private static void Follower(Field field)
    {
        Vector3 beside = new(2, 0, -2);
        FighterTemplates.Kinsman.Spawn(field.Home + beside, Quaternion.Identity).Get<AllyFollower>()!.Initialize(field.Hero, beside, 40);
    }

    private static void Salt(Field field)
    {
        var events = HeroEvents.For(field.Hero.Owner);
        events.RaisePerfectDodged();
        events.RaiseHitLanded(Victim<ThrallWarrior>().Get<CombatTargetComponent>()!, 1, crit: false);
    }

    private static float Recharge(Field field)
    {
        UseAbility(field);
        return field.Until(() => field.Hero.Get<ActiveAbility>()!.IsReady, 60);
    }

    /// <summary>Returns after how many seconds a blow is no longer turned aside.</summary>
    private static float GuardSeconds(Field field)
    {
        for (var late = .5f; late < 5; late += .05f)
        {
            field.Hero.Run(field.Hero.Get<ActiveAbility>()!.Execute());
            field.Pass(late);
            if (Wound(field) > 0) return late;
            field.Pass(1);
        }
        return 5;
    }

    private static float Harm(Field field)
    {
        UseAbility(field);
        field.Pass(3);
        return Lost(Thralls);
    }

    private static float HurtFoes(Field field)
    {
        Harm(field);
        return Thralls.Count(static foe => foe.CurrentHealth < foe.MaxHealth);
    }

    private static float ChargeSeconds(Field field)
    {
        UseAbility(field);
        return field.Until(static () => !Band.Charging, 60);
    }

    private static float ThrowDistance(Field field)
    {
        Harm(field);
        return Ground.Distance(Victim<ThrallWarrior>().Transform.Position, field.Home);
    }

    private static float LeapDistance(Field field)
    {
        Harm(field);
        return Ground.Distance(field.Hero.Transform.Position, field.Home);
    }

    private static float CalmFoes(Field field)
    {
        UseAbility(field);
        return Find.All<ThrallWarrior>().Count(static thrall => thrall.IsPacified);
    }

    private static float CalmSeconds(Field field)
    {
        UseAbility(field);
        return field.Until(static () => !Find.First<ThrallWarrior>()!.IsPacified, 60);
    }

    private static float WallWidth(Field field)
    {
        UseAbility(field);
        return Find.Named("FieldStones")!.Get<BoxCollider>()!.Size.X;
    }

    private static float WallSeconds(Field field)
    {
        UseAbility(field);
        return field.Until(static () => Find.Named("FieldStones") == null, 60);
    }

    /// <summary>Returns for how long an ability strengthens the hero's blows.</summary>
    private static float StrongSeconds(Field field)
    {
        var foe = Victim<ThrallWarrior>().Get<CombatTargetComponent>()!;
        UseAbility(field);
        return field.Until(() => HeroEvents.For(field.Hero.Owner).DamageScaleFor(foe) < 1.01f, 60);
    }

    /// <summary>Returns the health that a foe loses in a second because he bleeds or burns.</summary>
    private static float WoundOnFoe(Field field)
    {
        var foe = Victim<ThrallWarrior>().Owner;
        return BleedEffect.PerSecondOn(foe) + Burning.PerSecondOn(foe);
    }

    private static float WoundSeconds(Field field) => field.Until(() => WoundOnFoe(field) == 0, 60);

    private static float EmberDamage(Field field)
    {
        HeroEvents.For(field.Hero.Owner).RaiseHeavyLanded(Victim<ThrallWarrior>().Transform.Position, charge: 1);
        field.Pass(3);
        return Lost(Thralls);
    }

    private static float EmberSeconds(Field field)
    {
        HeroEvents.For(field.Hero.Owner).RaiseHeavyLanded(Victim<ThrallWarrior>().Transform.Position, charge: 1);
        return field.Until(static () => HazardPatch.Active.Count == 0, 60);
    }

    private static float FortyShots(Field field) => Enumerable.Range(0, 40).Sum(_ => BlowOnGiant(field));

    private static float CriticalHits(Field field) => Enumerable.Range(0, 2000).Count(_ =>
    {
        field.Hero.Stats.RollDamage(10, forceCrit: false, out var crit);
        return crit;
    });

    private static float HeavyBlowDamage(Field field)
    {
        HeavyBlow(field);
        return Lost(Thralls);
    }

    /// <summary>Returns the damage of a charged blow to the farthest foe.</summary>
    private static float Boulder(Field field)
    {
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Buttons.Hold(true);
        field.Pass(2);
        field.Buttons.Hold(false);
        field.Pass(2);
        return Lost([Thralls.MaxBy(foe => Ground.Distance(foe.Transform.Position, field.Home))!]);
    }

    /// <summary>Returns the share of his health at which a foe survives a blow from hiding.</summary>
    private static float FinishedShare(Field field)
    {
        for (var share = .45f; share < 1; share += .1f)
        {
            var foe = Victim<ThrallWarrior>();
            foe.SetCurrentAndMaxHealth(share * 1e6f, 1e6f);
            BlowFromHiding(field);
            if (!foe.IsDead) return share;
            field.Buttons.Guard(down: false);
            field.Pass(Stealth.VanishCooldown);
            field.Hero.Transform.Position = field.Home;
            field.Dummy(new(0, 0, 1.8f), 1e6f);
        }
        return 1;
    }

    private static float SecondsUntilFirm(Field field)
    {
        for (var clean = 3f; clean < 15; clean += .5f)
        {
            field.Hero.Health!.SetCurrentAndMaxHealth(100, 100);
            field.Pass(clean);
            if (Wound(field) == 0) return clean;
        }
        return 15;
    }

    private static float SecondsUntilDrawn(Field field)
    {
        Blow(field);
        return field.Until(() => HeroEvents.For(field.Hero.Owner).IsCritPrimed);
    }

    /// <summary>Returns the health that a second use at once costs.</summary>
    private static float Price(Field field)
    {
        UseAbility(field);
        field.Pass(1);
        var before = field.Hero.Health!.CurrentHealth;
        UseAbility(field);
        return before - field.Hero.Health.CurrentHealth;
    }

    private static float Deserters(Field field)
    {
        foreach (var thrall in Find.All<ThrallWarrior>()) HeroEvents.For(field.Hero.Owner).RaiseStoodDown(thrall);
        return Thralls.Count(foe => !foe.Get<CombatTargetComponent>()!.IsHostileTo(field.Hero.Targetable!.Team));
    }

    private static float Stones(Field field)
    {
        Kill(field, 1);
        return field.Hero.Get<TowerStonesSkill>()!.Gathered;
    }

    /// <summary>Returns the rarity of the best card in the poorest of many hoards.</summary>
    private static float PoorestHoard(Field field) => Enumerable.Range(0, 100)
        .Min(_ => BoonDraw.Draw(field.Hero, 3, golden: false, rareFloor: false).Max(static boon => (int)boon.Rarity));
}
