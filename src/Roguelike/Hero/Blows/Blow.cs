namespace Roguelike.Hero;

/// <summary>What a blow does to each body that it meets.</summary>
/// <param name="CanEvade">Whether it misses heroes who roll or have just risen.</param>
/// <param name="Knockback">Metres by which it pushes a body back.</param>
/// <param name="IsUnblockable">Whether an ordinary guard doesn't hold it.</param>
public readonly record struct Blow(
    float Damage, bool CanEvade = true, bool IsCritical = false, float Knockback = 0, bool IsHeavy = false, bool IsUnblockable = false,
    DamageKind Kind = DamageKind.Blade);
