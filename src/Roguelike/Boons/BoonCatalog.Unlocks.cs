namespace Roguelike.Boons;

/// <summary>Boons that unlock the first abilities, and a few other rare ones.</summary>
public static partial class BoonCatalog
{
    private static readonly BoonDefinition[] Unlocks =
    [
        new()
        {
            Id = "whirlwind", Name = "UNLOCK: Whirlwind", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive | BoonTag.Active,
            MaxStacks = 10, Class = HeroClass.Swordsman,
            Effect =
                "A turning cut that cuts down the crowd around you, and every cut bleeds. Grows with your light blow; "
                + "giants shrug most of it off.",
            StackEffect = "the turning cut comes round sooner",
            Requires = AbilityBar.HasFreeSlot<WhirlwindAbility>,
            Apply = static hero =>
            {
                hero.Stats.HasWhirlwind = true;
                hero.Skill<WhirlwindAbility>();
            },
        },
        new()
        {
            Id = "second_wind", Name = "UNLOCK: Second Wind", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Defensive | BoonTag.Sustain, Picture = "buffIcons/Health Boost",
            Effect = "Once per wave a killing blow leaves you standing at 1 health.",
            Requires = static hero => !hero.Stats.HasSecondWind,
            Apply = static hero => hero.Stats.HasSecondWind = hero.Stats.SecondWindCharged = true,
        },
        new()
        {
            Id = "burka_guard", Name = "UNLOCK: Burka Guard", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Defensive | BoonTag.Active, MaxStacks = 10,
            Effect = "Raise the felt cloak: the next blow is turned aside and opens a counter.",
            StackEffect = "the guard holds longer",
            Requires = AbilityBar.HasFreeSlot<BurkaGuardAbility>,
            Apply = static hero => hero.Skill<BurkaGuardAbility>(),
        },
        new()
        {
            Id = "bart", Name = "Bart — the Common Share", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.PartyWide, MaxStacks = 2, Picture = "boonIcons/Kin",
            Effect = "Your companions fight at +60% damage.",
            Cost = "You give up 15% of your own.",
            ApplyToKinsman = static ally => ally.BoostDamage(1.6f),
            Apply = static hero => hero.Stats.DamageMultiplier *= .85f,
        },
        new()
        {
            Id = "kinzhal_throw", Name = "UNLOCK: Kinzhal Throw", Rarity = BoonRarity.Uncommon,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 10,
            Effect =
                "Throw the dagger at the biggest foe in reach: the bigger the foe, the deeper it cuts, strongest "
                + "against giants and bosses, and the wound bleeds. Grows with your heavy blow; wasted on a thrall.",
            StackEffect = "+1 kinzhal per throw, at another foe",
            Requires = AbilityBar.HasFreeSlot<KinzhalThrowAbility>,
            Apply = static hero => hero.Skill<KinzhalThrowAbility>(),
        },
        new()
        {
            Id = "scatter_shot", Name = "UNLOCK: Scatter Shot", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 10, Class = HeroClass.Bowman,
            EffectOf = static copies =>
                $"One draw, a fan of arrows: one each at up to {ScatterShotAbility.ArrowsAt(copies)} foes on screen, the most dangerous "
                + "first. Each lands at 60% of a full draw.",
            StackEffect = "+3 arrows, at more foes",
            Requires = AbilityBar.HasFreeSlot<ScatterShotAbility>,
            Apply = static hero => hero.Skill<ScatterShotAbility>(),
        },
        new()
        {
            Id = "kin_charge", Name = "UNLOCK: Charge", Rarity = BoonRarity.Uncommon, Tags = BoonTag.Offensive | BoonTag.Active,
            MaxStacks = 10,
            EffectOf = static copies =>
                $"Beat the drum: your kinsmen go for one foe, faster and harder, for {ChargeAbility.SecondsAt(copies):0.#}s.",
            StackEffect = "the kinsmen charge longer",
            Requires = AbilityBar.HasFreeSlot<ChargeAbility>,
            Apply = static hero => hero.Skill<ChargeAbility>(),
        },
        new()
        {
            Id = "stone_volley", Name = "UNLOCK: Stone Volley", Rarity = BoonRarity.Uncommon,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 10,
            Effect = "The war-band behind you rains field stones on one foe and the ring round it.",
            StackEffect = "+3 stones (fewer as they pile up)",
            Requires = AbilityBar.HasFreeSlot<VolleyAbility>,
            Apply = static hero => hero.Skill<VolleyAbility>(),
        },
        new()
        {
            Id = "wrestlers_throw", Name = "UNLOCK: Wrestler's Throw", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Offensive | BoonTag.Active, MaxStacks = 10,
            Effect = "Take a grip on a thrall and hurl it — it lands hard on whatever is standing there.",
            StackEffect = "throw farther, land harder",
            Requires = AbilityBar.HasFreeSlot<WrestlersThrowAbility>,
            Apply = static hero => hero.Skill<WrestlersThrowAbility>(),
        },
        new()
        {
            Id = "mountain_leap", Name = "UNLOCK: Mountain Leap", Rarity = BoonRarity.Rare,
            Tags = BoonTag.Mobility | BoonTag.Active, MaxStacks = 10,
            EffectOf = static copies =>
                $"Bound {(copies == 1 ? "eleven" : $"{MountainLeapAbility.DistanceAt(copies):0.#}")} metres and land hard — "
                + "close the gap, or leave the crowd.",
            StackEffect = "leap farther",
            Requires = AbilityBar.HasFreeSlot<MountainLeapAbility>,
            Apply = static hero => hero.Skill<MountainLeapAbility>(),
        },
        new()
        {
            Id = "tower_beacons", Name = "Tower Beacons", Rarity = BoonRarity.Rare, Tags = BoonTag.Mobility, MaxStacks = 2,
            Picture = "aulIcons/Tower",
            Effect = "The ground a wave is about to come up from is marked before it does.",
            Apply = static hero => hero.Skill<TowerBeaconSkill>(),
        },
        new()
        {
            Id = "eagle_eye", Name = "Eagle Eye", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Bowman, Picture = "boonIcons/Falcon",
            EffectOf = static copies =>
                $"Against Ulmars and bosses: +{100 * BowShot.EagleEyeChance(copies):0}% critical chance, and your critical hits on them "
                + $"land {100 * (BowShot.EagleEyeCritDamage(copies) - 1):0}% harder. More with each pick.",
        },
        new()
        {
            Id = "wolf_blood", Name = "Borz — the Wolf's Scent", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive,
            MaxStacks = 3, Picture = "boonIcons/Wolf",
            EffectOf = static copies =>
                $"Each kill grants +{100 * WolfBloodSkill.PerKillAt(copies):0}% attack speed for 6s, stacking three deep.",
            Apply = static hero => hero.Skill<WolfBloodSkill>(),
        },
        new()
        {
            Id = "brand", Name = "Smith's Brand", Rarity = BoonRarity.Rare, Tags = BoonTag.Offensive, MaxStacks = 3,
            Class = HeroClass.Swordsman, Picture = "aulIcons/Hearth",
            Effect = "Heavy blows scatter burning embers that spare you and burn them.",
            Apply = static hero => hero.Skill<BrandSkill>(),
        },
    ];
}
