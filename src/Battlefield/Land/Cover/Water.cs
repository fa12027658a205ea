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

    private static Mesh? BuildRegion(LandForm land, float surface, float left, float low)
    {
        var count = (int)MathF.Round(GroundMesh.Region / Step) + 1;
        var places = new Vector3[count * count];
        var depths = new Vector4[places.Length];
        for (var at = 0; at < places.Length; at++)
        {
            places[at] = new(left + at % count * Step, surface, low + at / count * Step);
            depths[at] = new(1, 1, 1, Math.Clamp((surface - land.HeightAt(places[at].X, places[at].Z)) / 4, 0, 1));
        }
        List<int> joints = [];
        for (var row = 0; row < count - 1; row++)
            for (var column = 0; column < count - 1; column++)
            {
                var at = row * count + column;
                if (depths[at].W + depths[at + 1].W + depths[at + count].W + depths[at + count + 1].W > 0)
                    joints.AddRange([at, at + count, at + count + 1, at, at + count + 1, at + 1]);
            }
        return joints.Count == 0 ? null : new Mesh("Water") { Positions = places, Colours = depths,
            Triangles = [.. joints] }.WithBounds();
    }
}
