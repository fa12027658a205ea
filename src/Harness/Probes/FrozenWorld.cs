using System.Numerics;
using Battlefield.Land;
using Harness.Capture;

namespace Harness.Probes;

/// <summary>
/// Holds the world still, seen by one camera from one place, and lets it be drawn in other ways. Disposed, it puts everything back.
/// </summary>
internal sealed class FrozenWorld : IDisposable
{
    private static readonly string[] Ground = ["Varrow/Land", "Roguelike/MossyRock", "Valley/Ground", "Valley/Ridge"];

    private static readonly PropertyId Snowy = "_Snowy";

    private readonly Camera camera;
    private readonly (Vector3 At, Quaternion Turn) usualPose;
    private readonly (float Pace, bool IsDrawn, float Scale, RenderQuality Quality) usual;
    private readonly (Renderer Thing, Material?[] Worn)[] terrain;
    private readonly (Material Ground, float Lies)[] snow;
    private readonly DetailByZoom[] lands = Find.All<DetailByZoom>();

    public FrozenWorld(Camera camera)
    {
        this.camera = camera;
        Pose = usualPose = (camera.Transform.Position, camera.Transform.Rotation);
        usual = (Clock.Scale, Screen.IsDrawn, camera.Scale, RenderSettings.Quality);
        Renderer[] all = [.. Find.All<Renderer>().Where(static thing => thing.Enabled)],
            clouds = [.. all.Where(static thing => Wears(thing, "Varrow/CloudBank"))];
        terrain = [.. all.Where(static thing => Wears(thing, Ground)).Select(static thing => (thing, thing.Materials))];
        snow = [.. terrain.SelectMany(static part => part.Worn).OfType<Material>().Distinct()
            .Where(static material => material.Has(Snowy)).Select(static material => (material, material.Float(Snowy)))];
        (Renderers, CloudRenderers) = (all.Length, clouds.Length);
        CloudVertices = clouds.OfType<MeshRenderer>().Sum(static cloud => cloud.Mesh?.Positions.Length ?? 0);
        // All that draws is whoever holds it.
        (Clock.Scale, Screen.IsDrawn) = (0, false);
        // In a coarser view the land would have plainer forms.
        camera.Scale = 1;
    }

    public int Renderers { get; }

    public int TerrainRenderers => terrain.Length;

    public int CloudRenderers { get; }

    public int CloudVertices { get; }

    /// <summary>Layers of clouds that can be taken away. Those that weren't there stay away.</summary>
    public Component[] Clouds
    {
        get;
        set => field = [.. value.Where(static layer => layer.Enabled)];
    }

    = [];

    /// <summary>From where it is seen.</summary>
    public (Vector3 At, Quaternion Turn) Pose { get; set; }

    /// <summary>How many of a picture's pixels are drawn, across and up, before it is stretched.</summary>
    public float Scale { get; set; } = 1;

    public static void DropShadows() => RenderSettings.Quality = RenderSettings.Quality with { ShadowDistance = 0 };

    /// <summary>Draws it, and answers how many milliseconds that took.</summary>
    public double Shoot(RenderTarget film)
    {
        camera.Transform.Place(Pose.At, Pose.Turn);
        return camera.Time(film, Scale);
    }

    /// <summary>Shows the land and what stands on it as from far above, or else in full.</summary>
    public void ShowPlainForms(bool plain)
    {
        foreach (var land in lands)
            if (land != null) land.Forced = plain ? DetailByZoom.Plainest : 0;
    }

    public void ShowClouds(bool shown)
    {
        foreach (var layer in Clouds)
            if (layer != null) layer.Enabled = shown;
    }

    public void Melt(bool snowless)
    {
        foreach (var (ground, lies) in snow) ground.Set(Snowy, snowless ? 0 : lies);
    }

    /// <summary>Gives the ground one plain surface.</summary>
    public void FlattenTerrain()
    {
        Material flat = new(Shader.Find("Standard"), "Flat ground");
        foreach (var (thing, worn) in terrain)
            if (thing != null) thing.Materials = [.. worn.Select(one => IsOf(one, Ground) ? flat : one)];
    }

    /// <summary>Takes back how it is drawn, but goes on holding it.</summary>
    public void Restore()
    {
        foreach (var (thing, worn) in terrain)
            if (thing != null) thing.Materials = worn;
        foreach (var land in lands)
            if (land != null) land.Forced = null;
        Melt(snowless: false);
        ShowClouds(true);
        Scale = 1;
        // Whoever left for another scene has that one's.
        if (camera != null) RenderSettings.Quality = usual.Quality;
    }

    public void Dispose()
    {
        Restore();
        Screen.IsDrawn = usual.IsDrawn;
        // The same goes for the pace, but where nobody has set one, time must go on.
        if (Clock.Scale == 0) Clock.Scale = usual.Pace;
        if (camera == null) return;
        camera.Transform.Place(usualPose.At, usualPose.Turn);
        camera.Scale = usual.Scale;
    }

    private static bool Wears(Renderer thing, params string[] shaders) => Array.Exists(thing.Materials, worn => IsOf(worn, shaders));

    private static bool IsOf(Material? worn, string[] shaders) => worn?.Shader is { } shader && shaders.Contains(shader.Name);
}
