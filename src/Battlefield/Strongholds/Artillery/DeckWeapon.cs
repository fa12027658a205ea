using Battlefield.Forces;
using Domain.Combat.Artillery;
using Domain.Combat.Projectiles;
using Domain.Combat.Targeting;
using SharedKernel.Teams;

namespace Battlefield.Strongholds;

/// <summary>
/// A weapon on a tower's deck. Its strength is that of the tower, multiplied by the values of its own kind. It turns to the nearest foe
/// and shoots at the ground where he will be. Everything below its object in the scene turns with it.
/// </summary>
[OnlyOne]
public sealed class DeckWeapon : Component, ISimulationBehaviour
{
    /// <summary>Seconds between two searches for the nearest foe.</summary>
    private const float SearchInterval = .2f;

    private static readonly List<CombatTargetComponent> FoesInRange = [];

    private Tower? tower;
    private CombatTargetComponent? target;
    private double nextShotTime, nextSearch;

    /// <summary>The weapon's kind, as an index into <see cref="TowerArtilleryProfiles.FinalFour"/>.</summary>
    public int ProfileIndex { get; set; }

    /// <summary>Template for the missile. Set by the code that adds this component.</summary>
    public Template? ProjectileTemplate { get; set; }

    /// <summary>How the missile flies, and how far around its impact it does damage.</summary>
    public ProjectileFlightProfile Flight { get; set; } = ProjectileFlightProfile.Trebuchet;

    public TowerArtilleryProfile Profile => TowerArtilleryProfiles.FinalFour[ProfileIndex];

    /// <summary>Range in metres by day.</summary>
    public float DaytimeRange => (float)Profile.EffectiveRange(Tower.GetArtilleryBaseRange());

    /// <summary>Range in metres at the current time of day.</summary>
    public float AttackRange => SceneRangedRange.Apply(this, DaytimeRange, fortified: true);

    private Tower Tower => tower != null ? tower : tower = Owner.GetInParents<Tower>(includeInactive: true)!;

    private ShotStats Crew => Tower.Get<ShotStats>()!;

    private CombatAttackAttributionComponent Attribution => CombatAttackAttributionComponent.Ensure(Tower.Owner);

    private bool IsOperational => ProjectileTemplate is not null && Crew.CombatEnabled && !Attribution.Team.IsNeutral;

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this) || !IsOperational) return;
        var weapon = Get<ArtilleryWeaponAnimation>();
        if (weapon != null && weapon.IsWindingUp) return;
        var now = SceneSimulation.Time(this);
        if (now >= nextSearch || target == null || !target.IsAlive)
        {
            nextSearch = now + SearchInterval;
            target = FindNearest();
        }
        if (target == null) return;
        var error = AimAt(target);
        if (now < nextShotTime || weapon != null && weapon.IsCycling) return;
        var decision = Decide(target, error);
        if (decision.ShouldFire) Shoot(target, decision, weapon);
    }

    private CombatTargetComponent? FindNearest()
    {
        var arena = BattleArena.Of(this);
        if (arena == null) return null;
        var (range, here) = (AttackRange, Tower.Transform.Position);
        NearestTargetSelection selection = new(Attribution.AttackerId, Attribution.Team, here.ToTarget(), range);
        CombatTargetComponent? nearest = null;
        arena.Find(here, range, FoesInRange);
        foreach (var foe in FoesInRange)
            if (selection.Consider(
                foe.RuntimeId, foe.Team, foe.AimPoint.Position.ToTarget(), foe.IsAlive, foe.Receiver.CanReceiveDamage)) nearest = foe;
        FoesInRange.Clear();
        return nearest;
    }

    private float AimAt(CombatTargetComponent foe)
    {
        var turn = Transform.Rotation;
        var allowed = (float)Profile.TurnDegreesPerSecond * SceneSimulation.DeltaTime(this);
        var error = MountAim.Turn(ref turn, foe.AimPoint.Position - Transform.Position, Tower.Transform.Up, allowed);
        Transform.Rotation = turn;
        return error;
    }

    private TowerArtilleryDecision Decide(CombatTargetComponent foe, float aimError) => TowerArtilleryController.Decide(
        Attribution.AttackerId, Attribution.Team, Tower.Transform.Position.ToTarget(),
        Crew.Damage, Tower.GetArtilleryBaseRange(), Crew.AttackPeriod, Profile, aimError, SceneSimulation.DeltaTime(this),
        cooldownReady: true, [foe.Snapshot], SceneRangedRange.Multiplier(this, DaytimeRange, fortified: true));

    /// <summary>Fires at a foe. Where the missile will strike is settled now, whatever becomes of the target.</summary>
    private void Shoot(CombatTargetComponent foe, TowerArtilleryDecision decision, ArtilleryWeaponAnimation? weapon)
    {
        var (team, damage) = (Attribution.Team, (float)decision.Damage);
        var point = Projectile.PredictImpactPoint(Transform.Position, foe.Receiver, Flight.Speed);
        nextShotTime = SceneSimulation.Time(this) + decision.Period;
        if (weapon == null) Launch(Transform, damage, point);
        else weapon.BeginShot((float)decision.Period, () => IsStillWanted(foe, team), from => Launch(from, damage, point));
    }

    /// <summary>
    /// Whether a shot that has begun should still be fired. The target's escape or a change of sides stops it, the target's death
    /// doesn't.
    /// </summary>
    private bool IsStillWanted(CombatTargetComponent foe, TeamId team)
    {
        if (!IsActiveAndEnabled || !IsOperational || Attribution.Team != team) return false;
        return foe == null || !foe.IsAlive
            || foe.IsHostileTo(team) && foe.RangedDistanceFrom(Tower.Transform.Position) <= AttackRange;
    }

    private void Launch(Transform from, float damage, Vector3 point)
    {
        var made = SimulationSpawnComponent.Ensure(Owner).Spawn(ProjectileTemplate!, from.Position, Transform.Rotation);
        if (made.Get<Projectile>() is not { } missile) return;
        missile.Flight = Flight;
        missile.InitializeGroundImpact(damage, point, Attribution.DeathSink, Attribution.CreateRequest(damage, canEvade: true));
    }
}
