namespace Roguelike.Feel;

/// <summary>Sounds, warnings and effects for heroes, foes and props. Without a kit in the scene nothing is heard or shown.</summary>
public sealed partial class JuiceKit : Component
{
    /// <summary>Priorities of sounds; 0 is the most important.</summary>
    internal const int PriHit = 16, PriHero = 40, PriWorld = 72, PriLoop = 96, PriCrowd = 128;

    public static JuiceKit? Instance { get; private set; }

    /// <summary>Clips of the fight. They outlast the scene.</summary>
    public static ClipLibrary Clips { get; } = new();

    /// <summary>Shaders, meshes and effects to draw with. Set them before the kit is created.</summary>
    public JuiceAssets Assets { get; set; } = new();

    public static Mesh? BoulderMesh => Kit?.BoulderMesh;

    public static Material? BoulderMaterial => Kit?.BoulderMaterial;

    public static Mesh? MillstoneMesh => Kit?.MillstoneMesh;

    public static Shader? AdditiveShader => Kit?.AdditiveShader;

    public static Shader? AlphaShader => Kit?.AlphaShader;

    private static JuiceAssets? Kit => Instance != null ? Instance.Assets : null;

    protected override void OnCreate()
    {
        Instance = this;
        ImpactFx.Init(Transform, Assets.AdditiveShader, Assets.AlphaShader, Assets.BoulderMesh, Assets.BoulderMaterial);
        Run(StartLoops());
    }

    protected override void OnDestroy()
    {
        if (!ReferenceEquals(Instance, this)) return;
        (Instance, warBed) = (null, null);
        Array.Clear(Pool);
    }

    /// <summary>Starts wind, birds and fires once their clips have been made, which may be after the first scene has begun.</summary>
    private IEnumerator<Wait> StartLoops()
    {
        while (Clips.First("ambientLoop") is null) yield return Wait.Frame;
        var air = Add<ArenaAir>();
        StartAmbience(air, "ambientLoop", .16f);
        StartAmbience(air, "birdsLoop", .07f);
        if (Clips.First("fireLoop") is { } fire) Add<FireCrackle>().Configure(fire, PriLoop);
    }
}
