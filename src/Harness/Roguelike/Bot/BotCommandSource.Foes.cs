using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    /// <summary>Metres within which drummers come first, and degrees off a thrall's front that his shield covers.</summary>
    private const float DrumReach = 14, ShieldAngle = 75;

    private CombatTargetComponent? ChooseTarget()
    {
        var forced = hero.Abilities != null ? hero.Abilities.ForcedTarget() : null;
        if (forced != null) return forced;
        if (AbrekAmbusher.Pinning is var pinning && pinning != null) return pinning;
        var drummer = profile == BotProfile.Skilled ? FindPriorityFoe() : null;
        return drummer != null ? drummer : FindNearestFoe();
    }

    private bool IsFoe(CombatTargetComponent? other) => hero.Targetable != null && Hostiles.AreHostile(other, hero.Targetable);

    private CombatTargetComponent? FindNearestFoe() => hero.Targetable != null ? Hostiles.Nearest(Position, hero.Targetable) : null;

    /// <summary>Returns the nearest drummer. He is fought first, since the pack falls apart without him.</summary>
    private CombatTargetComponent? FindPriorityFoe()
    {
        Nearest<CombatTargetComponent> nearest = new(Position, DrumReach);
        foreach (var drummer in SceneQuery.All<VotaDrummer>())
            if (drummer.Get<CombatTargetComponent>().OrNull() is { } candidate && IsFoe(candidate)) nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    private int CountFoesNear(Vector3 point, float radius) =>
        hero.Targetable != null ? Hostiles.Count(point, hero.Targetable, radius) : 0;

    /// <summary>
    /// Whether a thrall's blow will hit this hero, either as its target or because it sweeps over him as well. His kinsmen ward off all
    /// others, since he would otherwise guard for the whole fight.
    /// </summary>
    private bool Threatens(ThrallWarrior thrall)
    {
        const float Sweep = 2.3f, HalfArc = 60;
        return thrall.Threatens(hero.Targetable) || thrall.IsWindingUp && FlatOffset(thrall.Transform.Position).Length() < Sweep
            && Angles.Between(Ground.Flat(thrall.Transform.Forward), -FlatOffset(thrall.Transform.Position)) < HalfArc;
    }

    private bool ThrallBlowLanding(float reach, float seconds)
    {
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (Threatens(thrall) && thrall.StrikeAt - Now <= seconds && FlatOffset(thrall.Transform.Position).Length() < reach) return true;
        return false;
    }

    /// <summary>Returns where a foe stands who is about to strike, or null.</summary>
    private Vector3? FindWindingThreat(float radius)
    {
        foreach (var foe in SceneQuery.All<Foe>())
        {
            var threatRadius = foe is ThrallWarrior thrall ? Threatens(thrall) ? .75f * radius : 0 : foe.IsWindingUp ? radius : 0;
            if (FlatOffset(foe.Transform.Position).Length() < threatRadius) return foe.Transform.Position;
        }
        return FindStrikingRival(radius);
    }

    private UlmarRock? FindIncomingRock(float radius)
    {
        foreach (var rock in UlmarRock.Active)
        {
            var toHero = Position - rock.Transform.Position;
            if (toHero.Length() > radius) continue;
            if (rock.Get<RigidBody>() is not { } body || Vector3.Dot(body.Velocity, toHero) >= 0) return rock;
        }
        return null;
    }

    /// <summary>Returns a step around a foe's shield, or out of a one-eyed giant's sight. It is zero if neither is in the way.</summary>
    private Vector3 FlankingStep(CombatTargetComponent foe, Vector3 toTarget)
    {
        if (foe.Get<ThrallWarrior>() is { } thrall)
        {
            if (!thrall.IsShielded || Angles.Between(Ground.Flat(thrall.Transform.Forward), -toTarget) > ShieldAngle) return default;
        }
        else if (foe.Get<UlmarGiant>() is not { IsOneEyed: true, IsBlind: false } giant || !giant.CanSee(Position)) return default;
        var direction = toTarget.Unit();
        return (.9f * sidestepSign * Vector3.Cross(Vector3.UnitY, direction) + .25f * direction).Unit();
    }
}
