using Battlefield.Forces;
using Content.Armies;
using Domain.Strongholds.Towers;

namespace Battlefield.Match.Tables;

/// <summary>A kind of warrior that every village can recruit.</summary>
/// <param name="Caption">English name on the button that recruits them.</param>
/// <param name="Hue">Colour of their arc of the ring around a stronghold.</param>
/// <param name="ResourceCost">Price of the first one.</param>
/// <param name="Body">Looks and movements of the warrior.</param>
/// <param name="Shoots">Whether the warrior carries a bow.</param>
public sealed record WarriorRow(
    WarriorType Type, string Caption, Colour Hue, FighterKind Body, int ResourceCost, bool Shoots, WarriorStats Stats)
{
    /// <summary>
    /// Highest share of damage that armor can absorb, the same as for the strongest walls. An army that can't be hurt would decide
    /// every battle.
    /// </summary>
    private const float MostArmor = TowerProgressionCatalog.MaximumSwordsmanArmorReduction;

    /// <summary>All kinds, in the order in which villages offer them.</summary>
    public static IReadOnlyList<WarriorRow> All { get; } = [.. Trades.All.Select(Of)];

    /// <summary>Returns what a village needs to recruit this kind.</summary>
    public WarriorData ToWarriorData(Template prefab) => new(Type, prefab, ResourceCost);

    private static WarriorRow Of(WarriorType trade) => trade switch
    {
        WarriorType.Builder => new(trade, "BUILDER", new(1, .78f, .25f), FighterKind.Builder, 100, Shoots: false, new()
        {
            Health = 80, AttackDamage = 8, TowerAttackDamage = 8, MeleeDamage = 8, AttackRange = 1.6f, AttackSpeed = 1.2f,
            DetectionRange = 4, Armor = .05f, MostArmor = MostArmor, MaxTargetsInArc = 1,
        }),
        WarriorType.Archer => new(trade, "ARCHER", new(.45f, .85f, .4f), FighterKind.Archer, 100, Shoots: true, new()
        {
            Health = 60, AttackDamage = 12, TowerAttackDamage = 12, MeleeDamage = 5, AttackRange = 11, MeleeRange = 1.5f,
            AttackSpeed = 1.8f, DetectionRange = 12, Armor = .05f, MostArmor = MostArmor, RetreatDistance = 3, MaxTargetsInArc = 1,
        }),
        WarriorType.Swordsman => new(trade, "SWORD", new(.55f, .72f, 1), FighterKind.Swordsman, 100, Shoots: false, new()
        {
            Health = 160, AttackDamage = 20, TowerAttackDamage = 20, MeleeDamage = 20, AttackRange = 1.8f, AttackSpeed = 1,
            DetectionRange = 10, Armor = .2f, MostArmor = MostArmor, MaxTargetsInArc = 3,
        }),
    };
}
