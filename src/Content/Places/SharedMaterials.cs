using Content.Land;
using Content.Plants;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Places;

/// <summary>Materials of the world, each made once and shared: a change to one shows on all that has it.</summary>
public static class SharedMaterials
{
    static SharedMaterials()
    {
        ShaderGlobals.Set("_RLGrain", DiskCache.Get(ArenaGroundTexture.Paint));
        ShaderGlobals.Set("_RLLeaves", DiskCache.Get(LeafTexture.Paint));
    }

    /// <summary>For things of wood, cloth, leather or iron, which fire chars.</summary>
    public static Material Timber { get; } = Of("Valley/Timber", "Timber", gloss: .06f);

    /// <summary>For things of laid stone, which fire only blackens.</summary>
    public static Material Masonry { get; } = Of("Valley/Masonry", "Masonry", .04f);

    /// <summary>For boulders and cliffs, on which moss grows.</summary>
    public static Material Rock { get; } = Of("Roguelike/MossyRock", "MossyRock", 0, new(.54f, .51f, .47f));

    /// <summary>For boards and posts whose own colour is white.</summary>
    public static Material Wood { get; } = Of("Valley/Timber", "Wood", .06f, new(.5f, .4f, .3f));

    public static Material Clay { get; } = Of("Valley/Masonry", "Clay", .12f, new(.6f, .42f, .3f));

    /// <summary>For plants and flowers as they are placed. A run finds them by their shaders and makes them sway.</summary>
    public static Material Plant { get; } = Swaying("Zododiza/LowPolyFoliage", "Foliage", height: 5, wind: .05f, push: 0);

    public static Material Flower { get; } = Of("Varrow/Storybook Matte", "Flowers", 0);

    /// <summary>For low plants that sway and give way to bodies.</summary>
    public static Material SwayingPlant { get; } = Swaying("Valley/Foliage", "SwayingFoliage", .9f, .16f, .8f);

    /// <summary>For trees that sway and can be shaken.</summary>
    public static Material SwayingTree { get; } = Swaying("Valley/Tree", "SwayingTree", 6, .035f, 0);

    public static Material Meadow { get; } = Of("Valley/Meadow", "Meadow", 0);

    /// <summary>For a meadow so far away that bodies in it can't be seen.</summary>
    public static Material FarMeadow { get; } = Still(new(Meadow) { Name = "FarMeadow" });

    /// <summary>For the disc of an arena. The main texture is the ground's mask.</summary>
    public static Material Ground { get; } = new(ContentShaders.Find("Valley/Ground"), "Ground") { Texture = DiskCache.Get(GroundMask.Paint) };

    public static Material Pond { get; } = new(ContentShaders.Find("Valley/Pond"), "Pond");

    /// <summary>For snow or ash in the air.</summary>
    public static Material Flakes { get; } = new(ContentShaders.Find("Valley/Flakes"), "Flakes");

    public static Material Smoke { get; } = new(ContentShaders.Find("Valley/Smoke"), "Smoke");

    /// <summary>For the sky, which each theme colours differently.</summary>
    public static Material Sky { get; } = new(ContentShaders.Find("Roguelike/ArenaSky"), "ArenaSky");

    /// <summary>For the far skirt of land.</summary>
    public static Material Ridge { get; } = new(ContentShaders.Find("Valley/Ridge"), "Ridge");

    public static Material Mist { get; } = new(ContentShaders.Find("Valley/Mist"), "Mist");

    /// <summary>Makes all materials with their textures. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = Ground;

    private static Material Of(string shader, string name, float gloss, Colour? colour = null)
    {
        Material material = new(ContentShaders.Find(shader), name) { Instancing = true };
        material.Set("_Glossiness", gloss);
        material.Colour = colour ?? Colour.White;
        return material;
    }

    private static Material Still(Material meadow)
    {
        meadow.SetKeyword("FAR", true);
        return meadow;
    }

    /// <summary>Makes the material of plants that sway.</summary>
    /// <param name="height">Metres that a plant of this material usually measures.</param>
    /// <param name="wind">How far its top leans in the wind, as a share of its height.</param>
    /// <param name="push">How far it gives way to bodies, from 0 to 1.</param>
    private static Material Swaying(string shader, string name, float height, float wind, float push)
    {
        var material = Of(shader, name, 0);
        material.Set("_HeightRef", height);
        material.Set("_WindStrength", wind);
        material.Set("_WindSpeed", 1f);
        material.Set("_WindMax", .5f);
        material.Set("_PushStrength", push);
        return material;
    }
}
