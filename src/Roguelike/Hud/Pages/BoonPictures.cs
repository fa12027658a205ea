using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Pictures for the cards of boons. A boon without a row here gets the picture of its ability or its kind.</summary>
internal static class BoonPictures
{
    private static readonly (string Picture, string[] Boons)[] Rows =
    [
        ("boonIcons/Wolf", ["wolfs_pack", "lone_wolfs_oath", "wolf_blood", "wolfs_tooth"]),
        ("boonIcons/Bread", ["hearth_bread", "bread_and_salt"]),
        ("boonIcons/Kin", ["kinsmen", "rally", "bart", "kunak_bond", "belkhi", "shoulder_to_shoulder"]),
        ("boonIcons/Blood", ["blood_debt", "blooded_steel", "blood_price", "the_debt_passes", "salt_in_the_wound", "throat_cut"]),
        ("boonIcons/Water", ["mountain_spring"]),
        ("boonIcons/Falcon", ["falcon", "eagle_eye"]),
        ("boonIcons/Hat", ["papakha", "seven_fathers", "mekhk_khel", "solsa_oath"]),
        ("boonIcons/Boot", ["mountain_stride", "sure_footing", "soft_ichigi", "run_it_to_ground"]),
        ("boonIcons/Smoke", ["long_smoke"]),
        ("abilityIcons/Burka Guard", ["burka_felt", "soaked_burka"]),
        ("abilityIcons/Kinzhal Throw", ["kinzhal_edge", "belt_of_blades", "sheath_of_three"]),
        ("abilityIcons/Whirlwind", ["bashlam_crown"]),
        ("abilityIcons/Mountain Leap", ["cliff_breaker"]),
        ("abilityIcons/Field-Stones", ["stones_come_down", "back_to_stone"]),
        ("abilityIcons/Stone Volley", ["stone_hurl", "slab_breaker"]),
        ("abilityIcons/Turpal's Challenge", ["illi_song", "field_is_won"]),
        ("abilityIcons/Wrestler's Throw", ["wrestlers_shoulder"]),
        ("garrisonIcons/archer", ["steady_draw", "broadhead"]),
        ("buffIcons/Attack Speed Boost", ["quick_hands", "chains_end", "yakh"]),
        ("buffIcons/Berserker Rage", ["duj_oath", "splitting_maul", "felling_stroke", "mountain_falls", "woodcutters_rhythm"]),
        ("buffIcons/Health Boost", ["turpal_heart", "second_wind", "aurochs_hide", "lovzar_breath"]),
        ("aulIcons/Hearth", ["fire_arrows", "burning_blade", "brand"]),
        ("aulIcons/Smithy", ["bellows", "smiths_temper"]),
        ("aulIcons/Tower", ["tower_stair", "tower_stones", "tower_vow", "tower_beacons"]),
    ];

    private static readonly Dictionary<string, string> ById =
        Rows.SelectMany(static row => row.Boons.Select(boon => (boon, row.Picture))).ToDictionary(StringComparer.Ordinal);

    /// <summary>Returns the name of the picture in the skin.</summary>
    public static string Of(BoonDefinition boon)
    {
        if (ById.TryGetValue(boon.Id, out var picture)) return picture;
        if (Array.Find(AbilitySigns.Names,
            name => boon.Name.EndsWith(name, StringComparison.Ordinal)) is { } ability) return $"abilityIcons/{ability}";
        return boon.Kind switch
        {
            BoonKind.Protection => "buffIcons/Armor Boost",
            BoonKind.Utility => "routeIcons/Village",
            _ => "buffIcons/Damage Boost",
        };
    }
}
