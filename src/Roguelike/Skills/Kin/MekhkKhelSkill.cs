namespace Roguelike.Skills;

/// <summary>The council speaks for the hero at every chest.</summary>
public sealed class MekhkKhelSkill : SkillBehaviour
{
    public BoonRarity GuaranteedFloor => Level > 1 ? BoonRarity.Legendary : BoonRarity.Rare;
}
