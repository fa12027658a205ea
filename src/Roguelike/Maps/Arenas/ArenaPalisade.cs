using Content.Props;

namespace Roguelike.Maps;

/// <summary>The stakes around an arena, and the invisible walls that keep all bodies inside.</summary>
public sealed class ArenaPalisade : Component
{
    private const int WallSegments = 96;

    private const float WallStep = 360f / WallSegments;

    /// <summary>Width of a passage with its walls, as a multiple of the gap that bodies pass through.</summary>
    private const float WallsShare = 1.4f;

    private readonly Collider[] walls = new Collider[WallSegments];
    private MeshRenderer? stakes;

    public float Radius { get; private set; } = Palisade.Radius;

    public Material? Wood { get; private set; }

    public Material? Rope { get; private set; }

    /// <summary>Sets the size and the materials. Has an effect only before the component is created.</summary>
    public void Configure(float ringRadius, Material woodMaterial, Material ropeMaterial) =>
        (Radius, Wood, Rope) = (ringRadius, woodMaterial, ropeMaterial);

    /// <summary>
    /// Builds a ring with gaps on another thread, to be put up later. Stakes are also left out beside each gap, where the passage has its
    /// walls.
    /// </summary>
    public Lazy<Mesh> Opened(IReadOnlyList<FenceGap> gaps)
    {
        var radius = Radius;
        return AllCores.Begin(() => Palisade.Build(radius, [.. gaps.Select(static gap => gap with { HalfWidth = WallsShare * gap.HalfWidth })]));
    }

    /// <summary>Puts up a ring that was built with these gaps, and opens the invisible walls there.</summary>
    public void Cut(Mesh opened, IReadOnlyList<FenceGap> gaps)
    {
        if (stakes == null) return;
        stakes.Mesh?.Dispose();
        stakes.Mesh = opened;
        for (var i = 0; i < WallSegments; i++) walls[i].Enabled = !Palisade.InGap(gaps, i * WallStep, WallStep / 2);
    }

    protected override void OnCreate()
    {
        stakes = Add<MeshRenderer>();
        stakes.Mesh = Palisade.Build(Radius);
        stakes.Materials = [Wood, Rope];
        SceneObject ring = new("ArenaRing", Transform.Parent);
        var wallDistance = Radius + .5f;
        for (var i = 0; i < WallSegments; i++)
        {
            SceneObject wall = new("Boundary", ring.Transform);
            var turn = Rotations.About(Vector3.UnitY, i * WallStep);
            wall.Transform.Place(Vector3.Transform(new(0, 0, wallDistance), turn) + new Vector3(0, 4, 0), turn);
            var box = wall.Add<BoxCollider>();
            box.Size = new(wallDistance * MathF.Tau / WallSegments + .3f, 8, 1);
            walls[i] = box;
        }
    }
}
