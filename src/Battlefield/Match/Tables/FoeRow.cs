using Battlefield.Forces;
using Battlefield.Match.Waves;
using Content.Armies;

namespace Battlefield.Match.Tables;

/// <summary>What a kind of foe has in common in all waves.</summary>
/// <param name="Body">Its looks and movements; null for a cannon on its cart.</param>
public sealed record FoeRow(RaiderKind Foe, FighterKind? Body, bool Shoots, EnemyStyle Style)
{
    public static IReadOnlyList<FoeRow> All { get; } = [.. Enum.GetValues<RaiderKind>().Select(Of)];

    private static FoeRow Of(RaiderKind foe) => foe switch
    {
        RaiderKind.Thrall => new(foe, FighterKind.Thrall, Shoots: false, new() { AttackRange = 1.8f }),
        // By day a little farther than the arrows of a tower of the first level.
        RaiderKind.Slinger => new(foe, FighterKind.Slinger, Shoots: true, new() { AttackRange = 16, MeleeRange = 1.5f }),
        RaiderKind.Reaper => new(foe, FighterKind.Reaper, Shoots: false, new()
        {
            AttackRange = 2.4f, Radius = .6f, HasAoEAttack = true, MaxTargetsInArc = 3,
        }),
        RaiderKind.Boss => new(foe, FighterKind.Warlord, Shoots: false, new()
        {
            AttackRange = 3.5f, Radius = 1, HasAoEAttack = true, MaxTargetsInArc = 5,
        }),
        RaiderKind.Cannon => new(foe, null, Shoots: true, new() { AttackRange = 13, Radius = 1, UphillSpeedMultiplier = .5f }),
    };
}
