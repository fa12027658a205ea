using System.Numerics;
using Battlefield.Land;
using Harness.Capture;

namespace Harness.Probes;

/// <summary>
/// Freezes the game as one camera sees it from one place, and draws it in different ways. When it is disposed, everything is put back.
/// </summary>
internal sealed class FrozenWorld : IDisposable
{
    private static readonly string[] GroundShaders = ["Varrow/Land", "Roguelike/MossyRock", "Valley/Ground", "Valley/Ridge"];

    private static readonly PropertyId Snowy = "_Snowy";

    private readonly Camera camera;
    private readonly (Vector3 At, Quaternion Turn) usualPose;
    private readonly (float Pace, bool IsDrawn, float Scale, RenderQuality Quality) usualSettings;
    private readonly (Renderer Thing, Material?[] Worn)[] terrain;
    private readonly (Material Ground, float Lies)[] snowByMaterial;
    private readonly DetailByZoom[] lands = Find.All<DetailByZoom>();

    public FrozenWorld(Camera camera)
    {
        this.camera = camera;
        Pose = usualPose = (camera.Transform.Position, camera.Transform.Rotation);
        usualSettings = (Clock.Scale, Screen.IsDrawn, camera.Scale, RenderSettings.Quality);
        Renderer[] renderers = [.. Find.All<Renderer>().Where(static thing => thing.Enabled)],
            clouds = [.. renderers.Where(static thing => HasShader(thing, "Varrow/CloudBank"))];
        terrain = [.. renderers.Where(static thing => HasShader(thing, GroundShaders)).Select(static thing => (thing, thing.Materials))];
        snowByMaterial = [.. terrain.SelectMany(static part => part.Worn).OfType<Material>().Distinct()
            .Where(static material => material.Has(Snowy)).Select(static material => (material, material.Float(Snowy)))];
        (Renderers, CloudRenderers) = (renderers.Length, clouds.Length);
        CloudVertices = clouds.OfType<MeshRenderer>().Sum(static cloud => cloud.Mesh?.Positions.Length ?? 0);
        // From here on, pictures are drawn only by this object.
        (Clock.Scale, Screen.IsDrawn) = (0, false);
        // At a lower resolution the land would be shown in simpler forms.
        camera.Scale = 1;
    }

    public int Renderers { get; }

    public int TerrainRenderers => terrain.Length;

    public int CloudRenderers { get; }

    public int CloudVertices { get; }

    /// <summary>Layers of clouds that can be hidden. Those that are already hidden are left out, and stay so.</summary>
    public Component[] Clouds
    {
        get;
        set => field = [.. value.Where(static layer => layer.Enabled)];
    }

    = [];

    /// <summary>Position and rotation of the camera.</summary>
    public (Vector3 At, Quaternion Turn) Pose { get; set; }

    /// <summary>Share of the picture's pixels that are drawn, across and up, before it is stretched.</summary>
    public float Scale { get; set; } = 1;

    public static void DropShadows() => RenderSettings.Quality = RenderSettings.Quality with { ShadowDistance = 0 };

    /// <summary>Draws the world, and returns the milliseconds that this took.</summary>
    public double Shoot(RenderTarget film)
    {
        camera.Transform.Place(Pose.At, Pose.Turn);
        return camera.Time(film, Scale);
    }

    /// <summary>Shows the land and what stands on it in the simple forms for high cameras, or else in full.</summary>
    public void ShowPlainForms(bool plain)
    {
        foreach (var land in lands)
            if (land != null) land.Forced = plain ? DetailByZoom.SimplestStep : 0;
    }

    public void ShowClouds(bool shown)
    {
        foreach (var layer in Clouds)
            if (layer != null) layer.Enabled = shown;
    }

    public void SetSnowless(bool snowless)
    {
        foreach (var (ground, lies) in snowByMaterial) ground.Set(Snowy, snowless ? 0 : lies);
    }

    /// <summary>Gives the ground one plain surface.</summary>
    public void FlattenTerrain()
    {
        Material flat = new(Shader.Find("Standard"), "Flat ground");
        foreach (var (renderer, materials) in terrain)
            if (renderer != null) renderer.Materials = [.. materials.Select(one => IsOf(one, GroundShaders) ? flat : one)];
    }

    /// <summary>Undoes all changes to how the world is drawn, but keeps it frozen.</summary>
    public void Restore()
    {
        foreach (var (renderer, materials) in terrain)
            if (renderer != null) renderer.Materials = materials;
        foreach (var land in lands)
            if (land != null) land.Forced = null;
        SetSnowless(snowless: false);
        ShowClouds(true);
        Scale = 1;
        // If another scene has opened meanwhile, it has its own quality.
        if (camera != null) RenderSettings.Quality = usualSettings.Quality;
    }

    public void Dispose()
    {
        Restore();
        Screen.IsDrawn = usualSettings.IsDrawn;
        // Another scene has its own speed as well, but if time still stands, it must go on.
        if (Clock.Scale == 0) Clock.Scale = usualSettings.Pace;
        if (camera == null) return;
        camera.Transform.Place(usualPose.At, usualPose.Turn);
        camera.Scale = usualSettings.Scale;
    }

    private static bool HasShader(Renderer thing, params string[] shaders) => Array.Exists(thing.Materials, worn => IsOf(worn, shaders));

    private static bool IsOf(Material? worn, string[] shaders) => worn?.Shader is { } shader && shaders.Contains(shader.Name);
}
