namespace Roguelike.Boons;

/// <summary>Mostly legendary boons, such as oaths for the whole run.</summary>
public static partial class BoonCatalog
{
    private static readonly BoonDefinition[] Oaths =
    [
        new()
        {
            Id = "solsa_oath", Name = "Oath of Rozer Adodu", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            MaxStacks = 2, Picture = "boonIcons/Hat",
            EffectOf = static copies =>
                $"Every perfect dodge permanently raises your damage by {100 * SolsaOathSkill.GainAt(copies):0}%. Forever.",
            Apply = static hero => hero.Skill<SolsaOathSkill>(),
        },
        new()
        {
            Id = "mekhk_khel", Name = "Ear of the Mekhk-Khel", Rarity = BoonRarity.Legendary, MaxStacks = 2,
            Picture = "boonIcons/Hat",
            EffectOf = static copies =>
                $"The council speaks for you: every future chest offers a {(copies == 1 ? "rare upgrade or better" : "legendary upgrade")}.",
            Apply = static hero => hero.Skill<MekhkKhelSkill>(),
        },
        new()
        {
            Id = "kunak_bond", Name = "The Kunak's Bond", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Defensive | BoonTag.Sustain | BoonTag.PartyWide, MaxStacks = 2, Picture = "boonIcons/Kin",
            Effect = "Once a wave, falling below 30% health calls your sworn brothers: the band rises, heals, and fights harder.",
            Apply = static hero => hero.Skill<KunakBondSkill>(),
        },
        new()
        {
            Id = "duj_oath", Name = "Duj — the Oath Not to Retreat", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            Picture = "buffIcons/Berserker Rage",
            Effect = "Swear before witnesses: +45% damage for the rest of the run.",
            Cost = "You never mend between waves or at a gate again.",
            Requires = static hero => !hero.Stats.SkipsWaveHealing,
            Apply = static hero =>
            {
                hero.Stats.DamageMultiplier *= 1.45f;
                hero.Stats.SkipsWaveHealing = true;
            },
        },
        new()
        {
            Id = "stones_come_down", Name = "The Stones Come Down", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Offensive | BoonTag.Active, Picture = "abilityIcons/Field-Stones",
            Effect = "Your walls stand far longer, then collapse on whoever crowded them.",
            Requires = static hero => hero.Owned<FieldStonesAbility>() != null,
            Apply = static hero => hero.Owned<FieldStonesAbility>()!.StonesComeDown = true,
        },
        new()
        {
            Id = "tower_stones", Name = "Stone for the Tower", Rarity = BoonRarity.Rare, MaxStacks = 3,
            Picture = "aulIcons/Tower",
            Effect = "Every body you put down sends a stone home for the family tower — one more for every stack.",
            Apply = static hero => hero.Skill<TowerStonesSkill>(),
        },
        new()
        {
            Id = "seven_fathers", Name = "Seven Fathers", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Offensive | BoonTag.Defensive, MaxStacks = 2, Picture = "boonIcons/Hat",
            EffectOf = static copies =>
                $"Every wave cleared and every Ulmar put down names a father: +{SevenFathersSkill.HealthAt(copies)} max health. "
                + "Name all seven and the line is complete — full heal, "
                + $"+{100 * SevenFathersSkill.CompletionDamageAt(copies):0}% damage for the run.",
            Apply = static hero => hero.Skill<SevenFathersSkill>(),
        },
        new()
        {
            Id = "field_is_won", Name = "The Field Is Won", Rarity = BoonRarity.Legendary, Tags = BoonTag.Offensive,
            MaxStacks = 2, Picture = "abilityIcons/Turpal's Challenge",
            EffectOf = static copies =>
                "Win single combat and every thrall in the arena loses heart. You keep the field: "
                + $"+{100 * FieldIsWonSkill.BonusAt(copies):0}% damage for the wave.",
            Requires = static hero => hero.Owned<TurpalChallengeAbility>() != null,
            Apply = static hero => hero.Skill<FieldIsWonSkill>(),
        },
        new()
        {
            Id = "belkhi", Name = "Belkhi — the Work Party", Rarity = BoonRarity.Legendary, Tags = BoonTag.PartyWide,
            MaxStacks = 2, Picture = "boonIcons/Kin",
            EffectOf = static copies =>
                "Any man your kortali shames now takes his place beside you. "
                + (copies == 1 ? "Two at a time." : $"{BelkhiSkill.RecruitsAt(copies)} at a time."),
            Requires = static hero => hero.Owned<KortaliAbility>() != null,
            Apply = static hero => hero.Skill<BelkhiSkill>(),
        },
        new()
        {
            Id = "sheath_of_three", Name = "Sheath of Three", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Offensive | BoonTag.Active, Picture = "abilityIcons/Kinzhal Throw",
            Effect = "Your kinzhal throw becomes three blades at three separate foes.",
            Requires = static hero => hero.Owned<KinzhalThrowAbility>() != null,
            Apply = static hero => hero.Owned<KinzhalThrowAbility>()!.SheathOfThree = true,
        },
        new()
        {
            Id = "cliff_breaker", Name = "Cliff-Breaker", Rarity = BoonRarity.Legendary,
            Tags = BoonTag.Offensive | BoonTag.Active, Picture = "abilityIcons/Mountain Leap",
            Effect = "Your leap lands like a rockfall: wide, heavy, and it throws them clear.",
            Requires = static hero => hero.Owned<MountainLeapAbility>() != null,
            Apply = static hero => hero.Owned<MountainLeapAbility>()!.CliffBreaker = true,
        },
    ];
}
