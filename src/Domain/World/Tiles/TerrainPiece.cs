namespace Domain.World.Tiles;

/// <summary>
/// The modular pieces that terrain is built of. Unturned, a slope rises to the north, a cliff is high in the north and corners in
/// the north-east; a straight road runs to north and south, a turn to north and east, a T-junction to north, east and west.
/// </summary>
public enum TerrainPiece
{
    FlatBlank,
    FlatStraightRoad,
    FlatTurnRoad,
    FlatTJunctionRoad,
    FlatCrossroads,
    SlopeBlank,
    SlopeStraightRoad,
    RockySlopeBlank,
    RaisedCornerBlank,
    InvertedCornerBlank,
    RockyCliff,
    RockyCornerCliff,
}
