using Battlefield.Forces;
using Battlefield.Match.Waves;

namespace Battlefield.Match.Tables;

/// <summary>What a kind of foe brings along whatever wave it comes in.</summary>
public sealed record FoeRow(RaiderKind Kind, bool Shoots, EnemyStyle Style)
{
    public static IReadOnlyList<FoeRow> All { get; } =
    [
        new(RaiderKind.Thrall, Shoots: false, new() { AttackRange = 1.8f }),
        // By day a little farther than the arrows of a tower of the first level.
        new(RaiderKind.Slinger, Shoots: true, new() { AttackRange = 16, MeleeRange = 1.5f }),
        new(RaiderKind.Reaper, Shoots: false, new() { AttackRange = 2.4f, Radius = .6f, HasAoEAttack = true, MaxTargetsInArc = 3 }),
        new(RaiderKind.Boss, Shoots: false, new() { AttackRange = 3.5f, Radius = 1, HasAoEAttack = true, MaxTargetsInArc = 5 }),
        new(RaiderKind.Cannon, Shoots: true, new() { AttackRange = 13, Radius = 1, UphillSpeedMultiplier = .5f }),
    ];
}
