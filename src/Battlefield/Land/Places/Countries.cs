using Content.Places;

namespace Battlefield.Land.Places;

/// <summary>The eight lands, each with a face of its own.</summary>
public static class Countries
{
    private static readonly string[] Heath = ["Heather", "Heather", "Tussock", "Thorn"],
        Hedge = ["Hazel", "Barberry", "Tussock", "Thorn"],
        Damp = ["Sedge", "Willow", "Sedge", "Hazel"], Stony = ["Juniper", "Tussock", "Thorn", "Juniper"];

    private static readonly Dictionary<string, Country> Known = new()
    {
        // A sheltered glade: birches and rowans, soft light, nothing to fear yet.
        ["Tutorial"] = new()
        {
            Theme = new()
            {
                Name = "Tutorial", SunColor = new(1, .79f, .52f), SunIntensity = 1.25f, SunEuler = new(30, 105, 0),
                GroundTint = new(.35f, .42f, .22f), DirtColor = new(.49f, .42f, .32f), DryColor = new(.52f, .49f, .3f),
                    MossColor = new(.36f, .43f, .21f), FogDensity = .0012f,
                Season = new() { Leaves = .9f, Mist = .1f, Glow = .8f },
            },
            Seed = 5, Rims = new(.8f, .7f, -.3f, .7f), Fields = .3f, Woods = .52f,
            Landmarks = [(Landmark.Orchard, 1), (Landmark.Fold, 1), (Landmark.Circle, 1), (Landmark.Flock, 1),
                (Landmark.Cart, 1)],
            Groves = [new(["Birch_A", "Birch_B", "Birch_A", "Rowan_A"], .85f, 0, 4, Hedge),
                new(["Fir_B", "Fir_C", "Birch_A"], .85f, 1, 9, Damp)],
        },

        // A broad valley with a river: oaks in russet and gold, the warmest and richest of the five.
        ["Shatoy"] = new()
        {
            Theme = new()
            {
                Name = "Shatoy", SunColor = new(1, .75f, .48f), SunIntensity = 1.3f, SunEuler = new(24, 78, 0),
                    FogDensity = .0013f,
                GroundTint = new(.36f, .41f, .215f), DryColor = new(.51f, .48f, .3f), MossColor = new(.4f, .44f, .2f),
                    DirtColor = new(.53f, .44f, .32f),
                Season = new() { Leaves = .92f, Mist = .12f },
            },
            Seed = 8, Rims = new(.8f, .6f, .3f, .8f), Rock = new(.46f, .43f, .39f), Water = -.55f, Fields = .52f,
                Deep = new(.05f, .085f, .075f), Woods = .5f,
            Landmarks = [(Landmark.Orchard, 2), (Landmark.Boats, 1), (Landmark.Homestead, 1), (Landmark.Fold, 1),
                (Landmark.Flock, 2), (Landmark.Cart, 2)],
            Groves = [new(["Oak_A", "Oak_B", "Oak_A", "Rowan_A"], .75f, 0, 3, Hedge),
                new(["Oak_A", "Birch_A", "Birch_B"], .75f, 0, 4, Hedge), new(["Fir_A", "Oak_B", "Fir_B"], .75f, 3, 9, Damp)],
        },

        // Steep land under dark firs, cool and damp, with mist between the trunks.
        ["Veduchi"] = new()
        {
            Theme = new()
            {
                Name = "Veduchi", SunColor = new(1, .84f, .64f), SunIntensity = 1.3f, SunEuler = new(33, 135, 0),
                AmbientSky = new(.42f, .54f, .64f), AmbientEquator = new(.37f, .42f, .44f), FogColor = new(.6f, .68f, .7f),
                    SkyTint = new(.5f, .63f, .72f), FogDensity = .002f,
                GroundTint = new(.3f, .39f, .23f), DryColor = new(.44f, .45f, .28f), MossColor = new(.27f, .35f, .22f),
                    DirtColor = new(.4f, .34f, .26f),
                Season = new() { Leaves = .6f, Mist = .5f, Wet = .5f, Glow = .6f },
            },
            Seed = 14, Rims = new(.9f, .5f, -.6f, .5f), Rock = new(.46f, .48f, .47f), SnowLine = 8, Woods = .68f, Litter = .3f,
                Water = 1.2f, Deep = new(.02f, .04f, .035f), MistHeight = 2.4f,
            Bracken = new(.45f, .29f, .15f), Carpet = .5f,
            Landmarks = [(Landmark.Felling, 3), (Landmark.Homestead, 1), (Landmark.Fold, 2), (Landmark.Circle, 1),
                (Landmark.Cart, 2), (Landmark.Flock, 1)],
            Groves = [new(["Fir_A", "Fir_B", "Fir_A", "Fir_C"], .95f, 0, 9, Damp),
                new(["Fir_B", "Fir_C", "Fir_A", "Birch_A"], .85f, 0, 9, Damp)],
        },

        // Gorges of ochre rock, straw and thorn; the sun stands in the gap.
        ["ItumKali"] = new()
        {
            Theme = new()
            {
                Name = "ItumKali", SunColor = new(1, .76f, .5f), SunIntensity = 1.35f, SunEuler = new(26, 62, 0),
                AmbientSky = new(.44f, .48f, .6f), AmbientGround = new(.24f, .18f, .12f), FogColor = new(.86f, .68f, .5f),
                    FogDensity = .0013f,
                GroundTint = new(.46f, .43f, .25f), DryColor = new(.56f, .46f, .31f), MossColor = new(.39f, .41f, .25f),
                    DirtColor = new(.64f, .55f, .45f),
                Season = new() { Leaves = .5f, Mist = 0 },
            },
            Seed = 21, Rims = new(1.2f, .9f, .9f, 1), Rugged = 2.6f, Stony = .65f, Rock = new(.6f, .43f, .31f), Woods = .34f,
                Litter = .35f,
            Landmarks = [(Landmark.Terraces, 5), (Landmark.Crypts, 2), (Landmark.Homestead, 2), (Landmark.Fold, 1),
                (Landmark.Flock, 1), (Landmark.Cart, 1)],
            Groves = [new(["Pine_A", "Pine_B"], .45f, 0, 12, Stony), new(["Pine_B", "Pine_A"], .3f, 0, 12, Stony)],
        },

        // Slate and heather at the edge of a ravine that breathes mist; dusk comes early.
        ["NohchKeloy"] = new()
        {
            Theme = new()
            {
                Name = "NohchKeloy", SunColor = new(1, .75f, .58f), SunIntensity = 1.5f, SunEuler = new(24, 112, 0),
                AmbientSky = new(.42f, .45f, .62f), AmbientEquator = new(.36f, .36f, .45f), FogColor = new(.62f, .54f, .58f),
                    SkyTint = new(.46f, .48f, .66f), FogDensity = .002f,
                GroundTint = new(.36f, .38f, .25f), DryColor = new(.47f, .43f, .33f), MossColor = new(.33f, .34f, .26f),
                    DirtColor = new(.5f, .45f, .41f),
                Season = new() { Leaves = .4f, Mist = .08f, Glow = 1.2f },
            },
            Seed = 30, Rims = new(.9f, .7f, -.7f, .6f), Rugged = 1.8f, Stony = .6f, Rock = new(.4f, .4f, .45f), Water = -3.4f,
                Deep = new(.03f, .05f, .06f), SnowLine = 9, Woods = .36f, MistHeight = 3.4f,
            Bracken = new(.38f, .27f, .32f), Carpet = .6f,
            Landmarks = [(Landmark.Crypts, 4), (Landmark.Circle, 1), (Landmark.Homestead, 1), (Landmark.Terraces, 2),
                (Landmark.Fold, 1), (Landmark.Flock, 1), (Landmark.Cart, 1)],
            Groves = [new(["Birch_B", "Birch_A", "Pine_B"], .6f, 2, 9, Heath),
                new(["Pine_A", "Birch_B", "Pine_B"], .6f, 2, 9, Heath)],
        },

        // The highest: a blue lake, pale turf, first snow, air like glass.
        ["KezenoyAm"] = new()
        {
            Theme = new()
            {
                Name = "KezenoyAm", SunColor = new(1, .86f, .7f), SunIntensity = 1.35f, SunEuler = new(29, 98, 0),
                AmbientSky = new(.44f, .56f, .74f), AmbientEquator = new(.4f, .45f, .54f), AmbientGround = new(.2f, .2f, .2f),
                    FogColor = new(.7f, .75f, .82f), SkyTint = new(.44f, .58f, .8f), FogDensity = .001f,
                GroundTint = new(.46f, .47f, .3f), DryColor = new(.62f, .57f, .4f), MossColor = new(.4f, .43f, .28f),
                    DirtColor = new(.52f, .47f, .41f),
                Season = new() { Snow = .3f, Leaves = .1f, Mist = 0, Glow = .7f },
            },
            Seed = 33, Rims = new(1.2f, 1, .4f, 1), Rugged = 3, Stony = .85f, Rock = new(.37f, .385f, .42f), SnowLine = 3.3f,
                Water = -.25f, Deep = new(.012f, .07f, .11f), Woods = .4f, Litter = .15f,
            Bracken = new(.47f, .33f, .2f), Carpet = .4f,
            Landmarks = [(Landmark.Islet, 2), (Landmark.Boats, 2), (Landmark.Fold, 3), (Landmark.Crypts, 1), (Landmark.Homestead, 1),
                (Landmark.Flock, 2)],
            Groves = [new(["Fir_C", "Fir_B"], .6f, 1, 4, Stony), new(["Fir_C"], .45f, 1, 3, Heath)],
        },

        // An open moor with old stones, as fair to one side as to the other.
        ["PvPArena"] = new()
        {
            Theme = new()
            {
                Name = "PvPArena", SunEuler = new(30, 90, 0), SunIntensity = 1.3f, SunColor = new(1, .76f, .5f),
                    FogDensity = .0012f,
                GroundTint = new(.36f, .41f, .23f), DryColor = new(.52f, .48f, .31f), DirtColor = new(.56f, .48f, .39f),
                    Season = new() { Leaves = .6f, Mist = .1f },
            },
            Seed = 41, Rims = new(.7f, .7f, .3f, .7f), Woods = .42f, Water = -.55f, Deep = new(.04f, .085f, .085f),
            Bracken = new(.38f, .28f, .31f), Carpet = .5f,
            Landmarks = [(Landmark.Circle, 4), (Landmark.Fold, 2), (Landmark.Homestead, 1), (Landmark.Flock, 2),
                (Landmark.Cart, 1)],
            Groves = [new(["Birch_A", "Pine_A"], .6f, 1, 9, Heath), new(["Pine_A", "Pine_B"], .75f, 1, 9, Heath)],
        },

        // A hill where four roads meet, crowned with pines, in the red light of the last hour.
        ["PvPCrossroads"] = new()
        {
            Theme = new()
            {
                Name = "PvPCrossroads", SunColor = new(1, .66f, .42f), SunIntensity = 1.35f, SunEuler = new(28, 70, 0),
                    FogColor = new(.78f, .62f, .54f), FogDensity = .0013f,
                GroundTint = new(.43f, .44f, .23f), DryColor = new(.53f, .46f, .3f), DirtColor = new(.6f, .5f, .41f),
                Season = new() { Leaves = .75f, Mist = .08f },
            },
            Seed = 52, Rims = new(.6f, .6f, .3f, .6f), Rock = new(.58f, .5f, .44f), Woods = .45f,
            Landmarks = [(Landmark.Terraces, 4), (Landmark.Crypts, 2), (Landmark.Homestead, 2), (Landmark.Orchard, 2),
                (Landmark.Cart, 2), (Landmark.Flock, 1)],
            Groves = [new(["Pine_A", "Pine_B", "Oak_B"], .75f, 1, 9, Hedge), new(["Oak_B", "Rowan_A"], .6f, 1, 9, Hedge)],
        },
    };

    public static Country Of(string map) => Known[map];
}
