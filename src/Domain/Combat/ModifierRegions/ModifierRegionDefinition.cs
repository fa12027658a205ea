using SharedKernel.Geometry;
using SharedKernel.Teams;

namespace Domain.Combat.ModifierRegions;

/// <summary>A round piece of ground that makes the fighters on it stronger or weaker.</summary>
public sealed class ModifierRegionDefinition
{
    public ModifierRegionDefinition(
        double radius, double halfHeight, RegionTargetRelation relation, IEnumerable<RegionStatModifier> effects)
    {
        Require.Positive(radius);
        Require.NotNegative(halfHeight);
        if (!Enum.IsDefined(relation)) throw new ArgumentOutOfRangeException(nameof(relation));
        ArgumentNullException.ThrowIfNull(effects);
        (Radius, HalfHeight, Relation, Effects) = (radius, halfHeight, relation, [.. effects]);
        if (!Effects.All(effect => Enum.IsDefined(effect.Stat) && float.IsFinite(effect.Multiplier) && effect.Multiplier >= 0))
            throw new ArgumentException("Region modifiers must be finite, non-negative stat multipliers.", nameof(effects));
    }

    public double Radius { get; }

    /// <summary>Metres that the region reaches above and below the ground.</summary>
    public double HalfHeight { get; }

    public RegionTargetRelation Relation { get; }

    public IReadOnlyList<RegionStatModifier> Effects { get; }

    public bool Affects(TeamId source, TeamId recipient) => Relation switch
    {
        RegionTargetRelation.Hostile => TeamHostilityPolicy.IsHostile(source, recipient),
        RegionTargetRelation.Allied => !source.IsEmpty && !source.IsNeutral && source == recipient,
        _ => !recipient.IsEmpty,
    };

    /// <summary>Whether a point lies within the region, including its edge. The height is measured from the sloping ground.</summary>
    public bool Contains(GroundTargetPoint center, GroundSurfaceNormal normal, GroundTargetPoint point)
    {
        if (!center.IsFinite || !point.IsFinite) return false;
        var (x, y, z) = (point.X - center.X, point.Y - center.Y, point.Z - center.Z);
        var height = normal.X * x + normal.Y * y + normal.Z * z;
        // The squared distance without its part along the normal is the squared distance along the slope.
        return Math.Abs(height) <= HalfHeight && x * x + y * y + z * z - height * height <= Radius * Radius;
    }

    public float Multiplier(RegionStat stat)
    {
        var product = 1f;
        foreach (var effect in Effects)
            if (effect.Stat == stat) product *= effect.Multiplier;
        return product;
    }
}

public readonly record struct RegionStatModifier(RegionStat Stat, float Multiplier);

public enum RegionStat
{
    MovementSpeed = 0,
    MaximumHealth = 1,
    Damage = 2,
}

/// <summary>The fighters that a region affects, as seen from the side that placed it.</summary>
public enum RegionTargetRelation
{
    Hostile = 0,
    Allied = 1,
    Any = 2,
}
