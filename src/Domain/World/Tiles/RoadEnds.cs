using Domain.World.Generation;

namespace Domain.World.Tiles;

/// <summary>The sides on which a road leaves its cell, one bit each, clockwise from the north.</summary>
internal static class RoadEnds
{
    public const int None = 0;
    private const int NorthSouth = 0b0101;

    /// <summary>The road pieces and the sides that they lead to when they aren't turned.</summary>
    private static readonly (TerrainPiece Piece, int Ends)[] Pieces =
    [
        (TerrainPiece.FlatBlank, None),
        (TerrainPiece.FlatStraightRoad, NorthSouth),
        (TerrainPiece.FlatTurnRoad, 0b0011),
        (TerrainPiece.FlatTJunctionRoad, 0b1011),
        (TerrainPiece.FlatCrossroads, 0b1111),
    ];

    public static int Straight(int turn) => Turned(NorthSouth, turn);

    /// <summary>Where the road of a cell leads. One that ends here runs on through the cell.</summary>
    public static int Of(TerrainMap map, MapPoint cell)
    {
        if (!map[cell.X, cell.Z].HasRoad) return None;
        var ends = Relief.Turns.Where(turn => HasRoad(cell.Next((Direction)turn))).Sum(turn => 1 << turn);
        return ends switch
        {
            0b0000 or 0b0001 or 0b0100 => NorthSouth,
            0b0010 or 0b1000 => Straight(1),
            _ => ends,
        };

        bool HasRoad(MapPoint at) =>
            at.X >= 0 && at.Z >= 0 && at.X < map.Width && at.Z < map.Depth && map[at.X, at.Z].HasRoad;
    }

    /// <summary>The piece that leads to these sides, and how far it is turned.</summary>
    public static (TerrainPiece Piece, int Turn) PieceFor(int ends) =>
        Pieces.SelectMany(piece => Relief.Turns.Select(turn => (piece.Piece, Turn: turn, Ends: Turned(piece.Ends, turn))))
            .Where(choice => choice.Ends == ends)
            .Select(choice => (choice.Piece, choice.Turn))
            .First();

    private static int Turned(int ends, int turn) => (ends << turn | ends >> (4 - turn)) & 0b1111;
}
