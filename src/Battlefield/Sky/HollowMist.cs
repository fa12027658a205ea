using Battlefield.Land;
using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Content.Shaders;

namespace Battlefield.Sky;

/// <summary>Mist that lies where the ground is lower than the land around it, as a flat mesh for each region.</summary>
public sealed class HollowMist : Component
{
    /// <summary>Metres between two points of the mist.</summary>
    private const float Step = LandForm.Step * 2;

    /// <summary>Number of points in each direction whose mean height decides whether a place is a hollow.</summary>
    private const int BlurReach = 9;

    /// <summary>Metres by which a place must lie below that mean to have mist, and most metres of mist.</summary>
    private const float LeastDepth = .15f, MaxDepth = 2.3f;

    private static readonly PropertyId Amount = "_Amount";

    private readonly List<MeshRenderer> sheets = [];
    private Material mist = null!;

    /// <summary>How thick the mist is: 0 for none, 1 for a morning by the river.</summary>
    public static float Thickness { get; set; }

    /// <summary>Builds the meshes of mist for a land.</summary>
    internal static Mesh[] Lay(LandForm land, float water)
    {
        var (gridWidth, gridDepth) = ((int)((land.High.X - land.Low.X) / Step) + 1, (int)((land.High.Y - land.Low.Y) / Step) + 1);
        var ground = new float[gridWidth * gridDepth];
        AllCores.For(0, gridDepth, row =>
        {
            for (var column = 0; column < gridWidth; column++)
                ground[row * gridWidth + column] =
                    MathF.Max(water, land.HeightAt(land.Low.X + column * Step, land.Low.Y + row * Step));
        });
        var meanHeights = Blurred(Blurred(ground, gridWidth, gridDepth), gridDepth, gridWidth);
        var regionSteps = (int)MathF.Round(GroundMesh.Region / Step);
        List<Mesh> sheets = [];
        for (var row = 0; row + 1 < gridDepth; row += regionSteps)
            for (var column = 0; column + 1 < gridWidth; column += regionSteps)
                if (BuildSheet(column, row) is { } sheet) sheets.Add(sheet);
        return [.. sheets];

        Mesh? BuildSheet(int left, int low)
        {
            int columns = Math.Min(regionSteps, gridWidth - 1 - left) + 1, rows = Math.Min(regionSteps, gridDepth - 1 - low) + 1;
            var (positions, colours) = (new Vector3[columns * rows], new Vector4[columns * rows]);
            for (var index = 0; index < positions.Length; index++)
            {
                int column = left + index % columns, row = low + index / columns, gridIndex = row * gridWidth + column;
                float x = land.Low.X + column * Step, z = land.Low.Y + row * Step;
                // Mist thins out from 12 to 6.5 m around camps, towers and villages, since it would end in a visible line across tents and stakes.
                var depth = Math.Clamp(meanHeights[gridIndex] - ground[gridIndex] - LeastDepth, 0, MaxDepth)
                    * Smooth.Step(6.5f, 12, land.YardDistance(x, z));
                positions[index] = new(x, ground[gridIndex] + .3f + depth * .8f, z);
                colours[index] = new(1, 1, 1, depth / MaxDepth);
            }
            List<int> triangles = [];
            for (var row = 0; row + 1 < rows; row++)
                for (var column = 0; column + 1 < columns; column++)
                {
                    var corner = row * columns + column;
                    if (colours[corner].W + colours[corner + 1].W + colours[corner + columns].W + colours[corner + columns + 1].W > 0)
                        triangles.AddRange([corner, corner + columns, corner + columns + 1, corner, corner + columns + 1, corner + 1]);
                }
            return triangles.Count == 0 ? null
                : new Mesh("Mist") { Positions = positions, Colours = colours, Triangles = [.. triangles] }.WithNormals().WithBounds();
        }
    }

    internal void Raise(Mesh[] laid)
    {
        mist = new(ContentShaders.Find("Varrow/HollowMist"), "Mist");
        foreach (var sheet in laid)
        {
            var renderer = Transform.Show(sheet, mist, ShadowMode.Off);
            renderer.TakesShadows = false;
            sheets.Add(renderer);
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
    private static float[] Blurred(float[] heights, int width, int depth)
    {
        var blurred = new float[heights.Length];
        AllCores.For(0, depth, row =>
        {
            for (var column = 0; column < width; column++)
            {
                var (sum, count) = (0f, 0);
                for (var neighbour = Math.Max(column - BlurReach, 0); neighbour <= Math.Min(column + BlurReach, width - 1); neighbour++)
                    (sum, count) = (sum + heights[row * width + neighbour], count + 1);
                blurred[column * depth + row] = sum / count;
            }
        });
        return blurred;
    }
}
