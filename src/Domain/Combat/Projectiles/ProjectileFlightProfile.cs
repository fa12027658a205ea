using SharedKernel.Identifiers;

namespace Domain.Combat.Projectiles;

/// <summary>How a kind of projectile flies, and what it does where it strikes. Distances are metres, times are seconds.</summary>
public sealed class ProjectileFlightProfile
{
    public ProjectileFlightProfile(
        CatalogId id,
        double speed,
        double arcRatio,
        double lifetime,
        double areaRadius,
        double hitTolerance,
        double effectDuration)
    {
        if (id.IsEmpty) throw new ArgumentException("A projectile profile ID is required.", nameof(id));
        Require.Positive(speed);
        Require.NotNegative(arcRatio);
        Require.Positive(lifetime);
        Require.NotNegative(areaRadius);
        Require.NotNegative(hitTolerance);
        Require.NotNegative(effectDuration);
        (Id, Speed, ArcRatio, Lifetime) = (id, speed, arcRatio, lifetime);
        (AreaRadius, HitTolerance, EffectDuration) = (areaRadius, hitTolerance, effectDuration);
    }

    public static ProjectileFlightProfile Base { get; } =
        Known("base", speed: 50, arcRatio: .2, lifetime: 5, area: 0, tolerance: 2, effect: 1);

    public static ProjectileFlightProfile Variant { get; } = Known("variant", 50, .2, 10, 2, 2, 1);

    public static ProjectileFlightProfile Cannonball { get; } = Known("cannonball", 30, .2, 30, 10, 2, 2);

    public static ProjectileFlightProfile Trebuchet { get; } = Known("trebuchet", 20, .5, 30, 3, 2, 2);

    public CatalogId Id { get; }

    public double Speed { get; }

    /// <summary>Height of the arc, as a share of the distance to the target; 0 flies straight.</summary>
    public double ArcRatio { get; }

    /// <summary>Seconds after which it disappears if it has hit nothing.</summary>
    public double Lifetime { get; }

    public double AreaRadius { get; }

    public bool HasAreaDamage => AreaRadius > 0;

    /// <summary>Metres from its target at which the projectile counts as arrived.</summary>
    public double HitTolerance { get; }

    public double EffectDuration { get; }

    private static ProjectileFlightProfile Known(
        string name, double speed, double arcRatio, double lifetime, double area, double tolerance, double effect) =>
        new(CatalogId.Parse($"projectile.{name}"), speed, arcRatio, lifetime, area, tolerance, effect);
}
