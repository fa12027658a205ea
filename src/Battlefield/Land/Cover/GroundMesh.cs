using Battlefield.Land.Form;
using Battlefield.Land.Places;
using static Engine.Numerics.Smooth;

namespace Battlefield.Land.Cover;

/// <summary>
/// Builds the surface of the ground, a square mesh for each region. A vertex's colour holds what the shader can't see: red rock, green
/// snow, blue light in hollows, alpha how wet the shore is. Its free number says how much drier than elsewhere the grass is.
/// </summary>
public static class GroundMesh
{
    /// <summary>Metres along a region's side, which holds whole cells and whole steps.</summary>
    public const float Region = 40;

    /// <param name="every">Steps from one vertex to its neighbour: 1 for the full detail.</param>
    public static Mesh[] Lay(LandForm land, Country country, int every = 1)
    {
        List<(float X, float Z)> regions = [];
        for (var z = land.Low.Y; z < land.High.Y - 1; z += Region)
            for (var x = land.Low.X; x < land.High.X - 1; x += Region) regions.Add((x, z));
        var meshes = new Mesh[regions.Count];
        AllCores.For(0, meshes.Length, i => meshes[i] = BuildRegion(land, country, regions[i].X, regions[i].Z, every));
        return meshes;
    }

    private static Mesh BuildRegion(LandForm land, Country country, float west, float south, int every)
    {
        var step = LandForm.Step * every;
        float east = Math.Min(west + Region, land.High.X), north = Math.Min(south + Region, land.High.Y);
        int columns = Steps(east - west), rows = Steps(north - south), rowLength = columns + 1;
        var positions = new Vector3[rowLength * (rows + 1)];
        var (normals, colours, dryness) = (new Vector3[positions.Length], new Vector4[positions.Length], new float[positions.Length]);
        List<int> triangles = new(columns * rows * 6);
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                float x = Math.Min(west + column * step, east), z = Math.Min(south + row * step, north);
                var vertex = row * rowLength + column;
                (positions[vertex], normals[vertex]) = (land.On(x, z), land.NormalAt(x, z));
                colours[vertex] = Paint(land, country, positions[vertex], normals[vertex]);
                dryness[vertex] = Dryness(land, positions[vertex], normals[vertex]);
                if (row == rows || column == columns) continue;

                // Each square is folded along its flatter diagonal, since crests would otherwise look like saws.
                float rising = MathF.Abs(land.HeightAt(x, z) - land.HeightAt(x + step, z + step)),
                    falling = MathF.Abs(land.HeightAt(x + step, z) - land.HeightAt(x, z + step));
                triangles.AddRange(rising < falling
                    ? [vertex, vertex + rowLength, vertex + rowLength + 1, vertex, vertex + rowLength + 1, vertex + 1]
                    : [vertex, vertex + rowLength, vertex + 1, vertex + 1, vertex + rowLength, vertex + rowLength + 1]);
            }
        return new Mesh("Turf") { Positions = positions, Normals = normals, Colours = colours, ShaderValues = dryness,
            Triangles = [.. triangles] }.WithBounds();

        int Steps(float length) => (int)MathF.Ceiling(length / step - .01f);
    }

    /// <summary>
    /// Returns how much drier than elsewhere the grass is. Banks and heights are drier, so that levels can be told apart from above.
    /// </summary>
    private static float Dryness(LandForm land, Vector3 at, Vector3 normal) =>
        Math.Clamp(Step(.985f, .9f, normal.Y) * .42f + (at.Y / LandForm.Level - land.MainLevel) * .035f, -.3f, .6f);

    /// <summary>Returns the vertex colour of the ground, as the shader reads it: rock, snow, light and wetness, each from 0 to 1.</summary>
    private static Vector4 Paint(LandForm land, Country country, Vector3 at, Vector3 normal)
    {
        const float radius = 4.5f;
        var surroundings = (land.HeightAt(at.X - radius, at.Z) + land.HeightAt(at.X + radius, at.Z) + land.HeightAt(at.X, at.Z - radius)
            + land.HeightAt(at.X, at.Z + radius)) / 4;
        var light = Math.Clamp(.78f + (at.Y - surroundings) * .15f, .56f, 1);
        var rock = Step(.9f, .66f, normal.Y);
        var snow = Math.Clamp((at.Y / LandForm.Level - country.SnowLine) * .34f + .5f, 0, 1) * Step(.5f, .8f, normal.Y);
        var shore = Step(country.WaterHeight + .7f, country.WaterHeight + .05f, at.Y);
        return new(rock, snow, light, shore);
    }
}
