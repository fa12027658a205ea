using Domain.World.Generation;
using static Domain.World.Tiles.TerrainPiece;

namespace Domain.World.Tiles;

/// <summary>
/// Finds the pieces that a map is built of, cell by cell. A neighbour one level higher makes a slope or a corner, a higher one
/// makes a cliff. Roads that the ground can't carry are left out with a warning.
/// </summary>
public sealed class TerrainTiler
{
    private const int SlopeHeightDelta = 1;
    private const int CliffHeightDelta = 2;

    private readonly TerrainMap map;
    private readonly TerrainVariants variants;
    private readonly Action<string>? warningSink;
    private readonly Relief relief;

    public TerrainTiler(TerrainMap map, TerrainVariants variants, Action<string>? warningSink = null)
    {
        (this.map, this.variants, this.warningSink) = (map, variants, warningSink);
        relief = new(map.Width, map.Depth, cell => map[cell.X, cell.Z].Height);
    }

    /// <summary>The pieces of one cell; several where ground rises on several sides.</summary>
    public IReadOnlyList<TerrainPlacement> GetTerrainPlacements(int x, int z)
    {
        var cell = new MapPoint(x, z);
        var snow = variants.IsSnowy(HeightAt(cell)) ? SnowCover.Snow : SnowCover.None;
        var cliffs = Cliffs(cell);
        if (cliffs.Count > 0) return WithoutRoad(cell, "A rocky cliff", cliffs);
        var inverted = Corners(InvertedCornerBlank, turn => IsUp(turn) && IsUp(turn + 1));
        if (inverted.Count > 0) return WithoutRoad(cell, "An inverted corner", inverted);

        var slopes = Relief.Turns.Where(IsUp).Select(turn => Slope(cell, turn)).ToList();
        var raised = Corners(
            RaisedCornerBlank,
            turn => !IsUp(turn) && !IsUp(turn + 1) && relief.CornerRise(cell, turn) == SlopeHeightDelta);
        return slopes.Count > 0 ? [.. slopes, .. raised]
            : raised.Count > 0 ? WithoutRoad(cell, "A raised corner", raised)
            : [Flat(cell, snow)];

        bool IsUp(int turn) => relief.SideRise(cell, turn) == SlopeHeightDelta;

        List<TerrainPlacement> Corners(TerrainPiece piece, Func<int, bool> fits) =>
            [.. Relief.Turns.Where(fits).Select(turn => new TerrainPlacement(new(piece, snow), turn))];
    }

    /// <summary>Whether plants can stand here: on open ground away from cliffs and, where they may, on slopes.</summary>
    internal bool CanPlaceFoliage(MapPoint cell, bool allowSlopes)
    {
        if (map[cell.X, cell.Z].HasRoad || Cliffs(cell).Count > 0) return false;
        bool[] up = [.. Relief.Turns.Select(turn => relief.SideRise(cell, turn) == SlopeHeightDelta)];
        return up.Count(side => side) switch
        {
            0 => Relief.Turns.All(turn => relief.CornerRise(cell, turn) <= 0),
            1 => allowSlopes,
            2 => up[0] == up[2],
            _ => true,
        };
    }

    private int HeightAt(MapPoint cell) => map[cell.X, cell.Z].Height;

    private List<TerrainPlacement> Cliffs(MapPoint cell)
    {
        int[] sides = [.. Relief.Turns.Where(IsCliff)];
        int[] corners = [.. Relief.Turns.Where(sides.Length > 0 ? turn => IsCliff(turn) && IsCliff(turn + 1) : IsCornerCliff)];
        var (piece, turns) = corners.Length > 0 ? (RockyCornerCliff, corners) : (RockyCliff, sides);
        return [.. turns.Select(turn => new TerrainPlacement(new(piece, CliffSnow(cell)), turn))];

        bool IsCliff(int turn) => relief.SideRise(cell, turn) >= CliffHeightDelta;

        bool IsCornerCliff(int turn) => relief.CornerRise(cell, turn) >= CliffHeightDelta;
    }

    private SnowCover CliffSnow(MapPoint cell)
    {
        var height = HeightAt(cell);
        if (variants.IsSnowy(height)) return SnowCover.Snow;
        var crossesSnowEdge = Relief.Turns
            .SelectMany(turn => new[] { relief.SideRise(cell, turn), relief.CornerRise(cell, turn) })
            .Any(rise => rise >= CliffHeightDelta && variants.IsSnowy(height + rise)
                && variants.HasSnowEdgeWithin(height + 1, height + rise));
        return crossesSnowEdge ? SnowCover.Transition : SnowCover.None;
    }

    private TerrainPlacement Slope(MapPoint cell, int turn)
    {
        var height = HeightAt(cell);
        var roads = RoadEnds.Of(map, cell);
        var hasRoad = roads == RoadEnds.Straight(turn);
        if (roads != RoadEnds.None && !hasRoad) Warn(cell, "The road doesn't run along the slope");
        var piece = hasRoad ? SlopeStraightRoad : height < variants.RockyHillHeight ? SlopeBlank : RockySlopeBlank;
        return new(new(piece, piece == SlopeBlank ? SnowCover.None : SlopeSnow(cell)), turn);
    }

    private SnowCover SlopeSnow(MapPoint cell)
    {
        var height = HeightAt(cell);
        var snowy = variants.IsSnowy(height);
        var isEdge = variants.HasSnowEdgeWithin(height, height)
            && Relief.Turns.Any(turn => variants.IsSnowy(height + relief.SideRise(cell, turn)) != snowy);
        return isEdge ? SnowCover.Transition : snowy ? SnowCover.Snow : SnowCover.None;
    }

    private TerrainPlacement Flat(MapPoint cell, SnowCover snow)
    {
        var (piece, turn) = RoadEnds.PieceFor(RoadEnds.Of(map, cell));
        return new(new(piece, snow), turn);
    }

    private List<TerrainPlacement> WithoutRoad(MapPoint cell, string ground, List<TerrainPlacement> placements)
    {
        if (map[cell.X, cell.Z].HasRoad) Warn(cell, $"{ground} can't carry a road");
        return placements;
    }

    private void Warn(MapPoint cell, string reason) =>
        warningSink?.Invoke($"{reason} at ({cell.X}, {cell.Z}): the ground is built without it.");
}
