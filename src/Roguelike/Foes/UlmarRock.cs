namespace Roguelike.Foes;

/// <summary>A boulder in flight.</summary>
public sealed partial class UlmarRock : Component
{
    public static IReadOnlyList<UlmarRock> Active => [];

    public Vector3 LandingPoint => default;

    public float AoeRadius => 0;

    public int Deflect(CombatTargetComponent deflector) => 0;
}
