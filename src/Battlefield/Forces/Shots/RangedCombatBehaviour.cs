using Domain.Combat.Targeting;

namespace Battlefield.Forces;

/// <summary>Shoots volleys at the nearest enemies, from towers and camps.</summary>
[OnlyOne]
[Requires(typeof(ShotStats), typeof(CombatAttackAttributionComponent))]
public sealed partial class RangedCombatBehaviour : Component, ISimulationBehaviour
{
    /// <summary>Seconds between two searches while no enemy is in sight.</summary>
    private const float EmptySearchInterval = .1f;

    /// <summary>Most seconds by which a shot of a volley can be late.</summary>
    private const float AttackTimingVariation = .5f;

    /// <summary>Radius of the ring from which the shots of a volley start.</summary>
    private const float ProjectileSpreadRadius = 1.5f;

    private readonly List<CombatTargetComponent> targets = [];
    private ShotStats profile = null!;
    private CombatAttackAttributionComponent attribution = null!;
    private double nextLook;

    /// <summary>Raised when a volley begins, with the nearest of its targets.</summary>
    public event Action<CombatTargetComponent>? VolleyBegun;

    public float AttackRange =>
        Get<IAttackRangeSource>().OrNull()?.GetAttackRange() ?? SceneRangedRange.Apply(this, profile.AttackRange, fortified: false);

    /// <summary>
    /// Raises the events that let a volley be seen and heard. Nothing is shot, so machines that only watch can call this as well.
    /// </summary>
    public void ShowVolley(CombatTargetComponent nearest)
    {
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.ArcherAttack, Transform);
        VolleyBegun?.Invoke(nearest);
    }

    protected override void OnCreate() =>
        (profile, attribution) = (Add<ShotStats>(), CombatAttackAttributionComponent.Ensure(Owner));

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this)) return;
        var now = SceneSimulation.Time(this);
        if (shots.Count > 0) FireDueShots(now);
        if (!profile.CombatEnabled || now < nextLook) return;
        FindTargets(MathF.Max(profile.DetectionRange, AttackRange));
        // Enemies who are in sight but out of range cost a whole period as well.
        nextLook = now + (targets.Count == 0 ? EmptySearchInterval : profile.AttackPeriod);
        if (targets.Count > 0 && profile.ProjectileTemplate is not null) Attack(now);
    }

    private void FindTargets(float radius)
    {
        targets.Clear();
        var arena = BattleArena.Of(this);
        if (arena == null) return;
        arena.Find(Transform.Position, radius, targets);
        targets.RemoveAll(isInvalid ??= target => !IsValid(target));
    }

    private bool IsValid(CombatTargetComponent? target) =>
        target != null && target.Owner != Owner && target.IsHostileTo(profile.Membership.Team) && target.IsAlive;

    private void Attack(double now)
    {
        var chosen = TargetSelectionPolicy.OrderEligible(
            attribution.Identity.RuntimeId, profile.Membership.Team, Transform.Position.ToTarget(), AttackRange,
            targets.Select(static target => target.Snapshot));
        if (chosen.Count == 0) return;
        ShowVolley(targets.Find(target => target.RuntimeId == chosen[0])!);
        for (var i = 0; i < profile.ProjectileCount; i++)
        {
            var target = targets.Find(target => target.RuntimeId == chosen[i % chosen.Count])!;
            shots.Add(new(target, i, profile.ProjectileCount, now + Chance.Between(0, AttackTimingVariation)));
        }
    }
}
