namespace Roguelike.Skills;

/// <summary>Guarantees the hero a rare card in every hoard, and from the second level on a legendary one.</summary>
public sealed class MekhkKhelSkill : SkillBehaviour
{
    public BoonRarity GuaranteedFloor => Level > 1 ? BoonRarity.Legendary : BoonRarity.Rare;
}
