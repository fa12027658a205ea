using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>Many triangles, sorted so that a search can pass over whole blocks of them.</summary>
internal sealed class TriangleNet
{
    /// <summary>Triangles in a block; a multiple of eight, as <see cref="Boxes"/> needs.</summary>
    private const int BlockSize = 32;

    private static int[] foundRows = [], foundBlocks = [];

    private readonly Boxes blocks = new(), boxes = new();
    private TriangleShape[] triangles = [];

    /// <summary>The box around all triangles.</summary>
    public Bounds Bounds { get; private set; }

    public ref readonly TriangleShape this[int row] => ref triangles[row];

    public void Fill(TriangleShape[] shapes)
    {
        triangles = shapes;
        boxes.Clear();
        blocks.Clear();
        Bounds whole = default;
        foreach (ref readonly var triangle in shapes.AsSpan()) whole = whole.With(triangle.Bounds);
        Bounds = whole;
        var size = Vector3.Max(whole.Size, new(1e-3f));
        Array.Sort(Array.ConvertAll(shapes, triangle => PlaceOnCurve((triangle.Bounds.Centre - whole.Low) / size)), shapes);
        for (var row = 0; row < shapes.Length; row++)
        {
            boxes[row] = shapes[row].Bounds;
            blocks[row / BlockSize] = row % BlockSize == 0 ? boxes[row] : blocks[row / BlockSize].With(boxes[row]);
        }
    }

    /// <summary>Returns the rows of all triangles whose boxes overlap the area. Valid until the next search.</summary>
    public ReadOnlySpan<int> Near(in Bounds area)
    {
        var count = boxes.Find(area, ref foundRows);
        return foundRows.AsSpan(0, count);
    }

    /// <summary>Returns the rows of all triangles whose boxes a moving box meets. Valid until the next search.</summary>
    public ReadOnlySpan<int> OnWay(in Sweep sweep)
    {
        var found = 0;
        for (int i = 0, count = blocks.Find(sweep, ref foundBlocks); i < count; i++)
            found = boxes.Find(sweep, ref foundRows, found, foundBlocks[i] * BlockSize, BlockSize);
        return foundRows.AsSpan(0, found);
    }

    /// <summary>Returns the place on a curve that fills the space. Along it, neighbours in the row are neighbours in the world.</summary>
    private static uint PlaceOnCurve(Vector3 share)
    {
        // Ten bits for each axis.
        var cell = share * 1023;
        return Spread((uint)cell.X) | Spread((uint)cell.Y) << 1 | Spread((uint)cell.Z) << 2;

        // Spreads ten bits so that two free ones follow each.
        static uint Spread(uint part)
        {
            part = (part | part << 16) & 0x030000FF;
            part = (part | part << 8) & 0x0300F00F;
            part = (part | part << 4) & 0x030C30C3;
            return (part | part << 2) & 0x09249249;
        }
    }
}
