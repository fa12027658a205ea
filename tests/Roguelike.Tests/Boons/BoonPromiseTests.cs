using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Engine.Physics;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Boons;

/// <summary>Measures in a fight what a card promises: once without the boon, once with it.</summary>
public sealed partial class BoonPromiseTests
{
    private static readonly Promise[] Promises =
    [
        new("kinzhal_edge", Blow, 1.2f),
        new("duj_oath", Blow, 1.45f),
        new("bart", Blow, .85f),
        new("wolfs_tooth", Blow, .85f),
        new("burning_blade", Blow, .85f),
        new("two_blades", Blow, .85f) { NotOnCard = true },
        new("two_blades", BlowOnGiant, 1.35f) { Place = Giant },
        new("draw_cut", Blow, 2) { First = static field => field.Pass(2.3f), NotOnCard = true },
        new("yakh", Blow, 1.06f) { First = static field => field.Pass(4.2f) },
        new("yakh", Blow, 1.48f) { First = static field => field.Pass(40), NotOnCard = true },
        new("draw_cut", Blow, 1) { First = static field => Blow(field) },
        new("draw_cut", HeavyBlow, 1) { First = static field => field.Pass(2.3f) },
        new("yakh", Blow, 1)
        {
            First = static field =>
            {
                field.Pass(40);
                Wound(field);
            },
        },
        new("blood_debt", Blow, 1.35f) { First = static field => Wound(field) },
        new("falcon", Blow, 1.25f) { First = static field => field.Pass(3.2f) },
        new("falcon", HeavyBlow, 1.25f) { First = static field => field.Pass(3.2f) },
        new("falcon", UseAbility, 1.25f) { First = static field => field.Pass(3.2f), Held = "whirlwind" },
        new("falcon", Blow, 1.25f) { First = static field => field.Pass(3.2f), Class = HeroClass.Bowman },
        new("falcon", HeavyBlow, 1.25f) { First = static field => field.Pass(3.2f), Class = HeroClass.Abrek },
        new("solsa_oath", Blow, 1.03f) { First = static field => HeroEvents.For(field.Hero.Owner).RaisePerfectDodged() },
        new("illi_song", Blow, 1.2f) { First = static field => Kill(field, 5) },
        new("illi_song", Blow, 1) { First = static field => Kill(field, 4) },
        new("seven_fathers", Blow, 1.15f) { First = static _ => ClearWaves(7) },
        new("seven_fathers", Blow, 1) { First = static _ => ClearWaves(6) },
        new("field_is_won", Blow, 1.25f) { First = static field => HeroEvents.For(field.Hero.Owner).RaiseDuelWon() },
        new("turpal_challenge", Blow, 1.35f) { First = static field => UseAbility(field) },
        new("hearth_chain", Blow, 1.18f) { First = static field => UseAbility(field) },
        new("run_it_to_ground", Blow, 1.4f) { Place = static _ => new SceneObject("Waves").Add<WaveManager>().Enlist(Find.First<ThrallWarrior>()!) },
        new("run_it_to_ground", static _ => Find.First<ThrallWarrior>()!.MoveSpeed, .75f)
        {
            Place = static _ => new SceneObject("Waves").Add<WaveManager>().Enlist(Find.First<ThrallWarrior>()!),
            First = static field => field.Pass(.1f), NotOnCard = true,
        },
        new("chains_end", ThirdBlow, 2),
        new("woodcutters_rhythm", ThirdBlow, 1.33f),
        new("slab_breaker", HeavyBlow, 1.5f),
        new("splitting_maul", BlowOnGiant, 1.2f)
        {
            Class = HeroClass.Axeman, Place = Giant, First = static field => HeroEvents.For(field.Hero.Owner).RaiseHeavyLanded(field.Home + Vector3.UnitZ, 1),
        },
        new("bashlam_crown", UseAbility, 2) { Held = "whirlwind" },
        new("bellows", BurnOnFoe, 1.4f) { Held = "burning_blade" },
        new("hearth_chain", Wound, .7f) { First = static field => UseAbility(field) },
        new("burka_guard", Wound, 0) { First = static field => UseAbility(field) },
        new("papakha", Wound, 0) { First = static field => field.Pass(10.2f) },
        new("papakha", Wound, 1) { First = static field => field.Pass(5) },
        new("tower_vow", Wound, .65f) { First = static field => field.Pass(1) },
        new("tower_vow", Wound, 1) { First = static field => Stride(field) },
        new("burka_felt", Wound, .4f) { First = static field => Wound(field) },
        new("burka_felt", Wound, 1)
        {
            First = static field =>
            {
                Wound(field);
                field.Pass(2);
            },
        },
        new("back_to_stone", Wound, .78f) { Place = Wall, First = static field => field.Pass(.5f) },
        new("back_to_stone", Wound, .78f) { Place = Wall, First = LeanOnWall },
        new("shoulder_to_shoulder", Wound, .8f) { Place = Kinsman, First = static field => field.Pass(.5f) },
        new("soaked_burka", Burn, .75f),
        new("mountain_spring", BurnSeconds, .5f),
        new("mountain_stride", Stride, 1.15f),
        new("aurochs_hide", MaxHealth, 1.3f),
        new("aurochs_hide", static field => field.Hero.Health!.CurrentHealth, 1.3f),
        new("seven_fathers", MaxHealth, 1.56f) { First = static _ => ClearWaves(9), NotOnCard = true },
        new("lone_wolfs_oath", MaxHealth, .75f) { Class = HeroClass.Abrek },
        new("hearth_bread", HealthAfterRoad, 1.35f),
        new("duj_oath", HealthAfterRoad, 1 / 1.35f) { Held = "hearth_bread", NotOnCard = true },
        new("turpal_heart", HealthAfterDeath, 50) { Held = "second_wind" },
        new("blooded_steel", Drink, 1.07f),
        new("sure_footing", RollWait, .7f),
        new("lovzar_breath", BlockCost, 1 / 1.3f) { First = static field => field.Pass(4) },
        new("tower_stair", Breath, 1.35f),
        new("unbowed", WoundInSwing, .8f) { Class = HeroClass.Axeman, NotOnCard = true },
        new("wolfs_pack", SmokeSaved, .6f / .35f) { Class = HeroClass.Abrek, NotOnCard = true },
        new("lone_wolfs_oath", BlowFromHiding, 1.5f) { Class = HeroClass.Abrek },
        new("belt_of_blades", KnifeInBack, 1.5f) { Class = HeroClass.Abrek, NotOnCard = true },
        new("wrestlers_shoulder", PushCost, .5f),
        new("brass_boss", BlockCost, .85f) { Class = HeroClass.Axeman },
        new("long_smoke", HiddenSeconds, 1.4f) { Class = HeroClass.Abrek },
        new("belt_of_blades", static field => field.Hero.KnifeBelt, 8 / 6f) { Class = HeroClass.Abrek },
        new("cliff_breaker", UseAbility, 7) { Held = "mountain_leap", Place = static field => field.Dummy(new(0, 0, 12), 1e6f) },
        // It adds 15 % of the speed without smoke, which is a fifth higher already.
        new("soft_ichigi", HiddenStride, 1.35f / 1.2f) { Class = HeroClass.Abrek, NotOnCard = true },
        new("whetstone", static field => 1 + field.Hero.Stats.CritChance, 1.1f),
        new("steady_draw", AttackPace, 1.2f) { Class = HeroClass.Bowman },
        new("quick_hands", AttackPace, 1.25f),
        new("wolf_blood", AttackPace, 1.12f) { First = static field => Kill(field, 1) },
        new("wolf_blood", AttackPace, 1.36f) { First = static field => Kill(field, 4), NotOnCard = true },
        new("wolf_blood", AttackPace, 1)
        {
            First = static field =>
            {
                Kill(field, 4);
                field.Pass(6.1f);
            },
        },
        new("rally", static _ => Band.AttackDamage, 1.3f) { Place = Kinsman },
        new("bart", static _ => Band.AttackDamage, 1.6f) { Place = Kinsman },
        new("kinsmen", static _ => Band.MoveSpeed, 1.3f) { Place = Kinsman },
        new("kunak_bond", static _ => Band.AttackDamage, 1.3f)
        {
            Place = Kinsman, First = static field => field.Hero.Health!.SetCurrentAndMaxHealth(30, 100),
        },
        new("illi_song", static _ => Band.AttackDamage, 1.4f) { Place = Kinsman, First = static field => Kill(field, 5) },
    ];

    private static AllyFollower Band => Find.First<AllyFollower>(includeInactive: true)!;

    public static TheoryData<int, string> Rows()
    {
        TheoryData<int, string> rows = [];
        for (var i = 0; i < Promises.Length; i++) rows.Add(i, Promises[i].Id);
        return rows;
    }

    [Theory]
    [MemberData(nameof(Rows))]
    public void A_boon_does_what_its_card_says(int row, string id)
    {
        var promise = Promises[row];
        var without = Measure(promise, null);
        Assert.True(without > 0, "nothing to compare with");
        var factor = Measure(promise, id) / without;
        Assert.Equal(promise.Factor, factor, .008f);
        var card = BoonCatalog.ById(id)!;
        if (!promise.IsOnCard) return;
        AssertTold($"{card.Effect} {card.Cost}", factor);
        if (card.MaxStacks == 1) return;
        var withTwo = Measure(promise, id, copies: 2) / without;
        Assert.True(factor > 1 ? withTwo > factor + .01f : withTwo < factor - .01f, $"A second copy makes {withTwo} of {factor}.");
        // A card whose numbers depend on the copies tells what all of them do together.
        if (card.EffectOf(1) != card.EffectOf(2)) AssertTold(card.EffectOf(2), withTwo);

        static void AssertTold(string effect, float measured)
        {
            if (effect.Contains('%'))
                Assert.Contains(
                    Regex.Matches(effect, @"(\d+)%"),
                    told => MathF.Abs(int.Parse(told.Groups[1].Value) - 100 * MathF.Abs(measured - 1)) < 1.6f);
        }
    }

    [Theory]
    [InlineData("wolfs_tooth", HeroClass.Swordsman)]
    [InlineData("burning_blade", HeroClass.Swordsman)]
    [InlineData("broadhead", HeroClass.Bowman)]
    [InlineData("fire_arrows", HeroClass.Bowman)]
    public void A_foe_bleeds_or_burns_for_as_long_as_the_card_says(string id, HeroClass heroClass)
    {
        using Field field = new(heroClass);
        field.Dummy(new(0, 0, 1.8f), 1e6f);
        var card = BoonCatalog.ById(id)!;
        RewardChoice.From(card).Grant(field.Hero);
        Blow(field);
        var foe = Victim<ThrallWarrior>().Owner;
        // A blow returns .3 seconds after the hit.
        var seconds = .3f + field.Until(() => BleedEffect.PerSecondOn(foe) == 0 && Burning.PerSecondOn(foe) == 0, 30);
        Assert.Equal(float.Parse(Regex.Match(card.EffectOf(1), @"for ([\d.]+) s").Groups[1].Value), seconds, .5f);
    }

    /// <summary>Each blow put the next loss of health off, so that a quick swordsman's victims never bled while he struck them.</summary>
    [Theory]
    [InlineData("wolfs_tooth")]
    [InlineData("burning_blade")]
    public void A_foe_also_bleeds_or_burns_while_the_hero_goes_on_striking_him(string id)
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, 1.8f), 1e6f);
        foreach (var boon in (string[])[id, "quick_hands", "quick_hands"]) RewardChoice.From(BoonCatalog.ById(boon)!).Grant(field.Hero);
        var (lost, before) = (0f, foe.Health!.CurrentHealth);
        foe.Health.OnHealthChanged += now =>
        {
            if (MeleeStrike.Resolving == null) lost += before - now;
            before = now;
        };
        field.Until(() =>
        {
            field.Buttons.Press(new() { LightAttack = true });
            return false;
        }, 10);
        var perSecond = BleedEffect.PerSecondOn(foe.Owner) + Burning.PerSecondOn(foe.Owner);
        Assert.InRange(lost, 8 * perSecond, 10 * perSecond);
    }

    [Theory]
    [InlineData("papakha")]
    [InlineData("burka_guard")]
    [InlineData("papakha", "burka_guard")]
    public void A_wound_that_is_given_back_costs_nothing_and_the_next_one_is_felt(params string[] boons)
    {
        using Field field = new();
        field.Dummy(new(0, 0, 1.8f), 1e6f);
        field.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
        foreach (var id in boons) RewardChoice.From(BoonCatalog.ById(id)!).Grant(field.Hero);
        field.Pass(10.2f);
        UseAbility(field);
        var felt = 0;
        HeroEvents.For(field.Hero.Owner).Wounded += _ => felt++;
        Wound(field);
        Assert.Equal(50, field.Hero.Health.CurrentHealth);
        field.Pass(1);
        Wound(field);
        Assert.Equal(2, felt);
    }

    /// <summary>The damage once grew until it was no number any more. It hurt no foe, and the wave never ended.</summary>
    [Fact]
    public void A_blow_still_hurts_after_thousands_of_oaths()
    {
        using Field field = new();
        field.Dummy(new(0, 0, 1.8f), 1e6f);
        RewardChoice.From(BoonCatalog.ById("solsa_oath")!).Grant(field.Hero);
        for (var i = 0; i < 4000; i++) HeroEvents.For(field.Hero.Owner).RaisePerfectDodged();
        Assert.True(Blow(field) > 0);
    }

    /// <summary>A guest may leave the party during his song. The kinsmen whom it strengthened stayed that strong for the whole run.</summary>
    [Fact]
    public void Kinsmen_lose_the_strength_of_a_song_when_its_hero_leaves()
    {
        using Field field = new();
        Kinsman(field);
        var damage = Band.AttackDamage;
        RewardChoice.From(BoonCatalog.ById("illi_song")!).Grant(field.Hero);
        Kill(field, 5);
        Assert.Equal(1.4f * damage, Band.AttackDamage, .01f);
        field.Hero.Owner.DestroyNow();
        Assert.Equal(damage, Band.AttackDamage, .01f);
    }

    private static float Measure(Promise promise, string? boon, int copies = 1)
    {
        using Field field = new(promise.Class);
        field.Dummy(new(0, 0, 1.8f), 1e6f);
        promise.Place?.Invoke(field);
        Grant(promise.Held);
        for (var copy = 0; copy < copies; copy++) Grant(boon);
        promise.First?.Invoke(field);
        return promise.Measure(field);

        void Grant(string? id)
        {
            if (BoonCatalog.ById(id) is { } definition) RewardChoice.From(definition).Grant(field.Hero);
        }
    }

    private static float Blow(Field field) => Struck(field, Victim<ThrallWarrior>(), new() { LightAttack = true });

    private static float ThirdBlow(Field field)
    {
        Blow(field);
        Blow(field);
        return Blow(field);
    }

    private static float HeavyBlow(Field field) => Struck(field, Victim<ThrallWarrior>(), new() { HeavyAttack = true });

    private static float BlowOnGiant(Field field) => Struck(field, Victim<UlmarGiant>(), new() { LightAttack = true });

    private static HealthComponent Victim<T>()
        where T : Component =>
        Find.All<T>().Select(static foe => foe.Get<HealthComponent>()!).First(static health => !health.IsDead);

    private static float Struck(Field field, HealthComponent victim, PlayerCommands press)
    {
        var before = victim.CurrentHealth;
        field.Buttons.Press(press);
        field.Until(() => victim.CurrentHealth < before, 3);
        var lost = before - victim.CurrentHealth;
        field.Pass(.3f);
        return lost;
    }

    /// <summary>Returns the health that a blow of 20 takes from the hero.</summary>
    private static float Wound(Field field)
    {
        var (hero, striker) = (field.Hero, Victim<ThrallWarrior>().Get<CombatTargetComponent>()!);
        var before = hero.Health!.CurrentHealth;
        MeleeStrike.Land(striker, hero.Targetable!, striker.Position, -Vector3.UnitZ, new(20));
        return before - hero.Health.CurrentHealth;
    }

    private static float Burn(Field field)
    {
        var before = field.Hero.Health!.CurrentHealth;
        Burning.Ignite(field.Hero.Targetable!, 10, 1);
        field.Pass(1.5f);
        return before - field.Hero.Health.CurrentHealth;
    }

    private static float BurnSeconds(Field field)
    {
        Burning.Ignite(field.Hero.Targetable!, 1, 0);
        return field.Until(() => !field.Hero.Get<Burning>()!.IsBurning);
    }

    private static float BurnOnFoe(Field field)
    {
        Blow(field);
        return Burning.PerSecondOn(Victim<ThrallWarrior>().Owner);
    }

    /// <summary>Returns 1 and the share of his health that the hero gets back.</summary>
    private static float HealthAfterRoad(Field field)
    {
        field.Hero.Health!.SetCurrentAndMaxHealth(10, 100);
        HeroEvents.BroadcastGateTraveled();
        return (field.Hero.Health.CurrentHealth + 90) / 100;
    }

    private static float HealthAfterDeath(Field field)
    {
        field.Hero.Targetable!.Receiver.ApplyDamage(new(1e6f));
        return field.Hero.Health!.CurrentHealth;
    }

    private static float BlockCost(Field field)
    {
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        Wound(field);
        Game.Step();
        return 1 - field.Hero.StaminaFraction;
    }

    private static float PushCost(Field field)
    {
        field.Buttons.Guard(down: true);
        field.Pass(.1f);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.05f);
        return 1 - field.Hero.StaminaFraction;
    }

    private static float HiddenSeconds(Field field)
    {
        field.Buttons.Guard(down: true);
        Game.Step();
        return field.Until(() => !field.Hero.IsConcealed);
    }

    private static float Stride(Field field)
    {
        var from = field.Hero.Transform.Position;
        field.Buttons.Move(-Vector2.UnitY);
        field.Pass(2);
        return Vector3.Distance(from, field.Hero.Transform.Position);
    }

    private static float HiddenStride(Field field)
    {
        field.Buttons.Guard(down: true);
        Game.Step();
        field.Buttons.Guard(down: false);
        Assert.True(field.Hero.IsConcealed);
        return Stride(field);
    }

    private static float MaxHealth(Field field) => field.Hero.Health!.MaxHealth;

    /// <summary>Returns the blows that the hero lands in a second of striking, without the short pauses in between.</summary>
    private static float AttackPace(Field field)
    {
        List<double> blows = [];
        field.Hero.OnDamageDealt += (_, _) => blows.Add(Clock.Now);
        field.Until(() =>
        {
            field.Buttons.Press(new() { LightAttack = true });
            return blows.Count == 7;
        });
        return 6 / ((float)(blows[6] - blows[0]) - 6 / 30f);
    }

    /// <summary>Returns 1 and the share of a blow's damage that heals the hero.</summary>
    private static float Drink(Field field)
    {
        field.Hero.Health!.SetCurrentAndMaxHealth(10, 100);
        var blow = Blow(field);
        return 1 + (field.Hero.Health.CurrentHealth - 10) / blow;
    }

    private static float RollWait(Field field)
    {
        field.Buttons.Press(new() { Dodge = true });
        Game.Step();
        return field.Until(() => field.Hero.DodgeReady());
    }

    /// <summary>Returns the stamina that comes back in a second.</summary>
    private static float Breath(Field field)
    {
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        for (var blow = 0; blow < 8; blow++) Wound(field);
        field.Buttons.Guard(down: false);
        field.Pass(1);
        var before = field.Hero.StaminaFraction;
        field.Pass(1);
        return field.Hero.StaminaFraction - before;
    }

    private static float WoundInSwing(Field field)
    {
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Pass(.2f);
        return Wound(field);
    }

    /// <summary>Returns by how many seconds a kill from hiding brings the next smoke closer.</summary>
    private static float SmokeSaved(Field field)
    {
        Victim<ThrallWarrior>().SetCurrentAndMaxHealth(1, 1);
        var ready = Clock.Now + Stealth.VanishCooldown;
        BlowFromHiding(field);
        return (float)(ready - Clock.Now) - field.Hero.VanishReadyIn;
    }

    private static float BlowFromHiding(Field field)
    {
        field.Buttons.Guard(down: true);
        Game.Step();
        return Blow(field);
    }

    private static float KnifeInBack(Field field)
    {
        var victim = Victim<ThrallWarrior>();
        victim.Transform.Rotation = Quaternion.Identity;
        return Struck(field, victim, new() { HeavyAttack = true });
    }

    private static void Kill(Field field, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var victim = field.Dummy(new(5, 0, 5), 1).Get<CombatTargetComponent>()!;
            victim.Receiver.ForceKillAdministrative();
            HeroEvents.For(field.Hero.Owner).RaiseHitLanded(victim, 1, crit: false);
        }
    }

    private static void ClearWaves(int count)
    {
        for (var i = 0; i < count; i++) HeroEvents.BroadcastWaveCleared();
    }

    /// <summary>Uses the first ability, and returns the damage that it did to all foes.</summary>
    private static float UseAbility(Field field)
    {
        HealthComponent[] foes = [.. Find.All<ThrallWarrior>().Select(static thrall => thrall.Get<HealthComponent>()!)];
        var (before, first) = (foes.Sum(static foe => foe.MaxHealth - foe.CurrentHealth), default(PlayerCommands));
        first.PressAbility(0);
        field.Buttons.Press(first);
        field.Pass(.6f);
        return foes.Sum(static foe => foe.MaxHealth - foe.CurrentHealth) - before;
    }

    private static void Giant(Field field)
    {
        Victim<ThrallWarrior>().Transform.Position = field.Home + 30 * Vector3.UnitZ;
        field.Giant(new(0, 0, 2.5f)).Enabled = false;
        Game.Step();
    }

    private static void Wall(Field field) =>
        new SceneObject("Wall") { Transform = { Position = field.Home + new Vector3(0, 1, -1.3f) } }.Add<BoxCollider>().Size = new(4, 2, .5f);

    private static void LeanOnWall(Field field)
    {
        Stride(field);
        field.Buttons.Move(default);
        field.Hero.FaceYaw(0);
        field.Pass(.5f);
    }

    private static void Kinsman(Field field)
    {
        FighterTemplates.Kinsman.Spawn(field.Home + 2 * Vector3.UnitX, Quaternion.Identity).Get<AllyFollower>()!.Enabled = false;
        Game.Step();
    }

    private sealed record Promise(string Id, Func<Field, float> Measure, float Factor)
    {
        public HeroClass Class { get; init; }

        /// <summary>Id of a boon that the hero has in both measurements.</summary>
        public string? Held { get; init; }

        /// <summary>Whether the card tells another number than this one. It is also another one that grows with further copies.</summary>
        public bool NotOnCard { get; init; }

        /// <summary>Whether the card tells the measured number, which then changes further with each copy.</summary>
        public bool IsOnCard => Factor is not (0 or 1) && !NotOnCard;

        /// <summary>Adds other things and fighters to the scene before the boon is taken.</summary>
        public Action<Field>? Place { get; init; }

        /// <summary>Runs after the boon was taken, and before the measurement.</summary>
        public Action<Field>? First { get; init; }
    }
}
