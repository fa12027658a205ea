using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Rig;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

/// <summary>
/// Describes everybody on the host's machine at some quiet moments, and repeats to a guest what the host has sent. The guest must see
/// each of these moments in the same way.
/// </summary>
public sealed class SharedStateTests
{
    private readonly List<string> moments = [];
    private readonly Buttons buttons = new();

    [Fact]
    public void A_guest_sees_heroes_kinsmen_and_foes_in_the_same_state_as_his_host()
    {
        List<FarMachine.Heard> tape = [];
        using (Valley valley = new())
        {
            Valley.Host();
            Valley.Run.Waves!.Hero = null;
            Valley.Run.Hero!.CommandSource = null;
            Valley.Pass(5);
            foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Enabled = false;
            using (FarMachine guest = new(tape)) Play(guest);
        }
        using Valley seen = new();
        using FarHost host = new();
        HashSet<string> shown = [];
        host.Tell(tape, () => shown.UnionWith(Everybody()));
        Assert.True(moments.Count > 20);
        Assert.Empty(moments.Except(shown));
    }

    private void Play(FarMachine guest)
    {
        guest.Hero.PlayerId = "Borz";
        CoopSeats.Seat(guest.Hero);
        var hero = guest.Hero.Get<PlayerController>()!;
        hero.CommandSource = buttons;
        var at = hero.Transform.Position;
        ((BoonContext)hero).Skill<WhirlwindAbility>();
        var thrall = Raise(FighterTemplates.Thrall, at + new Vector3(1, 0, 9)).Get<ThrallWarrior>()!;
        thrall.SetKind(FoeKind.Shield);
        Raise(FighterTemplates.Thralls[1], at + new Vector3(4, 0, 9)).Get<ThrallWarrior>()!.SetKind(FoeKind.Drummer);
        var giant = Raise(FighterTemplates.Giant, at + new Vector3(-6, 0, 12)).Get<UlmarGiant>()!;
        giant.Configure(900, 1, 2);
        giant.ApplyAffix(UlmarAffix.Warlord);
        Rest();

        // He looks at a foe, hides behind his shield and waits for an ability.
        hero.Run(hero.Abilities!.Use(0));
        guest.Pass(120);
        buttons.Press(new() { ToggleLockOn = true });
        buttons.Guard(true);
        hero.Health!.SetCurrentAndMaxHealth(70, 130);
        thrall.Self!.Receiver.ApplyDamage(new(7, canEvade: false));
        thrall.Pacify(4);
        var (guarding, rallied) = (Find.All<AllyFollower>()[0], Find.All<AllyFollower>()[1]);
        guarding.Get<RigAnimator>()!.SwordGuard = true;
        rallied.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        guest.Pass(30);
        rallied.ReviveIfDowned();
        MeleeStrike.Strike(giant.Self, hero.Targetable!, new(5));
        Rest();
        buttons.Guard(false);

        hero.SetClass(HeroClass.Bowman);
        buttons.Hold(true);
        buttons.Press(new() { HeavyAttack = true });
        guest.Pass(120);
        Rest();
        buttons.Hold(false);
        guest.Pass(60);

        hero.SetClass(HeroClass.Abrek);
        buttons.Guard(true);
        Rest();

        void Rest()
        {
            guest.Pass(45);
            moments.AddRange(Everybody());
            guest.Pass(45);
        }
    }

    private static SceneObject Raise(Template kind, Vector3 at)
    {
        var made = kind.Spawn(at, Rotations.Look(-Vector3.UnitZ));
        RoguelikeNetworkManager.Share(made, kind);
        made.Get<Foe>()!.Enabled = false;
        return made;
    }

    private static IEnumerable<string> Everybody()
    {
        foreach (var hero in Find.All<PlayerController>())
        {
            if (hero.Get<HeroNetwork>() is not { } net) continue;
            yield return $"{PvpMatch.Mark(net.Colour)} the {hero.Class} at {Place(hero)}, {Health(hero)}, stamina {hero.StaminaFraction:0.0}, "
                + $"{Guard(hero)}, {(hero.IsConcealed ? "hidden" : "seen")}, "
                + $"{(hero.VanishReadyIn > 0 ? "out of smoke" : "with smoke")}, {(hero.IsChargingHeavy ? "charging" : "calm")}, "
                + $"looks at {Place(hero.LockedTarget)}";
            if (net.Colour == 0) continue;
            yield return $"aims {hero.AimDraw:0.0} at {Place(hero.AimTarget)}";
            // The host asks the ability itself, a guest what he was told of it.
            var (slot, own) = (net.Slot(0), hero.Abilities.OrNull()?.Get(0));
            yield return own != null
                ? $"{own.AbilityName} {own.Level} is ready in {own.ReadyIn:0} of {own.EffectiveCooldown:0.0} s"
                : $"{slot.Name} {slot.Level} is ready in {net.ReadyIn(slot):0} of {slot.Cooldown:0.0} s";
        }
        foreach (var kinsman in Find.All<AllyFollower>()) yield return $"kinsman {kinsman.CoatIndex} at {Place(kinsman)}, {Guard(kinsman)}, {Health(kinsman)}";
        foreach (var thrall in Find.All<ThrallWarrior>())
        {
            var body = thrall.Owner.GetInChildren<SkinnedMeshRenderer>()!.Mesh!.Name;
            yield return $"{thrall.Kind.Name} ({body}) at {Place(thrall)}, bows by {thrall.BowDegrees} degrees, {Health(thrall)}";
        }
        foreach (var giant in Find.All<UlmarGiant>())
            yield return $"giant {giant.Get<GiantRegalia>()?.Worn} {giant.AppliedTint} at {Place(giant)}, {Health(giant)}";
    }

    private static string Guard(Component body) => body.Get<RigAnimator>()!.SwordGuard ? "guarding" : "open";

    private static string Health(Component body) =>
        body.Get<HealthComponent>() is { } health ? $"{health.CurrentHealth:0} of {health.MaxHealth:0} health" : "";

    private static string Place(Component? body) =>
        body == null ? "nothing" : $"{MathF.Round(body.Transform.Position.X)} {MathF.Round(body.Transform.Position.Z)}";
}
