namespace Roguelike.World;

/// <summary>The particles in the air of an arena: leaves, birds and their shadows, motes, embers, butterflies, midges and mist.</summary>
public static partial class AmbientLife
{
    private const float GroundHeight = .06f;

    private static readonly Dice Rng = new(9137);

    private static Transform? host, groundPlane;
    private static Material? additive, alphaBlend;

    /// <summary>
    /// Creates the particles that all of an arena shares under an object, with which they are destroyed. Without shaders the air stays
    /// empty.
    /// </summary>
    public static void Init(Transform parent, Shader? additiveShader, Shader? alphaShader, Shader? multiplyShader)
    {
        host = parent;
        (LeavesEmitted, BitsEmitted, BirdsLaunched, EmberSystems, Flocks, BogSystems) = (0, 0, 0, 0, 0, 0);
        (birdsGoneAt, shadowsCleared) = (-1, false);
        Butterflies.Clear();
        (additive, alphaBlend, butterflyMaterial, groundPlane) = (null, null, null, null);
        leaves = bits = birds = birdShadows = motes = drift = coals = null;
        if (additiveShader is null || alphaShader is null) return;

        groundPlane = new SceneObject("AmbientGroundPlane", host).Transform;
        groundPlane.Place(new(0, GroundHeight, 0), Quaternion.Identity);
        additive = new(additiveShader, "AmbientLight") { Texture = WorldTextures.Dot() };
        alphaBlend = new(alphaShader, "AmbientMatter") { Texture = WorldTextures.Dot() };
        Material leaf = new(alphaShader, "AmbientLeaf") { Texture = WorldTextures.Leaf() };

        AddLeavesAndBits(leaf);
        AddBirds(alphaShader, multiplyShader ?? alphaShader);
        AddCoals();
        AddAirParticles(leaf);
    }

    /// <summary>Whether these are particles that appear all over an arena, and not where their object is.</summary>
    public static bool IsEverywhere(Component part) =>
        part == leaves || part == bits || part == birds || part == birdShadows || part == motes || part == drift || part == coals;

    /// <summary>Creates a particle system that rests until it is told what to emit.</summary>
    /// <param name="maxScreenSize">Share of the view that a particle takes up at most.</param>
    public static ParticleSystem MakeSystem(string name, Material material, int max, float maxScreenSize, Transform? parent = null)
    {
        var system = new SceneObject(name, parent.OrNull() ?? host.OrNull()).Add<ParticleSystem>();
        system.Material = material;
        system.Capacity = max;
        system.MaxViewShare = maxScreenSize;
        system.TakesShadows = false;
        return system;
    }

    /// <summary>Lets eddies carry the particles about.</summary>
    public static void Noise(ParticleSystem system, float strength, float frequency) =>
        (system.EddySpeed, system.EddiesPerMetre) = (strength, frequency);

    /// <summary>Lets the particles come down on the ground of the arena.</summary>
    public static void Land(ParticleSystem system, float bounce) =>
        (system.Floor, system.Bounce, system.Grip) = (groundPlane, bounce, .6f);

    /// <summary>Fades the particles out from this share of their lives on.</summary>
    public static void FadeOut(ParticleSystem system, float from) =>
        system.ColourOverLife = new((from, Colour.White), (1, Colour.White with { A = 0 }));

    /// <summary>Lets the particles beat their wings this often in their lives. Their texture has two pictures side by side.</summary>
    public static void Flap(ParticleSystem system, float cycles)
    {
        system.SheetGrid = (2, 1);
        system.SheetLoops = MathF.Max(MathF.Round(cycles), 1);
        system.SheetStartsAnywhere = true;
    }

    /// <summary>Lets a system play whenever its surroundings are shown, and look as if it always had.</summary>
    public static void StandWithTheme(ParticleSystem system)
    {
        system.Prewarms = system.PlaysWhenEnabled = true;
        system.Play();
    }

    private static float Range(float min, float max) => Rng.Between(min, max);
}
