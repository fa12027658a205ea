using Content.Land;
using Content.Places;

namespace Roguelike.World;

/// <summary>The grass of an arena. It also knows what the open ground under it is like.</summary>
public sealed class MeadowGrass : Component
{
    private const float TuftsPerSquareMetre = 9;

    /// <summary>Share of the tufts that grow with the knob "meadow=mobile".</summary>
    private const float MobileShare = .33f;

    /// <summary>Metres of the side of a chunk, the square of grass that is drawn as one mesh.</summary>
    private const float ChunkSize = 10;

    /// <summary>The grass that all runs share.</summary>
    private static readonly Lazy<(MeadowMaps Maps, List<MeadowChunk> Chunks)> Grown = new(static () =>
    {
        var maps = MeadowMaps.Measure();
        return (maps, Meadow.Grow(maps, TuftsPerSquareMetre, ChunkSize));
    });

    private static MeadowGrass? instance;

    private readonly List<SceneObject> overPonds = [];
    private MeadowMaps? maps;

    /// <summary>The ponds, which only some themes show. No grass grows there then.</summary>
    public SceneObject? BogPools { get; set; }

    private bool IsWet => BogPools != null && BogPools.Active;

    /// <summary>Grows the grass in advance, which takes a while.</summary>
    public static void Prepare() => _ = Grown.Value;

    public static GroundSurface.Surface SurfaceAt(Vector3 place)
    {
        if (instance == null || instance.maps is not { } maps) return GroundSurface.Surface.Grass;
        var at = instance.Transform.PointToLocal(place);
        return instance.IsWet && maps.Sample(maps.Pond, at.X, at.Z) > .5f ? GroundSurface.Surface.Water
            : maps.Sample(maps.Tone, at.X, at.Z) < .35f ? GroundSurface.Surface.Dirt : GroundSurface.Surface.Grass;
    }

    protected override void OnStart()
    {
        if (GameSwitches.NoMeadow.On)
        {
            Log.Info("[MeadowGrass] off (ROGUELIKE_HARNESS_NOMEADOW)");
            return;
        }
        (instance, maps) = (this, Grown.Value.Maps);
        var density = DeveloperSettings.Meadow.Is("mobile") ? MobileShare : 1;
        var grass = density == 1 ? Grown.Value.Chunks : Meadow.Grow(maps, density * TuftsPerSquareMetre, ChunkSize);
        var detail = Add<MeadowDetail>();
        int blades = 0, chunks = 0, thinnable = 0;
        foreach (var chunk in grass)
        {
            var square = new SceneObject("MeadowChunk", Transform).Add<MeshRenderer>();
            (square.Mesh, square.Material, square.Shadows) = (chunk.Mesh, SharedMaterials.Meadow, ShadowMode.Off);
            detail.Add(square, chunk.Thinnable);
            if (chunk.OverPond) overPonds.Add(square.Owner);
            if (chunk.Thinnable) thinnable++;
            blades += chunk.Mesh.Positions.Length;
            chunks++;
        }
        Log.Info(
            $"[MeadowGrass] {blades} blades ({blades} tris, {blades} verts) in {chunks} chunk meshes, "
            + $"density {density:0.00} of desktop, {thinnable} thinnable");
    }

    protected override void OnUpdate()
    {
        var dry = !IsWet;
        foreach (var square in overPonds)
            if (square.ActiveSelf != dry) square.SetActive(dry);
    }
}
