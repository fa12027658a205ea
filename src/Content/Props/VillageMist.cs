using System.Numerics;
using Content.Shaping;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>The evening mist in the valley around the village.</summary>
public static class VillageMist
{
    /// <summary>
    /// Builds a sheet of mist that thickens away from the knoll. It ends in an upright rim, which fades towards its top and so hides where
    /// the mist stops.
    /// </summary>
    public static Mesh Sheet()
    {
        const int spokes = 72, firstOfRim = 5;
        const float lumpHeight = 2.4f, lumpsAround = 2.4f;
        ReadOnlySpan<(float Radius, float Height, float Density)> rings =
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
                // The rim's rings have the lumps of the ring at its foot, so that it stands upright.
                var lump = Noise.Soft(Min(ring, firstOfRim) * 3 + lumpsAround * sin + 20, lumpsAround * cos + 20);
                points.Add(new(sin * radius, height + lumpHeight * lump, cos * radius));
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
        const int banks = 22;
        Dice dice = new(23);
        List<Vector3> points = [];
        List<Vector4> uvs = [], variations = [], colours = [];
        List<int> triangles = [];
        for (var bank = 0; bank < banks; bank++)
        {
            var (sin, cos) = SinCos(bank * Spiral.Step + dice.Around(.2f));
            // The farthest bank comes first, since the nearer ones are drawn over it.
            var distance = float.Lerp(160, 62, bank / (banks - 1f));
            var width = distance * dice.Between(.7f, 1.1f);
            var height = width * dice.Between(.12f, .17f);
            var foot = new Vector3(sin, 0, cos) * distance - Vector3.UnitY * (.35f * height + 2.5f);
            var sideways = new Vector3(cos, 0, -sin) * (width / 2);
            var up = Vector3.UnitY * height;
            // For the shader: a random number, and how much wider than high the bank is.
            Vector4 variation = new(dice.Between(0, 10), width / height, 0, 0), colour = new(1, 1, 1, dice.Between(.7f, 1));
            var first = points.Count;
            points.AddRange([foot - sideways, foot + sideways, foot + sideways + up, foot - sideways + up]);
            uvs.AddRange([default, new(1, 0, 0, 0), new(1, 1, 0, 0), new(0, 1, 0, 0)]);
            variations.AddRange([variation, variation, variation, variation]);
            colours.AddRange([colour, colour, colour, colour]);
            triangles.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return new Mesh("VillageClouds") { Positions = [.. points], Uv0 = [.. uvs], Uv1 = [.. variations], Colours = [.. colours],
            Triangles = [.. triangles] }.WithBounds();
    }
}
