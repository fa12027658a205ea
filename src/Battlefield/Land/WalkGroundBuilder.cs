using System.Runtime.InteropServices;
using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Content.Strongholds.Village;

namespace Battlefield.Land;

/// <summary>Builds the ground on which walkers find their way, from the heights, water, woods and buildings of a land.</summary>
internal static class WalkGroundBuilder
{
    /// <summary>Metres of water through which people still wade, and the widths of towers and camps in metres.</summary>
    private const float WadingDepth = .35f, TowerWidth = 8.6f, CampWidth = 9.5f;

    /// <summary>
    /// Metres from a road's middle within which people walk on it, and how many times longer a way over open land counts, so that
    /// armies keep to roads.
    /// </summary>
    private const float RoadHalfWidth = 3, OpenLandCost = 2;

    public static WalkGround Of(LandForm land, float waterHeight, IEnumerable<PlacedMesh> structures, Growth growth)
    {
        var size = new Vector2(land.Map.Width, land.Map.Depth) * LandForm.Cell;
        List<Footprint> obstacles =
        [
            .. structures.Select(static thing => new Footprint(thing.At, new(1.5f, 1), Turn(thing.Place))),
            // Trees block the way, since people under their leaves could not be seen.
            .. growth.Trees.Where(tree => land.Beyond(tree.At.X, tree.At.Y) == 0).Select(static tree => Footprint.Circle(tree.At, 1.1f)),
        ];
        foreach (var yard in land.Yards)
            if (land.Map[yard.Cell.X, yard.Cell.Z] is { HasVillage: false } cell)
                obstacles.Add(new(yard.At, new(cell.HasEnemyCamp ? CampWidth : TowerWidth), yard.Turn));
            else
                foreach (var (middle, extent, turn) in MountainVillage.Footprints)
                    obstacles.Add(new(yard.At + Rotate(middle, yard.Turn), extent, yard.Turn + turn));
        WalkGround ground = new(
            new(-LandForm.Cell / 2), size,
            (x, z) => land.HeightAt(x, z) is var height && height > waterHeight - WadingDepth ? height : float.NaN,
            (x, z) => land.RoadDistance(x, z) < RoadHalfWidth ? 1 : OpenLandCost);
        ground.Close(CollectionsMarshal.AsSpan(obstacles));
        return ground;
    }

    private static float Turn(in Matrix4x4 place) => MathF.Atan2(place.M31, place.M33) * Angles.ToDegrees;

    /// <summary>Turns a point about the up axis, as objects turn: from forward to the right.</summary>
    private static Vector2 Rotate(Vector2 point, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Angles.ToRadians);
        return new(point.X * cos + point.Y * sin, point.Y * cos - point.X * sin);
    }
}
