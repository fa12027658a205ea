namespace Domain.World.Generation;

/// <summary>
/// Tells how the ground rises around a cell. Turns go clockwise: side 0 is north and 1 is east, corner 0 is north-east and 1 is
/// south-east. Beyond the map the ground counts as level.
/// </summary>
internal sealed class Relief(int width, int depth, Func<MapPoint, int> heightAt)
{
    public static readonly int[] Turns = [0, 1, 2, 3];

    public bool Contains(MapPoint cell) => cell.X >= 0 && cell.Z >= 0 && cell.X < width && cell.Z < depth;

    public int SideRise(MapPoint cell, int turn) => Rise(cell, Side(cell, turn));

    public int CornerRise(MapPoint cell, int turn) => Rise(cell, Side(Side(cell, turn), turn + 1));

    private static MapPoint Side(MapPoint cell, int turn) => cell.Next((Direction)(turn % 4));

    private int Rise(MapPoint cell, MapPoint neighbour) => Contains(neighbour) ? heightAt(neighbour) - heightAt(cell) : 0;
}
