namespace Battlefield.Forces;

/// <summary>Somebody whom a village can recruit.</summary>
/// <param name="Prefab">Makes one; it has a <see cref="Warrior"/>.</param>
/// <param name="ResourceCost">What the first one costs.</param>
public readonly record struct WarriorData(WarriorType Type, Template Template, int ResourceCost);
