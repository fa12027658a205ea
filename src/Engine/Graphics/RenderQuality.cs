namespace Engine.Graphics;

/// <summary>The work that the renderer may spend on a picture.</summary>
/// <param name="Scale">The world's share of the screen's width and height; the interface is always drawn in full.</param>
/// <param name="Cascades">Number of shadow maps, each reaching twice as far as the last.</param>
/// <param name="ShadowDistance">Metres from the eye within which things throw shadows; 0 for none.</param>
/// <param name="ShadowSize">Points along the side of each shadow map.</param>
/// <param name="Effects">Whether there is glow and a vignette.</param>
public sealed record RenderQuality(float Scale, int Cascades, float ShadowDistance, int ShadowSize, bool Effects)
{
    /// <summary>The value of <see cref="FineReach"/> where triangles cost much.</summary>
    private const float NearReach = 8;

    /// <summary>All levels, from the richest to the cheapest.</summary>
    public static readonly RenderQuality[] Levels =
    [
        new(Scale: 1, Cascades: 4, ShadowDistance: 60, ShadowSize: 1024, Effects: true),
        new(.85f, 4, 60, 1024, true) { PlantReach = 26, DensePlantReach = 6 },
        new(.75f, 1, 30, 1024, true) { PlantReach = 21, DensePlantReach = 5, PlantShadows = false },
        new(.75f, 1, 30, 1024, false) { PlantReach = 12, DensePlantReach = 0, PlantShadows = false, SmoothEdges = false },
    ];

    /// <summary>Metres from the eye up to which grass and other low plants are shown.</summary>
    public float PlantReach { get; init; } = 1000;

    /// <summary>Metres from the eye up to which these plants stand densely.</summary>
    public float DensePlantReach { get; init; } = 14;

    /// <summary>
    /// Distance up to which a body is drawn with all its triangles, as a multiple of its height. With a shorter one, the thin legs of thralls
    /// visibly thicken as they come.
    /// </summary>
    public float FineReach { get; init; } = 24;

    /// <summary>Whether low plants throw shadows.</summary>
    public bool PlantShadows { get; init; } = true;

    /// <summary>Whether stair-steps along edges are softened.</summary>
    public bool SmoothEdges { get; init; } = true;

    /// <summary>Whether shadows end in a broad soft edge, or in one as narrow as their map allows.</summary>
    public bool SoftShadows { get; init; } = true;

    /// <summary>Returns this level for weak or missing graphics hardware: with hard shadows from one larger map that reaches less far.</summary>
    public RenderQuality Reduced()
    {
        var sparing = this with { SoftShadows = false, FineReach = NearReach };
        return Cascades == 1 ? sparing : sparing with { Cascades = 1, ShadowDistance = 40, ShadowSize = 2048 };
    }
}
