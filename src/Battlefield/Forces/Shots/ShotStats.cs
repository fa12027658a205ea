namespace Battlefield.Forces;

/// <summary>Damage, range and rate of the shots from a tower or a camp, and where they begin.</summary>
[OnlyOne]
public sealed class ShotStats : Component
{
    private const float ShortestPeriod = .01f;

    private TeamMembership? membership;
    private float attackPeriod = 2;
    private int projectileCount = 1;

    /// <summary>The side that the stronghold joins if it has none yet.</summary>
    public CombatTeam InitialTeam { get; set; } = CombatTeam.Team1;

    public TeamMembership Membership => membership != null ? membership : membership = TeamMembership.Ensure(Owner, InitialTeam);

    public CombatTeam OwnerTeam => Membership.Value;

    public float Damage { get; set; } = 10;

    public float AttackRange { get; set; } = 15;

    public float DetectionRange { get; set; } = 25;

    /// <summary>Seconds from one volley to the next.</summary>
    public float AttackPeriod
    {
        get => MathF.Max(attackPeriod, ShortestPeriod);
        set => attackPeriod = value;
    }

    /// <summary>Number of missiles in a volley, at least one.</summary>
    public int ProjectileCount
    {
        get => Math.Max(projectileCount, 1);
        set => projectileCount = value;
    }

    public bool CombatEnabled { get; set; } = true;

    public ProjectileSource ProjectileSource { get; set; } = ProjectileSource.Warrior;

    public Template? ProjectileTemplate { get; set; }

    public Transform? ProjectileSpawnPoint { get; set; }

    public Vector3 ProjectileSpawnPosition =>
        ProjectileSpawnPoint != null ? ProjectileSpawnPoint.Position : Transform.Position;

    public void SetCombatValues(
        float damageValue, float attackRangeValue, float detectionRangeValue, float attackPeriodValue, int projectileCountValue) =>
        (Damage, AttackRange, DetectionRange, AttackPeriod, ProjectileCount) =
        (damageValue, attackRangeValue, detectionRangeValue, attackPeriodValue, projectileCountValue);

    public void SetExecutionPolicy(bool enabled, ProjectileSource source) => (CombatEnabled, ProjectileSource) = (enabled, source);

    protected override void OnCreate() => _ = Membership;
}

public enum ProjectileSource
{
    Tower = 0,
    Warrior = 1,
    Enemy = 2,
}

/// <summary>A building that calculates its own range, as towers do.</summary>
public interface IAttackRangeSource
{
    float GetAttackRange();
}
