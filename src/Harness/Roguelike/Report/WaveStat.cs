namespace Harness.Roguelike;

/// <summary>Numbers about one wave.</summary>
public sealed class WaveStat
{
    public int Wave { get; init; }

    public float Seconds { get; set; }

    public float DamageTaken { get; set; }

    public float Healed { get; set; }

    public float DamageDealt { get; set; }

    public int Kills { get; set; }

    public float HeroHpEnd { get; set; }
}
