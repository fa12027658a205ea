namespace Domain.Combat.Artillery;

/// <summary>How hard a barrage hits, and how widely it scatters.</summary>
public sealed class ArtilleryCombatProfile
{
    public ArtilleryCombatProfile(double damage, double spreadRadius, double spawnHeight)
    {
        Require.Positive(damage);
        Require.NotNegative(spreadRadius);
        Require.NotNegative(spawnHeight);
        (Damage, SpreadRadius, SpawnHeight) = (damage, spreadRadius, spawnHeight);
    }

    public static ArtilleryCombatProfile Final { get; } = new(100000, 12, 260);

    public double Damage { get; }

    public double SpreadRadius { get; }

    /// <summary>How high above its target a shell appears.</summary>
    public double SpawnHeight { get; }
}
