namespace Roguelike.World;

// Particles that fill the air all the time.
public static partial class AmbientLife
{
    private static readonly Quaternion Upward = Rotations.Euler(-90, 0, 0);
    private static readonly List<ParticleSystem> Butterflies = [];

    private static ParticleSystem? motes, drift;
    private static Material? butterflyMaterial;

    public static int EmberSystems { get; private set; }

    public static int BogSystems { get; private set; }

    public static int ButterflySwarms => Butterflies.Count;

    private static Material ButterflyMaterial =>
        butterflyMaterial ??= new(alphaBlend!) { Name = "Butterfly", Texture = WorldTextures.ButterflySheet() };

    /// <summary>Adds sparks that rise from a fire.</summary>
    public static void AddEmbers(Vector3 at, Transform parent, float spread)
    {
        if (additive is null) return;
        var embers = MakeSource("Embers", additive, max: 100, maxScreenSize: .012f, parent, at);
        embers.Transform.Rotation = Upward;
        (embers.Lifetime, embers.Speed, embers.Size) = (new(2, 3.6f), new(.8f, 1.6f), new(.05f, .09f));
        (embers.Colour, embers.OtherColour) = (new(1, .55f, .15f), new(1, .85f, .4f));
        (embers.Rate, embers.Shape) = (24, EmissionShape.Cone(14, spread));
        Noise(embers, strength: .45f, frequency: 1.4f);
        FadeOut(embers, from: .4f);
        StandWithTheme(embers);
        EmberSystems++;
    }

    /// <summary>Adds midges, dragonflies and mist over a pond. They come and go with the bog.</summary>
    /// <param name="size">Metres from the middle of the pond to its shore.</param>
    public static void AddBogLife(Vector3 pond, float size, Transform bog)
    {
        if (additive is null || alphaBlend is null) return;
        var midges = MakeSource("Midges", additive, 90, .01f, bog, pond + new Vector3(0, .9f, 0));
        (midges.Lifetime, midges.Size, midges.Colour) = (new(3, 5), new(.06f, .1f), new(1, .95f, .75f, .85f));
        (midges.Rate, midges.Shape) = (22, EmissionShape.Sphere(.3f));
        Noise(midges, .7f, 2);
        midges.ReturnRate = 1.3f;
        FadeOut(midges, .8f);
        StandWithTheme(midges);

        var dragonflies = MakeSource("Dragonflies", ButterflyMaterial, 3, .015f, bog, pond + new Vector3(0, .55f, 0));
        (dragonflies.Lifetime, dragonflies.Speed, dragonflies.Size) = (new(6, 9), new(.4f, .9f), new(.18f, .24f));
        (dragonflies.Colour, dragonflies.OtherColour) = (new(.25f, .75f, .8f), new(.35f, .55f, .95f));
        (dragonflies.Rate, dragonflies.Shape) = (.3f, EmissionShape.Sphere(.6f * size));
        Noise(dragonflies, 2.2f, .6f);
        Land(dragonflies, 0);
        dragonflies.ReturnRate = .9f;
        Flap(dragonflies, 280);
        FadeOut(dragonflies, .85f);
        StandWithTheme(dragonflies);

        var mist = MakeSource("BogMist", alphaBlend, 6, .6f, bog, pond + new Vector3(0, .22f, 0));
        (mist.Lifetime, mist.Speed, mist.Size) = (new(10, 14), new(.05f, .15f), new(1.4f * size, 2.2f * size));
        (mist.Angle, mist.Spin, mist.Colour) = (new(0, 360), new(-4.6f, 4.6f), new(.78f, .84f, .82f, .11f));
        (mist.Rate, mist.Shape, mist.Look) = (.4f, EmissionShape.Box(new(size * 1.2f, .05f, size * 1.2f)), ParticleLook.Flat);
        mist.ColourOverLife = FadeInAndOut(.3f, .7f);
        StandWithTheme(mist);
        BogSystems += 3;
    }

    /// <summary>Adds a few butterflies around a plant.</summary>
    public static void AddButterflies(Vector3 at)
    {
        if (alphaBlend is null) return;
        var swarm = MakeSource("Butterflies", ButterflyMaterial, 4, .02f, host, at);
        (swarm.Lifetime, swarm.Speed, swarm.Size) = (new(10, 14), new(.1f, .3f), new(.13f, .18f));
        (swarm.Colour, swarm.OtherColour) = (new(1, .97f, .85f), new(1, .7f, .25f));
        (swarm.Rate, swarm.Shape) = (.25f, EmissionShape.Sphere(1));
        Noise(swarm, .9f, .45f);
        Land(swarm, 0);
        swarm.ReturnRate = .7f;
        Flap(swarm, 108);
        FadeOut(swarm, .85f);
        StandWithTheme(swarm);
        Butterflies.Add(swarm);
    }

    /// <summary>Called every frame. Keeps motes and drifting leaves around the place that is looked at.</summary>
    public static void Follow(Vector3 focus, Vector2 wind)
    {
        // Metres against the wind at which leaves begin to drift, and metres a second at which a wind of strength 1 carries them.
        const float Upwind = 6, DriftSpeed = 2.2f;
        if (motes == null || drift == null) return;
        motes.Transform.Position = Ground.Flat(focus);
        drift.Transform.Position = new(focus.X - Upwind * wind.X, 0, focus.Z - Upwind * wind.Y);
        drift.Drift = new(DriftSpeed * wind.X, .05f, DriftSpeed * wind.Y);
    }

    private static void AddAirParticles(Material leaf)
    {
        motes = MakeSystem("DustMotes", additive!, 140, .006f);
        (motes.Lifetime, motes.Speed, motes.Size) = (new(6, 10), new(.03f, .12f), new(.025f, .05f));
        (motes.Colour, motes.Rate) = (new(1, .93f, .75f, .5f), 14);
        motes.Shape = EmissionShape.Box(new(18, 4, 18)) with { Centre = new(0, 2.2f, 0), Scatters = true };
        Noise(motes, .12f, .3f);
        motes.ColourOverLife = FadeInAndOut(.3f, .7f);
        StandWithTheme(motes);

        drift = MakeSystem("WindDrift", leaf, 40, .02f);
        (drift.Look, drift.Lifetime, drift.Size) = (ParticleLook.Rocking, new(6, 9), new(.08f, .16f));
        (drift.Angle, drift.Spin) = (new(0, 360), new(-143, 143));
        (drift.Colour, drift.OtherColour) = (new(.95f, .9f, .6f, .85f), new(.7f, .66f, .3f, .9f));
        (drift.Rate, drift.Shape) = (4, EmissionShape.Box(new(22, 2.4f, 22)) with { Centre = new(0, 1.4f, 0) });
        Noise(drift, .5f, .5f);
        drift.ColourOverLife = FadeInAndOut(.15f, .8f);
        StandWithTheme(drift);
    }

    private static ParticleSystem MakeSource(
        string name, Material material, int max, float maxScreenSize, Transform? parent, Vector3 at)
    {
        var source = MakeSystem(name, material, max, maxScreenSize, parent);
        source.Transform.Position = at;
        return source;
    }

    /// <summary>Returns a gradient that fades in until one share of a particle's life, and out from another.</summary>
    private static Gradient FadeInAndOut(float fadedIn, float fadesOut)
    {
        var clear = Colour.White with { A = 0 };
        return new((0, clear), (fadedIn, Colour.White), (fadesOut, Colour.White), (1, clear));
    }
}
