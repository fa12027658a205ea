using Battlefield.Land.Form;

namespace Battlefield.Land.Cover;

/// <summary>Builds lakes and streams: a flat mesh for each region in which land lies below the water.</summary>
public static class Water
{
    private const float Step = LandForm.Step * 2;

    public static IEnumerable<Mesh> Fill(LandForm land, float surface)
    {
        for (var z = land.Low.Y; z < land.High.Y - 1; z += GroundMesh.Region)
            for (var x = land.Low.X; x < land.High.X - 1; x += GroundMesh.Region)
                if (BuildRegion(land, surface, x, z) is { } sheet) yield return sheet;
    }

    /// <summary>Builds the water of a region, whose alpha says how deep it is; 1 from 4 m on. Returns null for a region without water.</summary>
    private static Mesh? BuildRegion(LandForm land, float surface, float west, float south)
    {
        var rowLength = (int)MathF.Round(GroundMesh.Region / Step) + 1;
        var positions = new Vector3[rowLength * rowLength];
        var depths = new Vector4[positions.Length];
        for (var vertex = 0; vertex < positions.Length; vertex++)
        {
            positions[vertex] = new(west + vertex % rowLength * Step, surface, south + vertex / rowLength * Step);
            depths[vertex] = new(1, 1, 1, Math.Clamp((surface - land.HeightAt(positions[vertex].X, positions[vertex].Z)) / 4, 0, 1));
        }
        List<int> triangles = [];
        for (var row = 0; row < rowLength - 1; row++)
            for (var column = 0; column < rowLength - 1; column++)
            {
                var vertex = row * rowLength + column;
                if (depths[vertex].W + depths[vertex + 1].W + depths[vertex + rowLength].W + depths[vertex + rowLength + 1].W > 0)
                    triangles.AddRange([vertex, vertex + rowLength, vertex + rowLength + 1, vertex, vertex + rowLength + 1, vertex + 1]);
            }
        return triangles.Count == 0 ? null : new Mesh("Water") { Positions = positions, Colours = depths,
            Triangles = [.. triangles] }.WithBounds();
    }
}
