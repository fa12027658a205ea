using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Campaign.Mountains;

/// <summary>Banks of mist in the valleys that the player hasn't reached yet. They fade out where slopes rise from them.</summary>
public static class Fog
{
    private const float Cell = 2.4f, Near = -62, Faded = 24;
    private const int Columns = 78, Rows = 74;

    /// <param name="height">Height of the bank's upper side.</param>
    public static Mesh Lay(MountainHeights land, CloudShadows day, float height, float thick)
    {
        Mesh mesh = new("Fog") { Positions = new Vector3[Columns * Rows], Colours = new Vector4[Columns * Rows] };
        List<int> joints = [];
        Parallel.For(0, Rows, row =>
        {
            for (var column = 0; column < Columns; column++)
            {
                float x = (column - Columns / 2) * Cell, z = row * Cell + Near;
                var billow = Layered(x / 13 + height, z / 13, 3);
                var at = new Vector3(x, height, z);
                var depth = Step(0, 4.5f, at.Y - land[x, z]);
                var edge = Step(Columns / 2 * Cell, Columns / 2 * Cell - Faded, MathF.Abs(x)) * Step(Near, Near + Faded, z)
                    * Step(Rows * Cell + Near, Rows * Cell + Near - 30, z);
                var hidden = Step(.75f, .25f, day.At(x, z));
                var at1 = row * Columns + column;
                (mesh.Positions[at1], mesh.Colours[at1]) = (at,
                    new(1, 1, 1, thick * depth * edge * hidden * Step(.3f, .62f, billow)));
            }
        });
        for (var row = 0; row + 1 < Rows; row++)
            for (var column = 0; column + 1 < Columns; column++)
            {
                int a = row * Columns + column, b = a + Columns;
                if (mesh.Colours[a].W + mesh.Colours[a + 1].W + mesh.Colours[b].W + mesh.Colours[b + 1].W < .02f) continue;
                joints.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }
        mesh.Triangles = [.. joints];
        return mesh.WithNormals().WithBounds();
    }
}
