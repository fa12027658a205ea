using System.Numerics;
using Content.Shaping;

namespace Content.Land;

/// <summary>The arena's floor: tiles of eight metres, so that what lies behind the camera can be left out.</summary>
public static class Floor
{
    private const int Cells = 6, Tiles = 8;
    private const float Step = 2 * Ground.PaintedHalf / (Tiles * Cells);

    public static IEnumerable<Shape> Build(Ground ground) =>
        ParallelEnumerable.Range(0, Tiles * Tiles).Select(tile => Tile(ground, tile % Tiles, tile / Tiles));

    private static Shape Tile(Ground ground, int column, int row)
    {
        Shape shape = new();
        for (int j = 0; j <= Cells; j++)
            for (int i = 0; i <= Cells; i++)
            {
                float x = (column * Cells + i) * Step - Ground.PaintedHalf, z = (row * Cells + j) * Step - Ground.PaintedHalf;
                shape.Point(new(x, ground.Height(x, z), z), Slope(ground, x, z), Vector3.One);
            }
        for (uint j = 0; j < Cells; j++)
            for (uint i = 0; i < Cells; i++)
            {
                uint corner = j * (Cells + 1) + i;
                Vector3 place = shape.Vertices[(int)corner].Position;
                if (place.X * place.X + place.Z * place.Z < Ground.FloorRadius * Ground.FloorRadius)
                    shape.Face(corner, corner + Cells + 1, corner + Cells + 2, corner + 1);
            }
        return shape;
    }

    private static Vector3 Slope(Ground ground, float x, float z) => Vector3.Normalize(new(
        ground.Height(x - .5f, z) - ground.Height(x + .5f, z),
        1,
        ground.Height(x, z - .5f) - ground.Height(x, z + .5f)));
}
