using Battlefield.Land;
using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Content.Shaders;

namespace Battlefield.Sky;

/// <summary>Mist that lies where the ground is lower than the land around it, as a flat mesh for each region.</summary>
public sealed class HollowMist : Component
{
    private const float Step = LandForm.Step * 2;

    /// <summary>
    /// Number of points in each direction that count as the land around a place, and most metres by which mist stands above the ground.
    /// </summary>
    private const int Around = 9;
    private const float Highest = 2.3f;

    private static readonly PropertyId Amount = "_Amount";

    private readonly List<MeshRenderer> sheets = [];
    private Material mist = null!;

    /// <summary>How thick the mist is: 0 for none, 1 for a morning by the river.</summary>
    public static float Thickness { get; set; }

    /// <summary>Builds the meshes of mist for a land.</summary>
    internal static Mesh[] Lay(LandForm land, float water)
    {
        var (wide, deep) = ((int)((land.High.X - land.Low.X) / Step) + 1, (int)((land.High.Y - land.Low.Y) / Step) + 1);
        var ground = new float[wide * deep];
        Parallel.For(0, deep, row =>
        {
            for (var column = 0; column < wide; column++)
                ground[row * wide + column] =
                    MathF.Max(water, land.HeightAt(land.Low.X + column * Step, land.Low.Y + row * Step));
        });
        var level = Blurred(Blurred(ground, wide, deep), deep, wide);
        var count = (int)MathF.Round(GroundMesh.Region / Step);
        List<Mesh> sheets = [];
        for (var row = 0; row + 1 < deep; row += count)
            for (var column = 0; column + 1 < wide; column += count)
                if (Sheet(column, row) is { } sheet) sheets.Add(sheet);
        return [.. sheets];

        Mesh? Sheet(int left, int low)
        {
            int columns = Math.Min(count, wide - 1 - left) + 1, rows = Math.Min(count, deep - 1 - low) + 1;
            var (places, paints) = (new Vector3[columns * rows], new Vector4[columns * rows]);
            for (var at = 0; at < places.Length; at++)
            {
                int column = left + at % columns, row = low + at / columns, point = row * wide + column;
                float x = land.Low.X + column * Step, z = land.Low.Y + row * Step;
                // Mist clears around camps, towers and villages, since it would end in a visible line across tents and stakes.
                var depth = Math.Clamp(level[point] - ground[point] - .15f, 0, Highest) * Smooth.Step(6.5f, 12, land.YardDistance(x, z));
                places[at] = new(x, ground[point] + .3f + depth * .8f, z);
                paints[at] = new(1, 1, 1, depth / Highest);
            }
            List<int> joints = [];
            for (var row = 0; row + 1 < rows; row++)
                for (var column = 0; column + 1 < columns; column++)
                {
                    var at = row * columns + column;
                    if (paints[at].W + paints[at + 1].W + paints[at + columns].W + paints[at + columns + 1].W > 0)
                        joints.AddRange([at, at + columns, at + columns + 1, at, at + columns + 1, at + 1]);
                }
            return joints.Count == 0 ? null
                : new Mesh("Mist") { Positions = places, Colours = paints, Triangles = [.. joints] }.WithBounds();
        }
    }

    internal void Raise(Mesh[] laid)
    {
        mist = new(ContentShaders.Find("Varrow/HollowMist"), "Mist");
        foreach (var sheet in laid)
        {
            var shown = Transform.Show(sheet, mist, ShadowMode.Off);
            shown.TakesShadows = false;
            sheets.Add(shown);
        }
    }

    protected override void OnLateUpdate()
    {
        var isThere = Thickness > .02f;
        if (isThere) mist.Set(Amount, Thickness);
        foreach (var sheet in sheets) sheet.Enabled = isThere;
    }

    /// <summary>
    /// Returns the mean of the points within reach in the same row, with rows and columns swapped. Applied twice, this gives the mean
    /// of a square.
    /// </summary>
    private static float[] Blurred(float[] heights, int wide, int deep)
    {
        var blurred = new float[heights.Length];
        Parallel.For(0, deep, row =>
        {
            for (var column = 0; column < wide; column++)
            {
                var (sum, count) = (0f, 0);
                for (var near = Math.Max(column - Around, 0); near <= Math.Min(column + Around, wide - 1); near++)
                    (sum, count) = (sum + heights[row * wide + near], count + 1);
                blurred[column * deep + row] = sum / count;
            }
        });
        return blurred;
    }
}
