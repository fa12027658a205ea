using Battlefield.Forces;
using Battlefield.Match.Waves;
using Content.Armies;

namespace Battlefield.Match.Tables;

/// <summary>What a kind of foe has in common in all waves.</summary>
/// <param name="Body">Its looks and movements; null for a cannon on its cart.</param>
public sealed record FoeRow(RaiderKind Foe, FighterKind? Body, bool Shoots, EnemyStyle Style)
{
    public static IReadOnlyList<FoeRow> All { get; } =
    [
        new(RaiderKind.Thrall, FighterKind.Thrall, Shoots: false, new() { AttackRange = 1.8f }),
        // By day a little farther than the arrows of a tower of the first level.
        new(RaiderKind.Slinger, FighterKind.Slinger, Shoots: true, new() { AttackRange = 16, MeleeRange = 1.5f }),
        new(RaiderKind.Reaper, FighterKind.Reaper, Shoots: false, new() { AttackRange = 2.4f, Radius = .6f, HasAoEAttack = true, MaxTargetsInArc = 3 }),
        new(RaiderKind.Boss, FighterKind.Warlord, Shoots: false, new() { AttackRange = 3.5f, Radius = 1, HasAoEAttack = true, MaxTargetsInArc = 5 }),
        new(RaiderKind.Cannon, null, Shoots: true, new() { AttackRange = 13, Radius = 1, UphillSpeedMultiplier = .5f }),
    ];
}
