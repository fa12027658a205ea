namespace Roguelike.Feel;

/// <summary>
/// The kit of sounds, warnings and effects that heroes, foes and props call. Without a kit in the scene every call is silent.
/// </summary>
public sealed partial class JuiceKit : Component
{
    /// <summary>0 is the most important.</summary>
    internal const int PriHit = 16, PriHero = 40, PriWorld = 72, PriLoop = 96, PriCrowd = 128;

    public static JuiceKit? Instance { get; private set; }

    /// <summary>The fight's clips. They outlast the scene.</summary>
    public static ClipBook Clips { get; } = new();

    /// <summary>To be set before the kit is created.</summary>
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
        (Instance, giantCry, warBed) = (null, null, null);
        Array.Clear(Pool);
    }

    /// <summary>Wind, birds and fires. The clips may still be in the making when the first scene stands.</summary>
    private IEnumerator<Wait> StartLoops()
    {
        while (Clips.First("ambientLoop") is null) yield return Wait.Frame;
        var air = Add<ArenaAir>();
        StartAmbience(air, "ambientLoop", .16f);
        StartAmbience(air, "birdsLoop", .07f);
        if (Clips.First("fireLoop") is { } fire) Add<FireCrackle>().Configure(fire, PriLoop);
    }
}
