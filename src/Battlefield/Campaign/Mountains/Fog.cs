using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Campaign.Mountains;

/// <summary>Banks of mist in the valleys that the player hasn't reached yet. They fade out where slopes rise from them.</summary>
public static class Fog
{
    /// <summary>Space between the points of a bank, the z coordinate of its nearest row, and width in which it fades out at its edges.</summary>
    private const float Cell = 2.4f, NearZ = -62, FadeWidth = 24;
    private const int Columns = 78, Rows = 74;

    /// <param name="height">Height of the bank's upper side.</param>
    public static Mesh Lay(MountainHeights land, CloudShadows clouds, float height, float density)
    {
        Mesh mesh = new("Fog") { Positions = new Vector3[Columns * Rows], Colours = new Vector4[Columns * Rows] };
        List<int> triangles = [];
        AllCores.For(0, Rows, row =>
        {
            for (var column = 0; column < Columns; column++)
            {
                float x = (column - Columns / 2) * Cell, z = row * Cell + NearZ;
                var billow = Layered(x / 13 + height, z / 13, 3);
                var position = new Vector3(x, height, z);
                var depth = Step(0, 4.5f, position.Y - land[x, z]);
                var edge = Step(Columns / 2 * Cell, Columns / 2 * Cell - FadeWidth, MathF.Abs(x)) * Step(NearZ, NearZ + FadeWidth, z)
                    * Step(Rows * Cell + NearZ, Rows * Cell + NearZ - 30, z);
                var hidden = Step(.75f, .25f, clouds.At(x, z));
                var vertex = row * Columns + column;
                (mesh.Positions[vertex], mesh.Colours[vertex]) = (position,
                    new(1, 1, 1, density * depth * edge * hidden * Step(.3f, .62f, billow)));
            }
        });
        for (var row = 0; row + 1 < Rows; row++)
            for (var column = 0; column + 1 < Columns; column++)
            {
                int near = row * Columns + column, far = near + Columns;
                if (mesh.Colours[near].W + mesh.Colours[near + 1].W + mesh.Colours[far].W + mesh.Colours[far + 1].W < .02f) continue;
                triangles.AddRange([near, far, far + 1, near, far + 1, near + 1]);
            }
        mesh.Triangles = [.. triangles];
        return mesh.WithNormals().WithBounds();
    }
}
