using Battlefield.Match.Waves;

namespace Battlefield.Match.Tables;

/// <summary>What a kind of foe brings along whatever wave it comes in.</summary>
/// <param name="MeleeRange">How near a shooter lets others come before he strikes by hand.</param>
/// <param name="MaxTargetsInArc">How many one sweep hits; 1 for those who strike one at a time.</param>
public sealed record FoeRow(FoeKind Kind, float AttackRange, float MeleeRange = 0, bool Shoots = false, int MaxTargetsInArc = 1)
{
    public static IReadOnlyList<FoeRow> All { get; } =
    [
        new(FoeKind.Thrall, AttackRange: 1.8f),
        new(FoeKind.Slinger, AttackRange: 9, MeleeRange: 1.5f, Shoots: true),
        new(FoeKind.Reaper, AttackRange: 2.4f, MaxTargetsInArc: 3),
        new(FoeKind.Boss, AttackRange: 3.5f, MaxTargetsInArc: 5),
    ];
}
