using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static Engine.Numerics.Noise;
using static System.MathF;

namespace Content.Land;

/// <summary>
/// Everything beyond the fence: a misty hollow, moor slopes, and the snow range. Nobody ever walks there, so its detail is
/// chosen once, by how far it is from the arena's middle.
/// </summary>
public sealed class FarLand(Theme theme, Detail detail)
{
    private const int Sectors = 12;
    private const float First = 31, Foothills = 190, Last = 720;

    private readonly int columns = detail.FarColumns, rings = detail.FarColumns * 3, bands = 5;

    public IEnumerable<Shape> Build() =>
        ParallelEnumerable.Range(0, Sectors * bands).Select(part => Part(part % Sectors, part / Sectors));

    public float Height(float x, float z)
    {
        float far = Sqrt(x * x + z * z);
        float hollow = -2.6f * Smooth.Step(30, 44, far) * Smooth.Step(78, 50, far);
        float moor = (2 + 17 * Layered(x / 70 + 5, z / 70, 3)) * Smooth.Step(52, 150, far);
        if (far < 170)
            return hollow + moor;
        float bend = 40 * Layered(x / 130, z / 130 + 4, 2);
        float range = Pow(Crested((x + bend) / 190 + 2.3f, (z - bend) / 190 + 7.1f, 4), 1.2f) * 62 * Smooth.Step(220, 470, far);
        foreach ((float bearing, float distance, float high, float broad) in theme.Scenery.Peaks)
        {
            float angle = bearing * PI / 180, off = Sqrt(Pow(x - Sin(angle) * distance, 2) + Pow(z - Cos(angle) * distance, 2)) / broad;
            range += high * Pow(Max(1 - off, 0), 1.35f) * (.8f + .4f * Crested(x / 70, z / 70, 2));
        }
        return hollow + moor + range * Smooth.Step(170, 340, far);
    }

    /// <summary>A quarter of the rings for the slopes, the rest for the mountains, where outlines matter.</summary>
    private static float Distance(float share) =>
        share < .25f ? First * Pow(Foothills / First, share * 4) : Foothills * Pow(Last / Foothills, (share - .25f) / .75f);

    private Vector3 Corner(int sector, int column, int ring)
    {
        float angle = Tau * (sector * columns + column + (ring & 1) * .5f) / (Sectors * columns), far = Distance((float)ring / rings);
        float x = Sin(angle) * far, z = Cos(angle) * far;
        return new(x, Height(x, z), z);
    }

    private Shape Part(int sector, int band)
    {
        Shape shape = new();
        int from = rings * band / bands, to = rings * (band + 1) / bands;
        Vector3[] near = new Vector3[columns + 1], next = new Vector3[columns + 1];
        for (int ring = from; ring <= to; ring++, (near, next) = (next, near))
        {
            for (int column = 0; column <= columns; column++)
                next[column] = Corner(sector, column, ring);
            if (ring == from)
                continue;
            for (int i = 0; i < columns; i++)
            {
                bool odd = (ring & 1) == 1;
                Facet(shape, near[i], next[i], odd ? near[i + 1] : next[i + 1]);
                Facet(shape, near[i + 1], odd ? next[i] : near[i], next[i + 1]);
            }
        }
        return shape;
    }

    private void Facet(Shape shape, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = Vector3.Normalize(Vector3.Cross(b - a, c - a)), middle = (a + b + c) / 3;
        normal = normal.Y < 0 ? -normal : normal;
        float light = .95f + .1f * Hash((int)middle.X, (int)middle.Z);
        // High up every face has one colour, as cut; the slopes below blend from corner to corner.
        uint Corner(Vector3 at) => shape.Point(at, normal, Colour(middle.Y > 30 ? middle : at, normal) * light);
        shape.Face(Corner(a), Corner(b), Corner(c));
    }

    private Vector3 Colour(Vector3 at, Vector3 normal)
    {
        float patch = Layered(at.X / 26, at.Z / 26, 3);
        Vector3 moor = Vector3.Lerp(theme.Soil.Grass * .8f, theme.Soil.Dry * .88f, Smooth.Step(.35f, .65f, patch));
        Vector3 rock = theme.Weathered(Vector3.Lerp(new(.33f, .32f, .35f), new(.43f, .37f, .34f), patch));
        Vector3 land = Vector3.Lerp(moor, rock, Max(Smooth.Step(.8f, .62f, normal.Y), Smooth.Step(30, 52, at.Y)));
        float snowLine = 58 - 52 * theme.Snow + 34 * (patch - .5f);
        return Vector3.Lerp(land, new(.9f, .92f, .96f), Smooth.Step(snowLine - 4, snowLine + 8, at.Y) * Smooth.Step(.36f, .5f, normal.Y));
    }
}
