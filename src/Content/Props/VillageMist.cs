using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>The evening mist in the valley around the village.</summary>
public static class VillageMist
{
    /// <summary>Builds a sheet of mist that thickens away from the knoll and climbs the far hills a little.</summary>
    public static Mesh Sheet()
    {
        const int spokes = 72;
        ReadOnlySpan<(float Far, float High, float Thick)> rings =
            [(38, -1.5f, 0), (47, -2.2f, .5f), (60, -3, .85f), (90, -3.4f, 1), (130, -3.4f, 1), (174, -3, 1), (175, 2, .8f), (176, 7, .35f),
                (177, 14, 0)];
        List<Vector3> points = [];
        List<Vector4> colours = [];
        List<int> triangles = [];
        for (var ring = 0; ring < rings.Length; ring++)
            for (var spoke = 0; spoke <= spokes; spoke++)
            {
                var (sin, cos) = SinCos(spoke * Tau / spokes);
                var (radius, height, density) = rings[ring];
                var lump = Noise.Soft(Min(ring, 5) * 3 + 2.4f * sin + 20, 2.4f * cos + 20);
                points.Add(new(sin * radius, height + 2.4f * lump, cos * radius));
                colours.Add(new(1, 1, 1, density * (.75f + .25f * lump)));
                if (ring == 0 || spoke == 0) continue;
                int vertex = points.Count - 1, inner = vertex - spokes - 1;
                triangles.AddRange([inner - 1, vertex - 1, vertex, inner - 1, vertex, inner]);
            }
        return new Mesh("VillageMist") { Positions = [.. points], Colours = [.. colours], Triangles = [.. triangles] }.WithBounds();
    }

    /// <summary>Builds banks of cloud in the mist, as cards that face the village.</summary>
    public static Mesh Banks()
    {
        Dice dice = new(23);
        List<Vector3> points = [];
        List<Vector4> uvs = [], variations = [], colours = [];
        List<int> triangles = [];
        for (var bank = 0; bank < 22; bank++)
        {
            var (sin, cos) = SinCos(bank * 2.4f + dice.Around(.2f));
            float distance = float.Lerp(160, 62, bank / 21f), width = distance * dice.Between(.7f, 1.1f), height = width * dice.Between(.12f, .17f);
            Vector3 direction = new(sin, 0, cos), middle = direction * distance - Vector3.UnitY * (.35f * height + 2.5f),
                sideways = new Vector3(cos, 0, -sin) * (width / 2),
                up = Vector3.UnitY * height;
            Vector4 variation = new(dice.Between(0, 10), width / height, 0, 0), colour = new(1, 1, 1, dice.Between(.7f, 1));
            var first = points.Count;
            points.AddRange([middle - sideways, middle + sideways, middle + sideways + up, middle - sideways + up]);
            uvs.AddRange([default, new(1, 0, 0, 0), new(1, 1, 0, 0), new(0, 1, 0, 0)]);
            variations.AddRange([variation, variation, variation, variation]);
            colours.AddRange([colour, colour, colour, colour]);
            triangles.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return new Mesh("VillageClouds") { Positions = [.. points], Uv0 = [.. uvs], Uv1 = [.. variations], Colours = [.. colours],
            Triangles = [.. triangles] }.WithBounds();
    }
}
