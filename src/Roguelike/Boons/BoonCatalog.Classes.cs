namespace Roguelike.Boons;

/// <summary>Mostly boons that only one class of hero can use.</summary>
public static partial class BoonCatalog
{
    private static readonly BoonDefinition[] Classes =
    [
        new()
        {
            Id = "felling_stroke", Name = "The Felling Stroke", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive,
            MaxStacks = 3, Class = HeroClass.Axeman, Picture = "buffIcons/Berserker Rage",
            Effect = "Your heavy keeps its full weight through more bodies. A woodsman fells the whole stand.",
            Apply = static hero => hero.Stats.CleaveBonus += 1.5f,
        },
        new()
        {
            Id = "brass_boss", Name = "Brass Boss", Rarity = BoonRarity.Common, Tags = BoonTag.Defensive, MaxStacks = 3,
            Class = HeroClass.Axeman,
            Effect = "A heavier boss on your shield: blocks cost 15% less stamina.",
            Apply = static hero => hero.Stats.BlockCostMultiplier *= .85f,
        },
        new()
        {
            Id = "unbowed", Name = "Unbowed", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive, MaxStacks = 2,
            Class = HeroClass.Axeman,
            Effect = "Through your swings you take 15% less on top of your hyper-armour. A rooted oak does not sway.",
            Apply = static hero => hero.Stats.SwingArmorBonus += .15f,
        },
        new()
        {
            Id = "splitting_maul", Name = "The Splitting Maul", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            Class = HeroClass.Axeman, Picture = "buffIcons/Berserker Rage",
            Effect = "A full-charge heavy cracks a giant's guard: it takes 20% more from you for 6 s.",
            Apply = static hero => hero.Skill<SplittingMaulSkill>(),
        },
        new()
        {
            Id = "mountain_falls", Name = "The Mountain Falls", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            Class = HeroClass.Axeman, Picture = "buffIcons/Berserker Rage",
            Effect = "Your heavy never slows: every body it reaches takes the full blow.",
            Requires = static hero => !hero.Stats.PerfectCleave,
            Apply = static hero => hero.Stats.PerfectCleave = true,
        },
        new()
        {
            Id = "soft_ichigi", Name = "Soft Ichigi", Rarity = BoonRarity.Common, Tags = BoonTag.Mobility, MaxStacks = 3,
            Class = HeroClass.Abrek, Picture = "boonIcons/Boot",
            Effect = "Hidden in the smoke you move 15% faster. Soft boots make no sound on stone.",
            Apply = static hero => hero.Stats.ConcealedPaceBonus += .15f,
        },
        new()
        {
            Id = "belt_of_blades", Name = "Belt of Blades", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Abrek, Picture = "abilityIcons/Kinzhal Throw",
            Effect = "Two more knives on your belt, and a knife thrown into a back strikes as a backstab.",
            Apply = static hero =>
            {
                hero.Stats.KnifeBeltBonus += 2;
                hero.Stats.KnivesBackstab = true;
            },
        },
        new()
        {
            Id = "throat_cut", Name = "Throat Cut", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Abrek, Picture = "boonIcons/Blood",
            Effect = "A blow from hiding finishes a thrall at 10% more of his health (a giant at 5% more).",
            Apply = static hero => hero.Stats.ExecuteBonus += .1f,
        },
        new()
        {
            Id = "long_smoke", Name = "Wet Straw in the Pot", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive,
            MaxStacks = 2, Class = HeroClass.Abrek, Picture = "boonIcons/Smoke",
            Effect = "Your smoke hangs 2 s longer before it clears.",
            Apply = static hero => hero.Stats.ConcealBonusSeconds += 2,
        },
        new()
        {
            Id = "wolfs_pack", Name = "The Wolf's Patience", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            Class = HeroClass.Abrek, Picture = "boonIcons/Wolf",
            Effect = "A kill soon after striking from hiding gives back 60% of your vanish, not 35%.",
            Apply = static hero => hero.Stats.StealthKillRefund = .6f,
        },
        new()
        {
            Id = "lone_wolfs_oath", Name = "The Lone Wolf's Oath", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            Class = HeroClass.Abrek, Picture = "boonIcons/Wolf",
            Effect =
                "Your blow from hiding strikes half as hard again, and any kill soon after it makes your vanish ready "
                + "at once.",
            Cost = "A quarter of your health, for good.",
            Requires = static hero => hero.Stats.OpenerBonus <= 0,
            Apply = static hero =>
            {
                hero.Stats.OpenerBonus = 4;
                hero.Health.SetMaxHealth(hero.Health.MaxHealth * .75f, preserveHealthRatio: false);
            },
        },
        new()
        {
            Id = "whole_meadow", Name = "The Whole Meadow", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            Class = HeroClass.Swordsman,
            Effect = "Your heavy never slows: every body it reaches takes the full blow. The meadow falls in one stroke.",
            Requires = static hero => !hero.Stats.PerfectCleave,
            Apply = static hero => hero.Stats.PerfectCleave = true,
        },
        new()
        {
            Id = "turpal_heart", Name = "Turpal's Heart", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Defensive | BoonTag.Sustain, Picture = "buffIcons/Health Boost",
            Effect = "Second Wind restores half your health and grants 3s of grace.",
            Requires = static hero => hero.Stats.HasSecondWind,
            Apply = static hero =>
            {
                hero.Stats.SecondWindRestoreFraction = .5f;
                hero.Stats.SecondWindGraceSeconds = 3;
            },
        },
        new()
        {
            Id = "bashlam_crown", Name = "Crown of Bashlam", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Offensive | BoonTag.Active, Class = HeroClass.Swordsman, Picture = "abilityIcons/Whirlwind",
            Effect = "Whirlwind hits twice as hard, reaches further, and hurls giants clear.",
            Requires = static hero => hero.Stats.HasWhirlwind,
            Apply = static hero =>
            {
                hero.Stats.WhirlwindDamageMultiplier *= 2;
                hero.Stats.WhirlwindRangeBonus += 1.6f;
                hero.Stats.WhirlwindStaggers = true;
            },
        },
    ];
}
