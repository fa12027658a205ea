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
    public static IEnumerable<Mesh> Lay(LandForm land, Country country, int every = 1)
    {
        List<(float X, float Z)> regions = [];
        for (var z = land.Low.Y; z < land.High.Y - 1; z += Region)
            for (var x = land.Low.X; x < land.High.X - 1; x += Region) regions.Add((x, z));
        return regions.AsParallel().AsOrdered().Select(region => BuildRegion(land, country, region.X, region.Z, every));
    }

    private static Mesh BuildRegion(LandForm land, Country country, float left, float low, int every)
    {
        var step = LandForm.Step * every;
        float right = Math.Min(left + Region, land.High.X), high = Math.Min(low + Region, land.High.Y);
        int columns = Steps(right - left), rows = Steps(high - low), count = columns + 1;
        var places = new Vector3[count * (rows + 1)];
        var (normals, paints, dryness) = (new Vector3[places.Length], new Vector4[places.Length], new float[places.Length]);
        List<int> joints = new(columns * rows * 6);
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                float x = Math.Min(left + column * step, right), z = Math.Min(low + row * step, high);
                var at = row * count + column;
                (places[at], normals[at]) = (land.On(x, z), land.NormalAt(x, z));
                paints[at] = Paint(land, country, places[at], normals[at]);
                dryness[at] = Dryness(land, places[at], normals[at]);
                if (row == rows || column == columns) continue;

                // Each square is folded along its flatter diagonal, since crests would otherwise look like saws.
                float rising = MathF.Abs(land.HeightAt(x, z) - land.HeightAt(x + step, z + step)),
                    falling = MathF.Abs(land.HeightAt(x + step, z) - land.HeightAt(x, z + step));
                joints.AddRange(rising < falling
                    ? [at, at + count, at + count + 1, at, at + count + 1, at + 1]
                    : [at, at + count, at + 1, at + 1, at + count, at + count + 1]);
            }
        return new Mesh("Turf") { Positions = places, Normals = normals, Colours = paints, ShaderValues = dryness,
            Triangles = [.. joints] }.WithBounds();

        int Steps(float length) => (int)MathF.Ceiling(length / step - .01f);
    }

    /// <summary>
    /// Returns how much drier than elsewhere the grass is. Banks and heights are drier, so that levels can be told apart from above.
    /// </summary>
    private static float Dryness(LandForm land, Vector3 at, Vector3 normal) =>
        Math.Clamp(Step(.985f, .9f, normal.Y) * .42f + (at.Y / LandForm.Level - land.MainLevel) * .035f, -.3f, .6f);

    private static Vector4 Paint(LandForm land, Country country, Vector3 at, Vector3 normal)
    {
        const float near = 4.5f;
        var around = (land.HeightAt(at.X - near, at.Z) + land.HeightAt(at.X + near, at.Z) + land.HeightAt(at.X, at.Z - near)
            + land.HeightAt(at.X, at.Z + near)) / 4;
        var open = Math.Clamp(.78f + (at.Y - around) * .15f, .56f, 1);
        var rock = Step(.9f, .66f, normal.Y);
        var snow = Math.Clamp((at.Y / LandForm.Level - country.SnowLine) * .34f + .5f, 0, 1) * Step(.5f, .8f, normal.Y);
        var shore = Step(country.WaterHeight + .7f, country.WaterHeight + .05f, at.Y);
        return new(rock, snow, open, shore);
    }
}
