namespace Domain.World.Generation;

/// <summary>Which way a road can run over a cell.</summary>
internal enum RoadAccess
{
    Flat = 0,
    NorthSouthSlope = 1,
    EastWestSlope = 2,
    Blocked = 3,
}
