namespace Roguelike.Boons;

/// <summary>Boons of fire and stances, and those that unlock further abilities.</summary>
public static partial class BoonCatalog
{
    private static readonly BoonDefinition[] Ways =
    [
        new()
        {
            Id = "wolfs_tooth", Name = "Wolf's Tooth", Rarity = BoonRarity.Uncommon, MaxStacks = 10,
            Class = HeroClass.Swordsman, Picture = "boonIcons/Wolf",
            EffectOf = static copies =>
                "The edge is filed into notches like a wolf's tooth: every sword hit leaves a wound that bleeds for "
                + $"{SwordEdgeSkill.Seconds(copies):0.#} s. Each pick bleeds harder and longer.",
            Cost = "Sword hits deal 15% less, a little less again with each pick.",
            Apply = static hero => hero.Skill<BleedEdgeSkill>(),
        },
        new()
        {
            Id = "burning_blade", Name = "Burning Blade", Rarity = BoonRarity.Uncommon, MaxStacks = 10,
            Class = HeroClass.Swordsman, Picture = "aulIcons/Hearth",
            EffectOf = static copies =>
                $"Your sword burns with forge fire: every sword hit sets the foe alight for {SwordEdgeSkill.Seconds(copies):0.#} s. "
                + "Each pick burns hotter and longer.",
            Cost = "Sword hits deal 15% less, a little less again with each pick.",
            Apply = static hero => hero.Skill<BurningBladeSkill>(),
        },
        new()
        {
            Id = "bellows", Name = "Bellows", Rarity = BoonRarity.Common, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Swordsman, Picture = "aulIcons/Smithy",
            EffectOf = static copies =>
                $"The smith's bellows breathe on your fire: your burns and embers burn {100 * BurningBladeSkill.BellowsBonus(copies):0}% "
                + "hotter.",
            Requires = static hero => hero.Has("burning_blade") || hero.Has("brand"),
        },
        new()
        {
            Id = "soaked_burka", Name = "Soaked Burka", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive | BoonTag.Fire,
            MaxStacks = 2, Picture = "abilityIcons/Burka Guard",
            EffectOf = static copies =>
                $"Fire burns you {100 * (1 - FireWard.DamageScale(copies)):0}% less. "
                + "Shepherds soak the felt before they walk through a burning field.",
        },
        new()
        {
            Id = "mountain_spring", Name = "Mountain Spring", Rarity = BoonRarity.Common,
            Tags = BoonTag.Defensive | BoonTag.Fire, MaxStacks = 2, Picture = "boonIcons/Water",
            Effect = "When you catch fire, it goes out twice as fast.",
        },
        new()
        {
            Id = "smiths_temper", Name = "Smith's Temper", Rarity = BoonRarity.Legendary, Tags = BoonTag.Sustain | BoonTag.Fire,
            Picture = "aulIcons/Smithy",
            Effect = "Burning ground mends you instead of burning you.",
        },
        new()
        {
            Id = "shoulder_to_shoulder", Name = "Shoulder to Shoulder", Rarity = BoonRarity.Uncommon,
            Tags = BoonTag.Defensive | BoonTag.PartyWide, MaxStacks = 3, Picture = "boonIcons/Kin",
            EffectOf = static copies =>
                $"Keep one of the band within arm's reach and you take {100 * ShoulderToShoulderSkill.ArmorAt(copies):0}% less. "
                + "No man in a line has an open flank.",
            Apply = static hero => hero.Skill<ShoulderToShoulderSkill>(),
        },
        new()
        {
            Id = "run_it_to_ground", Name = "Run It to the Ground", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive,
            MaxStacks = 3, Picture = "boonIcons/Boot",
            EffectOf = static copies =>
                $"The last enemy standing takes {100 * RunItToGroundSkill.BonusAt(copies):0}% more and moves slower. "
                + "You hunted aurochs across these slopes.",
            Apply = static hero => hero.Skill<RunItToGroundSkill>(),
        },
        new()
        {
            Id = "back_to_stone", Name = "Back to the Stone", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Defensive,
            MaxStacks = 3, Picture = "abilityIcons/Field-Stones",
            EffectOf = static copies =>
                $"Keep something solid behind you and take {100 * BackToStoneSkill.ArmorAt(copies):0}% less. A wall you raised yourself "
                + "counts.",
            Apply = static hero => hero.Skill<BackToStoneSkill>(),
        },
        new()
        {
            Id = "tower_vow", Name = "Vow of the Tower", Rarity = BoonRarity.Rare, Tags = BoonTag.Defensive, MaxStacks = 3,
            Picture = "aulIcons/Tower",
            EffectOf = static copies =>
                $"Stand still one second and take {100 * TowerVowSkill.ArmorAt(copies):0}% less damage — until you move.",
            Apply = static hero => hero.Skill<TowerVowSkill>(),
        },
        new()
        {
            Id = "stone_hurl", Name = "The Ulmar's Own Stone", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            MaxStacks = 3, Class = HeroClass.Swordsman, Picture = "abilityIcons/Stone Volley",
            Effect = "A fully charged heavy tears up a boulder and hurls it at the farthest foe.",
            Apply = static hero => hero.Skill<StoneHurlSkill>(),
        },
        new()
        {
            Id = "falcon", Name = "Lachin — the Hunting Falcon", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            MaxStacks = 3, Picture = "boonIcons/Falcon",
            EffectOf = static copies =>
                $"Your falcon stoops every {FalconSkill.SecondsAt(copies)}s: the prey it opens takes "
                + $"+{100 * FalconSkill.BonusAt(copies):0}% damage.",
            Apply = static hero => hero.Skill<FalconSkill>(),
        },
        new()
        {
            Id = "kortali", Name = "UNLOCK: Kortali", Rarity = BoonRarity.Rare, Tags = BoonTag.Defensive | BoonTag.Active,
            MaxStacks = 10,
            Effect = "Throw your mother's headscarf: thralls stand down. The Ulmars know no shame.",
            StackEffect = "wider, and they stand down longer",
            Requires = AbilityBar.HasFreeSlot<KortaliAbility>,
            Apply = static hero => hero.Skill<KortaliAbility>(),
        },
        new()
        {
            Id = "blood_price", Name = "Diyat — the Blood Price", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 3, Picture = "boonIcons/Blood",
            EffectOf = static copies =>
                $"Your abilities have a price as well as a cooldown: use one early and pay {100 * BloodPriceSkill.ShareAt(copies):0}% "
                + "health.",
            Cost = "Never below two fifths. The council set a rate, not a ruin.",
            Requires = static hero => AbilityBar.For(hero.Hero.Owner).HasAny,
            Apply = static hero => hero.Skill<BloodPriceSkill>(),
        },
        new()
        {
            Id = "the_debt_passes", Name = "The Debt Passes", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            Picture = "boonIcons/Blood",
            Effect =
                "A body that dies bleeding hands the wound to the nearest of its own, weaker each time. Needs "
                + "something that bleeds them first.",
            Apply = static hero => hero.Skill<TheDebtPassesSkill>(),
        },
        new()
        {
            Id = "two_blades", Name = "UNLOCK: Two Blades", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive | BoonTag.Active,
            MaxStacks = 10, Class = HeroClass.Swordsman,
            EffectOf = static copies =>
                $"Switch grip: the shashka answers the Ulmars (+{100 * TwoBladesAbility.BonusAt(copies):0}%), the kinzhal answers the men "
                + $"(+{100 * TwoBladesAbility.BonusAt(copies):0}%).",
            Cost = "Whichever is drawn, you are 15% worse against the other.",
            StackEffect = "the favoured grip cuts deeper",
            Requires = AbilityBar.HasFreeSlot<TwoBladesAbility>,
            Apply = static hero => hero.Skill<TwoBladesAbility>(),
        },
        new()
        {
            Id = "field_stones", Name = "UNLOCK: Field-Stones", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Defensive | BoonTag.Mobility | BoonTag.Active, MaxStacks = 10,
            Effect =
                "Stack a low wall of field-stone. Charging bodies must come round it; you step over. It will not stop "
                + "a thrown boulder.",
            StackEffect = "a wider, longer wall that falls harder",
            Requires = AbilityBar.HasFreeSlot<FieldStonesAbility>,
            Apply = static hero => hero.Skill<FieldStonesAbility>(),
        },
        new()
        {
            Id = "turpal_challenge", Name = "UNLOCK: Turpal's Challenge", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 10,
            EffectOf = static copies =>
                "Call one out: the rest stand off and watch, and you hit your man "
                + $"{100 * TurpalChallengeAbility.BonusAt(copies):0}% harder. Strike anyone else and it is over.",
            StackEffect = "a longer duel, harder blows",
            Requires = AbilityBar.HasFreeSlot<TurpalChallengeAbility>,
            Apply = static hero => hero.Skill<TurpalChallengeAbility>(),
        },
        new()
        {
            Id = "hearth_chain", Name = "UNLOCK: Hearth Chain", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.Defensive | BoonTag.Active, MaxStacks = 10,
            EffectOf = static copies =>
                $"Swear on the chain: inside the circle you take {100 * HearthChainAbility.ArmorAt(copies):0}% less and deal "
                + $"{100 * HearthChainAbility.BonusAt(copies):0}% more. Step out and the oath waits for you.",
            StackEffect = "a wider circle, a stronger, longer oath",
            Requires = AbilityBar.HasFreeSlot<HearthChainAbility>,
            Apply = static hero => hero.Skill<HearthChainAbility>(),
        },
        new()
        {
            Id = "illi_song", Name = "Illi — the Heroic Song", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.PartyWide, MaxStacks = 2, Picture = "abilityIcons/Turpal's Challenge",
            EffectOf = static copies =>
                $"Every fifth kill strikes up the song: the band +{100 * IlliSongSkill.BandBonusAt(copies):0}%, "
                + $"you +{100 * IlliSongSkill.HeroBonusAt(copies):0}%, for 8s.",
            Apply = static hero => hero.Skill<IlliSongSkill>(),
        },
    ];
}
