namespace Roguelike.Boons;

/// <summary>Boons that strengthen the hero or his kinsmen.</summary>
public static partial class BoonCatalog
{
    private static readonly BoonDefinition[] Gifts =
    [
        new()
        {
            Id = "kinzhal_edge", Name = "Kinzhal's Edge", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 4,
            Picture = "abilityIcons/Kinzhal Throw",
            Effect = "+20% damage. The dagger is honed on the doorstep every morning.",
            Apply = static hero => hero.Stats.DamageMultiplier *= 1.2f,
        },
        new()
        {
            Id = "quick_hands", Name = "Quick Hands", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Swordsman, Picture = "buffIcons/Attack Speed Boost",
            Effect = "+25% attack speed. The chain of cuts comes faster.",
            Apply = static hero => hero.Stats.AttackSpeedMultiplier *= 1.25f,
        },
        new()
        {
            Id = "steady_draw", Name = "Steady Draw", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Bowman, Picture = "garrisonIcons/archer",
            Effect = "+20% draw speed. A steady arm comes to full draw sooner.",
            Apply = static hero => hero.Stats.AttackSpeedMultiplier *= 1.2f,
        },
        new()
        {
            Id = "mountain_stride", Name = "Mountain Stride", Rarity = BoonRarity.Common, Tags = BoonTag.Mobility,
            MaxStacks = 3, Picture = "boonIcons/Boot",
            Effect = "+15% move speed. Slopes are just ground to you.",
            Apply = static hero => hero.Stats.MoveSpeedMultiplier *= 1.15f,
        },
        new()
        {
            Id = "whetstone", Name = "Whetstone", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 3,
            Effect = "+10% critical chance. A finer edge finds the seam.",
            Apply = static hero => hero.Stats.CritChance += .1f,
        },
        new()
        {
            Id = "aurochs_hide", Name = "Aurochs Hide", Rarity = BoonRarity.Common, Tags = BoonTag.Defensive, MaxStacks = 4,
            Picture = "buffIcons/Health Boost",
            Effect = "+30 max health, healed to match. Thick coat off a thick beast.",
            Apply = static hero => GrowHealth(hero, 30),
        },
        new()
        {
            Id = "woodcutters_rhythm", Name = "The Woodcutter's Rhythm", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive,
            MaxStacks = 3, Class = HeroClass.Swordsman, Picture = "buffIcons/Berserker Rage",
            Effect =
                "Two placing cuts and a third that takes the wedge out: your third blow bites like a heavy, knockback "
                + "and all.",
            Apply = static hero => hero.Skill<WoodcuttersRhythmSkill>(),
        },
        new()
        {
            Id = "burka_felt", Name = "Burka of Felt", Rarity = BoonRarity.Common, Tags = BoonTag.Defensive, MaxStacks = 3,
            Picture = "abilityIcons/Burka Guard",
            EffectOf = static copies =>
                "Boiled felt stiff enough to stand on its own: for "
                + (copies == 1 ? "a second" : $"{BurkaFeltSkill.SecondsAt(copies):0.##}s")
                + $" after any wound, the cloak turns {100 * BurkaFeltSkill.ArmorAt(copies):0}% of what follows.",
            Apply = static hero => hero.Skill<BurkaFeltSkill>(),
        },
        new()
        {
            Id = "salt_in_the_wound", Name = "Salt in the Wound", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive,
            MaxStacks = 3, Picture = "boonIcons/Blood",
            Effect = "Slip a blow and the answering cut is salted: your next strike after a perfect dodge leaves them bleeding.",
            Apply = static hero => hero.Skill<SaltInTheWoundSkill>(),
        },
        new()
        {
            Id = "sure_footing", Name = "Sure Footing", Rarity = BoonRarity.Common, Tags = BoonTag.Mobility, MaxStacks = 2,
            Picture = "boonIcons/Boot",
            Effect = "-30% dodge cooldown. Scree never took you down yet.",
            Apply = static hero => hero.Stats.DodgeCooldownMultiplier *= .7f,
        },
        new()
        {
            Id = "lovzar_breath", Name = "Breath of the Lovzar", Rarity = BoonRarity.Common, Tags = BoonTag.Defensive,
            MaxStacks = 3, Picture = "buffIcons/Health Boost",
            Effect = "+30 stamina. Whoever danced the whole festival through can hold a guard all day.",
            Apply = static hero => hero.Stats.MaxStamina += 30,
        },
        new()
        {
            Id = "tower_stair", Name = "The Tower Stair", Rarity = BoonRarity.Common, Tags = BoonTag.Defensive, MaxStacks = 3,
            Picture = "aulIcons/Tower",
            Effect = "+35% stamina recovery. Up the battle tower's ladder twice a day, and breath comes back quick.",
            Apply = static hero => hero.Stats.StaminaRegenMultiplier *= 1.35f,
        },
        new()
        {
            Id = "kinsmen", Name = "Kinsmen at Your Back", Rarity = BoonRarity.Common, Tags = BoonTag.PartyWide, MaxStacks = 2,
            Picture = "boonIcons/Kin",
            Effect = "Your companions move 30% faster and rise again every wave.",
            ApplyToKinsman = static ally =>
            {
                ally.BoostSpeed(1.3f);
                ally.ReviveIfDowned();
            },
        },
        new()
        {
            Id = "hearth_bread", Name = "Chapilg — Bread for the Road", Rarity = BoonRarity.Common, Tags = BoonTag.Sustain,
            MaxStacks = 2, Picture = "boonIcons/Bread",
            EffectOf = static copies =>
                $"Heal {100 * HearthBreadSkill.ShareAt(copies):0}% of max health each time you travel through a gate.",
            Apply = static hero => hero.Skill<HearthBreadSkill>(),
        },
        new()
        {
            Id = "bread_and_salt", Name = "Bread and Salt", Rarity = BoonRarity.Uncommon, Tags = BoonTag.PartyWide,
            MaxStacks = 2, Picture = "boonIcons/Bread",
            Effect = "Every gate you pass, the whole band is received: the fallen rise, the standing are made whole.",
            Apply = static hero => hero.Skill<BreadAndSaltSkill>(),
        },
        new()
        {
            Id = "blood_debt", Name = "Ch'ir — Blood Debt", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive,
            MaxStacks = 3, Picture = "boonIcons/Blood",
            EffectOf = static copies =>
                $"Whoever wounds you is marked: +{100 * BloodDebtSkill.BonusAt(copies):0}% damage to them, and settling the debt heals you.",
            Apply = static hero => hero.Skill<BloodDebtSkill>(),
        },
        new()
        {
            Id = "papakha", Name = "Papakha", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive, MaxStacks = 3,
            Picture = "boonIcons/Hat",
            EffectOf = static copies =>
                $"Go {PapakhaSkill.ArmTimeAt(copies):0.##}s unwounded and the hat sits firm — the next wound is shrugged off.",
            Apply = static hero => hero.Skill<PapakhaSkill>(),
        },
        new()
        {
            Id = "draw_cut", Name = "Shashka Discipline", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Swordsman,
            EffectOf = static copies =>
                $"Hold your swing {DrawCutSkill.SheatheTimeAt(copies):0.##}s and the next cut is a guaranteed critical.",
            Apply = static hero => hero.Skill<DrawCutSkill>(),
        },
        new()
        {
            Id = "yakh", Name = "Yakh — the Unyielding", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 3,
            Picture = "buffIcons/Attack Speed Boost",
            EffectOf = static copies => $"+{100 * YakhSkill.PerStepAt(copies):0}% damage for every 4s you go untouched, up to eight steps.",
            Cost = "Any wound takes all of it back.",
            Apply = static hero => hero.Skill<YakhSkill>(),
        },
        new()
        {
            Id = "blooded_steel", Name = "Blooded Steel", Rarity = BoonRarity.Uncommon,
            Tags = BoonTag.Offensive | BoonTag.Sustain, MaxStacks = 3, Picture = "boonIcons/Blood",
            Effect = "+7% lifesteal. The blade drinks before you do.",
            Apply = static hero => hero.Stats.LifestealFraction += .07f,
        },
        new()
        {
            Id = "slab_breaker", Name = "Slab-Breaker", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Swordsman, Picture = "abilityIcons/Stone Volley",
            Effect = "+50% heavy damage. The slow swing splits stone.",
            Apply = static hero => hero.Stats.HeavyDamageMultiplier *= 1.5f,
        },
        new()
        {
            Id = "mowers_swing", Name = "The Mower's Swing", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive,
            MaxStacks = 3, Class = HeroClass.Swordsman,
            Effect = "Your heavy keeps its full weight through more bodies. The mower does not stop for one stalk.",
            Apply = static hero => hero.Stats.CleaveBonus += 1.5f,
        },
        new()
        {
            Id = "chains_end", Name = "Chain's End", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive,
            Class = HeroClass.Swordsman, Picture = "buffIcons/Attack Speed Boost",
            Effect = "The third hit of a combo always crits. Finish what you start.",
            Requires = static hero => !hero.Stats.ThirdHitAlwaysCrits,
            Apply = static hero => hero.Stats.ThirdHitAlwaysCrits = true,
        },
        new()
        {
            Id = "broadhead", Name = "Broadhead", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 10,
            Class = HeroClass.Bowman, Picture = "garrisonIcons/archer",
            EffectOf = static copies =>
                "Broad heads on your arrows: every arrow that hits leaves a wound that bleeds for "
                + $"{SwordEdgeSkill.Seconds(copies):0.#} s. Each pick bleeds harder and longer.",
            Apply = static hero => hero.Skill<BroadheadSkill>(),
        },
        new()
        {
            Id = "fire_arrows", Name = "Fire Arrows", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive, MaxStacks = 10,
            Class = HeroClass.Bowman, Picture = "aulIcons/Hearth",
            EffectOf = static copies =>
                $"Fire on every arrowhead: every arrow that hits sets the foe alight for {SwordEdgeSkill.Seconds(copies):0.#} s. "
                + "Each pick burns hotter and longer.",
            Apply = static hero => hero.Skill<FireArrowsSkill>(),
        },
        new()
        {
            Id = "rally", Name = "Rally the Band", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive | BoonTag.PartyWide,
            MaxStacks = 3, Picture = "boonIcons/Kin",
            Effect = "Your companions deal +30% damage.",
            ApplyToKinsman = static ally => ally.BoostDamage(1.3f),
        },
        new()
        {
            Id = "shield_wall", Name = "Shield-Wall", Rarity = BoonRarity.Uncommon,
            Tags = BoonTag.Defensive | BoonTag.PartyWide, MaxStacks = 3,
            Effect = "Your companions gain +40 health.",
            ApplyToKinsman = static ally => ally.BoostVitality(40),
        },
        new()
        {
            Id = "wrestlers_shoulder", Name = "The Wrestler's Shoulder", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive,
            Picture = "abilityIcons/Wrestler's Throw",
            Effect = "Pushes cost half the stamina. A shoulder learned in the village wrestling ring.",
            Requires = static hero => hero.Stats.PushCostMultiplier >= 1,
            Apply = static hero => hero.Stats.PushCostMultiplier *= .5f,
        },
    ];
}
