using System.Numerics;
using Engine;
using Engine.Physics;
using Roguelike.Abilities;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Fights;

/// <summary>
/// Combines everything that a hero can do with everything that can happen to him, in either order. Afterwards he must stand where he is
/// seen, walk, roll and strike, be hurt again, and have exactly the strength that he had before.
/// </summary>
public sealed class TwoAtOnceTests
{
    private const float Apart = .25f;

    private static readonly Dictionary<string, Action<Field>> Turns = new()
    {
        ["he falls and is raised"] = static field =>
        {
            Strike(field.Hero, 1e5f);
            field.Hero.ReviveIfDowned(1, "test");
        },
        ["he cheats death"] = static field =>
        {
            field.Hero.Stats.ReviveCharges = 1;
            Strike(field.Hero, 1e5f);
        },
        ["he burns"] = static field => Burning.Ignite(field.Hero.Targetable!, 2, 2),
        ["he is dragged away"] = static field => field.Hero.Get<KnockbackReceiver>()!.ApplyKnockback(-Vector3.UnitZ, 5),
        ["he is thrown down and freed"] = static field =>
        {
            var (_, target) = AmbusherTests.Stalk(field);
            field.Await(static () => AbrekAmbusher.Pinning != null, 9);
            field.Pass(.5f);
            target.Receiver.ForceKillAdministrative();
        },
        ["he rolls"] = static field => field.Buttons.Press(new() { Dodge = true }),
        ["he strikes"] = static field => field.Buttons.Press(new() { LightAttack = true }),
        ["his foes die"] = static field => Each(static thrall => thrall.Self!.Receiver.ForceKillAdministrative()),
        ["his foes come over"] = static field => Each(thrall => thrall.ChangeSides(field.Hero.Targetable!.Team)),
        ["his foes vanish"] = static _ => Each(static thrall => thrall.Owner.Destroy()),
        ["he goes on to the next arena"] = static field =>
            ArenaMapDirector.MoveBody(field.Hero, field.Home + new Vector3(40, 0, 20), Quaternion.Identity),
        ["cards are laid before him"] = static field =>
        {
            field.Hero.CommandSource = null;
            field.Pass(1);
            field.Hero.CommandSource = field.Buttons;
        },
        ["the game is paused"] = static field =>
        {
            GameTime.Hold(nameof(TwoAtOnceTests), held: true);
            field.Pass(.3f);
            GameTime.Hold(nameof(TwoAtOnceTests), held: false);
        },
        ["a frame takes long"] = static _ =>
        {
            var usual = Clock.FixedFrameSeconds;
            Clock.FixedFrameSeconds = .3f;
            Game.Step();
            Clock.FixedFrameSeconds = usual;
        },
    };

    public static TheoryData<string> Names => [.. Turns.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_hero_recovers_fully_from_two_actions_at_once_while(string turn)
    {
        List<string> faults = [];
        foreach (var deed in Deeds())
            foreach (var deedFirst in (bool[])[true, false])
            {
                using Field field = new(deed.Class);
                var before = Prepare(field);
                deed.Learn(field.Hero);
                if (deedFirst) deed.Do(field.Buttons);
                else Turns[turn](field);
                field.Pass(Apart);
                if (deedFirst) Turns[turn](field);
                else deed.Do(field.Buttons);
                field.Pass(Apart);
                field.Buttons.Hold(down: false);
                field.Buttons.Guard(down: false);
                // An abrek's smoke clears after five seconds.
                field.Pass(5);
                faults.AddRange(Faults(field, before).Select(fault => $"{deed.Name}{(deedFirst ? "" : " afterwards")}: {fault}"));
            }
        Assert.Empty(faults);
    }

    /// <summary>Returns every ability, and everything that the buttons of each class do.</summary>
    private static IEnumerable<Deed> Deeds()
    {
        foreach (var kind in typeof(ActiveAbility).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(ActiveAbility))))
            yield return new(
                kind.Name, kind == typeof(ScatterShotAbility) ? HeroClass.Bowman : HeroClass.Swordsman,
                hero => typeof(SceneObject).GetMethod("Add")!.MakeGenericMethod(kind).Invoke(hero.Owner, null),
                static buttons => buttons.UseAbility());
        foreach (var heroClass in Enum.GetValues<HeroClass>())
        {
            yield return Button("light", static buttons => buttons.Press(new() { LightAttack = true }));
            yield return Button("heavy", static buttons => buttons.Press(new() { HeavyAttack = true }));
            yield return Button("guard", static buttons => buttons.Guard(down: true));
            yield return Button("roll", static buttons => buttons.Press(new() { Dodge = true }));
            yield return Button("held back", static buttons =>
            {
                buttons.Press(new() { HeavyAttack = true });
                buttons.Hold(down: true);
            });

            Deed Button(string name, Action<Buttons> press) => new($"{heroClass} {name}", heroClass, static _ => { }, press);
        }
    }

    private static string Prepare(Field field)
    {
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        // Oaths and duels end sooner this way.
        field.Hero.Stats.AbilityDurationMultiplier = .25f;
        foreach (var place in (Vector3[])[new(0, 0, 1.9f), new(2.5f, 0, 2), new(0, 0, 7)]) field.Dummy(place, 5000);
        return Measures(field.Hero);
    }

    private static string Measures(PlayerController hero) => string.Join(' ', typeof(RoguelikeStats).GetProperties()
        .Where(static one => one.PropertyType == typeof(float)).Select(one => $"{one.Name} {one.GetValue(hero.Stats):0.000}"));

    private static IEnumerable<string> Faults(Field field, string before)
    {
        var (hero, walker) = (field.Hero, field.Hero.Get<CharacterBody>()!);
        if (hero.IsDead) yield return "he is dead";
        if (hero.IsAttacking || hero.IsDodging || hero.IsGuarding) yield return "he is still at it";
        if (hero.IsDrawingBow || hero.IsChargingHeavy || hero.AimDraw >= 0) yield return "he holds something back";
        if (hero.IsConcealed) yield return "he is hidden";
        if (hero.Protection.Evasion > 0 || MathF.Abs(hero.Protection.Armor - hero.Kit.Armour) > .001f) yield return "he is protected";
        if (hero.Get<KnockbackReceiver>()!.MassFactor < 1) yield return "nothing pushes him";
        if (Measures(hero) != before) yield return $"{before} became {Measures(hero)}";
        if (hero.Transform.Child("Visual")!.LocalPosition != default || MathF.Abs(hero.Transform.Position.Y) > .1f)
            yield return "he stands beside himself";
        foreach (var thrall in Find.All<ThrallWarrior>())
        {
            if (thrall.IsDead || thrall.HasChangedSides) continue;
            var body = thrall.Get<CharacterBody>()!;
            if (!body.Enabled || walker.Ignores(body) || MathF.Abs(thrall.Transform.Position.Y) > .1f) yield return "a thrall is not in his way";
        }
        Each(static thrall => thrall.Owner.Destroy());
        field.Pass(.1f);
        var from = hero.Transform.Position;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(.5f);
        field.Buttons.Move(default);
        if (Vector3.Distance(from, hero.Transform.Position) < 2) yield return "he can't walk";
        field.Buttons.Press(new() { Dodge = true });
        Game.Step();
        if (!hero.IsDodging) yield return "he can't roll";
        field.Pass(.5f);
        var foe = field.Dummy(hero.Transform.Position + 1.8f * hero.Transform.Forward - field.Home, 1000).Health!;
        field.Buttons.Press(new() { LightAttack = true });
        if (!float.IsFinite(field.Until(() => foe.CurrentHealth < 1000, 2))) yield return "he can't strike";
        List<float> wounds = [];
        hero.Events.Wounded += wounds.Add;
        var health = hero.Health!.CurrentHealth;
        Strike(hero, 10);
        if (hero.Health.CurrentHealth >= health || wounds.Count != 1) yield return "he can't be hurt";
    }

    private static void Strike(PlayerController hero, float damage) => hero.Targetable!.Receiver.ApplyDamage(new(damage, canEvade: false));

    private static void Each(Action<ThrallWarrior> action)
    {
        foreach (var thrall in Find.All<ThrallWarrior>()) action(thrall);
    }

    private sealed record Deed(string Name, HeroClass Class, Action<PlayerController> Learn, Action<Buttons> Do);
}
