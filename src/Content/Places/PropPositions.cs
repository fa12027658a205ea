using Content.Land;
using Engine.Numerics;

namespace Content.Places;

/// <summary>
/// Positions of all things that stand in arenas, group by group. Fights take place in the middle, so solid things stand only at
/// the rim and beyond the fence.
/// </summary>
public static class PropPositions
{
    /// <summary>Metres from the middle from which solid things may stand.</summary>
    public const float Rim = 24;

    private static readonly string[] Oaks = ["Oak_A", "Oak_B", "Oak_C"], Birches = ["Birch_A", "Birch_B", "Birch_C"],
        Firs = ["Fir_A", "Fir_B", "Fir_C"];
    private static readonly string[] Rowans = ["Rowan_A", "Rowan_B"], Pines = ["Pine_A", "Pine_B"],
        Junipers = ["Juniper_A", "Juniper_B"];
    private static readonly string[] Shrubs = ["BarberryShrub_A", "BarberryShrub_B"],
        Heather = ["HeatherBush_A", "HeatherBush_B"], Ferns = ["Fern_A", "Fern_B"];
    private static readonly string[] Grass = ["FeatherGrass_A", "FeatherGrass_B"], Reeds = ["ReedGrass_A", "ReedGrass_B"],
        Flowers = ["GentianFlower", "YarrowFlower", "CrocusFlower"];
    private static readonly string[] Rocks = ["Rock_A", "Rock_B", "Rock_C", "Rock_D"], Gravel = ["Pebble_A", "Pebble_B"];

    /// <summary>Stones at the rim, in threes and pairs: a large one never lies alone.</summary>
    public static readonly PropPlacement[] Boulders =
    [
        new("Rock_A", X: -17.4f, Z: 17.6f, Degrees: 20, Size: 2.3f), new("Rock_C", -15.6f, 19.4f, 140, 1.3f),
        new("Rock_B", -18.8f, 15.8f, 250, 1),
        new("Rock_B", 20.6f, 14.2f, 70, 2.1f), new("Rock_D", 22, 12.2f, 300, 1.2f), new("Rock_D", 24.9f, -5.2f, 10, 1.9f),
        new("Rock_A", 25.3f, -7.4f, 200, 1),
        new("Rock_C", -25, -3.6f, 90, 2), new("Rock_B", -24.6f, -6, 330, 1.1f), new("Rock_A", 14.8f, -20, 160, 2.2f),
        new("Rock_C", 12.9f, -21.4f, 40, 1.2f),
        new("Rock_D", -14.2f, -20.8f, 280, 1.7f), new("Rock_B", -12.6f, -22, 100, .9f),
    ];

    /// <summary>Fires, beside the ways on but never in them. The way in stays dark, or a party would take it for another way on.</summary>
    public static readonly PropPlacement[] Braziers =
        [new("Brazier", -14.65f, 18.75f, 0, 1), new("Brazier", 14.65f, 18.75f, 0, 1), new("Brazier", -23.6f, 7, 0, 1),
            new("Brazier", 24, 5.5f, 0, 1), new("Brazier", -19.5f, -14, 0, 1), new("Brazier", 19.5f, -14, 0, 1)];

    /// <summary>Buildings and banners beyond the fence, which are seen from each arena.</summary>
    public static readonly PropPlacement[] Beyond =
        [new("Watchtower_Far", -33.5f, -16.5f, 60, 13), new("Banner_Moor", 21.7f, 11.5f, 240, 1)];

    /// <summary>The tents of a camp on the moor.</summary>
    public static readonly PropPlacement[] Moor =
        [new("Tent_A", -26.5f, 21, 130, 1.1f), new("Tent_B", -30.6f, 17.4f, 100, 1.2f), new("Tent_A", -22.6f, 25.6f, 150, .95f),
            new("Tent_B", 30.5f, -14, 290, 1.1f)];

    /// <summary>Columns of smoke on the horizon and over ruins. Their size is their height in metres.</summary>
    public static readonly PropPlacement[] Smoke =
    [
        new("Smoke", -46, 96, 0, 62), new("Smoke", 34, 128, 0, 70), new("Smoke", 96, 84, 0, 50), new("Smoke", 70, -90, 0, 58),
        new("Smoke", -90, -60, 0, 66),
        new("Smoke", 29, 20, 0, 15), new("Smoke", -31, 14, 0, 12), new("Smoke", -24, -27, 0, 14),
    ];

    /// <summary>Plants that grow in each arena, from flowers in the middle to the woods beyond the fence.</summary>
    public static List<PropPlacement> Plants() => Sow(seed: 100, Boulders,
        new(Grass, Count: 110, Nearest: 5, Farthest: 26.8f, Smallest: .8f, Largest: 1.25f, Clustered: .5f, Spacing: .9f),
        new(Heather, 70, 8, 26.8f, .8f, 1.4f, .8f, .6f), new(Flowers, 80, 4, 26, .9f, 1.4f, .7f),
        new(Ferns, 44, 17, 27, .8f, 1.3f, .6f, .7f), new(Shrubs, 20, 23.5f, 26.8f, .9f, 1.3f, .2f, 1.4f),
        new(Junipers, 12, 23.8f, 26.6f, .8f, 1.3f, 0, 2),
        new(Rowans, 7, Rim, 26.4f, .22f, .29f, 0, .8f),
        new(Ferns, 30, 28.4f, 34, 1, 1.6f, .3f), new(Shrubs, 34, 28.4f, 36, 1.1f, 1.9f, .2f, 1.2f),
        new(Birches, 14, 29.4f, 38, .55f, .8f, .2f, 2.4f), new(Oaks, 7, 31, 38, .55f, .75f, 0, 5),
        new(Rowans, 8, 29.4f, 37, .5f, .7f, 0, 3),
        new(Pines, 8, 30, 38.5f, .65f, .9f, 0, 3.4f), new(Firs, 20, 30, 39, .55f, 1, .3f, 2.2f));

    /// <summary>Plants of the bog: reeds and hummocks at the edges of its ponds, and dead trees.</summary>
    public static List<PropPlacement> Bog()
    {
        List<PropPlacement> standing = [];
        Dice dice = new(300);
        foreach (var pond in Ground.Ponds)
        {
            var (turnSin, turnCos) = MathF.SinCos(pond.Degrees * Angles.ToRadians);
            for (var reed = 0; reed < 9; reed++)
            {
                var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
                float right = sin * pond.Wide * dice.Between(.46f, .6f), ahead = cos * pond.Long * dice.Between(.46f, .6f);
                float x = pond.X + right * turnCos + ahead * turnSin, z = pond.Z - right * turnSin + ahead * turnCos;
                standing.Add(new(reed % 5 == 4 ? "Hummock" : Reeds[reed % 2], x, z, dice.Next() * 360, dice.Between(.7f, 1.2f)));
            }
        }
        standing.AddRange(
        [
            new("Snag", -20.5f, 15.2f, 40, 1), new("Snag", 24.6f, 8.6f, 200, 1.2f), new("Snag", -24.4f, -9.5f, 120, .9f),
            new("Snag", 17, -19, 300, 1.1f),
        ]);
        return standing;
    }

    /// <summary>The glade's old trees, and the plants in their shade.</summary>
    public static List<PropPlacement> Grove() => Sow(seed: 400, Boulders,
        new(Oaks, 9, 24.6f, 26.4f, .62f, .8f, 0, 8), new(Birches, 6, 24.6f, 26.4f, .55f, .7f, 0, 5),
        new(Ferns, 60, 14, 26.8f, 1, 1.7f, .5f, .7f), new(Flowers, 50, 6, 24, 1, 1.5f, .4f));

    /// <summary>Standing stones and dark firs in the snow.</summary>
    public static List<PropPlacement> Frost() =>
    [
        new("Menhir_A", -21.6f, 13, 20, .95f), new("Menhir_B", -23.6f, 9.6f, 70, 1.1f), new("Menhir_A", -18.9f, 16.6f, 310, .8f),
        new("Menhir_B", 23.5f, -8.4f, 100, 1),
        .. Sow(seed: 600, [.. Boulders, .. Beyond], new PlantScatter(Firs, 26, 29.6f, 39, .6f, 1.1f, .2f, 2.2f),
            new(Firs, 5, 24.6f, 26.2f, .3f, .42f, 0, 5)),
    ];

    /// <summary>A settlement that burnt down.</summary>
    public static List<PropPlacement> Ash() =>
    [
        new("Wreck", 29.5f, 19.5f, 30, 1.1f), new("Wreck", -31, 13, 110, 1.2f), new("Wreck", -23.5f, -27, 70, 1.1f),
        new("Watchtower_Ruin", 24, -28.5f, 40, 14),
        new("Snag", -22.6f, 12.4f, 40, 1), new("Snag", 24.8f, 2.4f, 200, 1.1f), new("Snag", 10.4f, -24, 120, .9f),
        new("Snag", -25.2f, 1.4f, 300, 1.2f),
    ];

    /// <summary>Small stones, over which people step.</summary>
    public static List<PropPlacement> Pebbles() => Sow(seed: 500, Boulders, new(Gravel, 80, 5, 27, .09f, .3f, .5f, .4f),
        new(Rocks, 24, 28.4f, 38, .5f, 1.8f, 0, 1.5f));

    /// <summary>Scatters several kinds of plants, each around all that stands there already.</summary>
    private static List<PropPlacement> Sow(int seed, PropPlacement[] taken, params ReadOnlySpan<PlantScatter> sowings)
    {
        List<PropPlacement> all = [.. taken];
        foreach (var sowing in sowings) all.AddRange(sowing.Scatter(seed++, all));
        all.RemoveRange(0, taken.Length);
        return all;
    }
}
