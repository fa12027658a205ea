using System.Numerics;
using Content.Places;
using Content.Plants;

namespace Harness.Gallery;

/// <summary>A grassy slope in the light of the sun or the moon, on which exhibits of a battlefield stand.</summary>
internal sealed class Meadow
{
    /// <summary>
    /// Metres from the middle of the ground to its edges, metres between two of its points, and metres of the mask's width.
    /// </summary>
    private const float HalfSize = 90, CellSize = 3, MaskSide = 160;
    private const int MaskPixels = 512;

    /// <summary>Degrees by which the light is turned at noon, at dusk and at night.</summary>
    private static readonly Vector3 NoonSun = new(34, 52, 0), DuskSun = new(13, 74, 0), MoonAngles = new(46, 38, 0);

    private readonly List<(Vector2 At, float Wide, float Height)> sites = [];

    /// <summary>Whether the ground is flat and at height 0, as fighters need it.</summary>
    public bool IsLevel { get; init; }

    public float HeightAt(float x, float z)
    {
        if (IsLevel) return 0;
        var height = UnlevelledHeight(x, z);
        foreach (var (site, radius, level) in sites)
            height = float.Lerp(height, level, Smooth.Step(radius + 5, radius, Vector2.Distance(site, new(x, z))));
        return height;
    }

    public Vector3 On(float x, float z) => new(x, HeightAt(x, z), z);

    /// <summary>Levels the ground within this many metres of a place, and returns the place on it.</summary>
    public Vector3 Level(float x, float z, float radius)
    {
        var height = UnlevelledHeight(x, z);
        sites.Add((new(x, z), radius, height));
        return new(x, height, z);
    }

    public void Lay(int plants = 260)
    {
        var theme = ArenaTheme.Get("moor");
        theme.PushShaderGlobals();
        Material soil = new(SharedMaterials.Ground) { Name = "Meadow", Colour = theme.GroundTint };
        soil.Set("_WorldMapped", 1);
        soil.Set("_RLDiscUV", new Matrix4x4(2 / MaskSide, 0, 0, 0, 0, 0, 0, 0, 0, 2 / MaskSide, 0, 0, .5f, .5f, 0, 1));
        soil.Set("_RLGroundMask", Mask());
        var ground = new SceneObject("Ground").Add<MeshRenderer>();
        (ground.Mesh, ground.Material, ground.Shadows) = (Ground(), soil, ShadowMode.Off);
        Sow(plants);
    }

    /// <param name="hour">Time of day: 0 is noon, .5 dusk, 1 midnight.</param>
    public static void Light(float hour)
    {
        var (dusk, night) = (1 - MathF.Abs(hour - .5f) * 2, Smooth.Step(.45f, .75f, hour));
        var sun = new SceneObject("Sun").Add<Light>();
        sun.IsSun = true;
        var moor = ArenaTheme.Get("moor");
        Weather.Mix(moor, moor, 1, sun);
        sun.Transform.Rotation = Rotations.Euler(night > .5f ? MoonAngles : Vector3.Lerp(NoonSun, DuskSun, dusk));
        sun.Colour = Colour.Mix(Colour.Mix(new(1, .86f, .64f), new(1, .6f, .32f), dusk), new(.42f, .58f, 1), night);
        sun.Intensity = float.Lerp(1.18f, .36f, night);
        sun.ShadowStrength = float.Lerp(.82f, .7f, night);
        RenderSettings.AmbientSky = Colour.Mix(new(.44f, .52f, .66f), new(.17f, .25f, .45f), night);
        RenderSettings.AmbientSide = Colour.Mix(new(.42f, .42f, .44f), new(.13f, .19f, .36f), night);
        RenderSettings.AmbientGround = Colour.Mix(new(.22f, .19f, .15f), new(.07f, .09f, .17f), night);
        RenderSettings.FogColour = Colour.Mix(new(.8f, .72f, .6f), new(.06f, .09f, .17f), night);
        RenderSettings.SkyColour = Colour.Mix(new(.52f, .62f, .8f), new(.05f, .08f, .17f), night);
        (RenderSettings.FogDensity, RenderSettings.MistDensity, RenderSettings.SunGlow) = (.0016f, 0, 0);
        RenderSettings.Sky = Weather.Sky(moor);
        RenderSettings.DarkDesaturation = night;
        ShaderGlobals.Set("_StorybookNight", night);
        Content.Lights.LocalLightField.Night = night;
        new SceneObject("Lamps").Add<Content.Lights.LocalLightField>();
    }

    private static float UnlevelledHeight(float x, float z) =>
        .07f * z - .035f * x + 2.4f * (Noise.Layered(x * .03f + 7, z * .03f + 3, 3) - .5f);

    private void Sow(int count)
    {
        Dice dice = new(8);
        string[] kinds = ["HeatherBush_A", "HeatherBush_B", "FeatherGrass_A", "FeatherGrass_B", "Fern_A", "Juniper_A", "YarrowFlower"];
        for (var i = 0; i < count; i++)
        {
            float x = dice.Around(44), z = dice.Around(44);
            if (Bareness(x, z) > .05f) continue;
            var kind = dice.Pick<string>(kinds);
            var plant = new SceneObject(kind).Add<MeshRenderer>();
            (plant.Mesh, plant.Material, plant.Shadows) = (Flora.Mesh(kind), SharedMaterials.SwayingPlant, ShadowMode.Off);
            plant.Transform.Place(On(x, z), Rotations.About(Vector3.UnitY, dice.Next() * 360));
            plant.Transform.LocalScale = new(dice.Between(.9f, 1.5f));
        }
    }

    private Mesh Ground()
    {
        const int side = (int)(2 * HalfSize / CellSize);
        List<Vector3> points = [];
        List<int> triangles = [];
        for (var row = 0; row <= side; row++)
            for (var column = 0; column <= side; column++) points.Add(On(column * CellSize - HalfSize, row * CellSize - HalfSize));
        for (var row = 0; row < side; row++)
            for (var column = 0; column < side; column++)
            {
                int lowerLeft = row * (side + 1) + column, upperLeft = lowerLeft + side + 1;
                triangles.AddRange([lowerLeft, upperLeft, upperLeft + 1, lowerLeft, upperLeft + 1, lowerLeft + 1]);
            }
        return new Mesh("Meadow") { Positions = [.. points], Triangles = [.. triangles] }.WithNormals().WithBounds();
    }

    /// <summary>Returns how bare the ground is, from 0 to 1. People wear it down where buildings stand.</summary>
    private float Bareness(float x, float z)
    {
        var place = new Vector2(x, z) + 2.4f * new Vector2(Noise.Layered(x * .3f, z * .3f, 2) - .5f, Noise.Layered(x * .3f + 40, z * .3f, 2) - .5f);
        var bareness = 0f;
        foreach (var (site, radius, _) in sites)
            bareness = MathF.Max(bareness, .95f * Smooth.Step(radius + 1.6f, radius * .8f, Vector2.Distance(place, site)));
        return bareness;
    }

    private Texture Mask()
    {
        var pixels = new byte[MaskPixels * MaskPixels * 4];
        AllCores.For(0, MaskPixels, row =>
        {
            var z = ((row + .5f) / MaskPixels - .5f) * MaskSide;
            for (var column = 0; column < MaskPixels; column++)
            {
                var x = ((column + .5f) / MaskPixels - .5f) * MaskSide;
                var pixel = (row * MaskPixels + column) * 4;
                pixels[pixel] = (byte)(255 * Math.Clamp(.5f + (Noise.Layered(x * .06f + 3, z * .06f, 3) - .5f) * 1.9f, 0, 1));
                pixels[pixel + 1] = (byte)(255 * Bareness(x, z));
                pixels[pixel + 2] = (byte)(90 * Smooth.Step(.58f, .72f, Noise.Layered(x * .24f, z * .24f + 9, 2)));
                pixels[pixel + 3] = 255;
            }
        });
        return new(MaskPixels, MaskPixels, pixels, name: "MeadowMask") { Repeats = false };
    }
}
