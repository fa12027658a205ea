namespace Engine.Graphics;

/// <summary>
/// Collects the vertices of <see cref="BatchRenderer"/>s. Fill each returned span at once: the next call may move everything to a
/// larger array.
/// </summary>
public sealed class BatchBuffer
{
    private BatchVertex[] vertices = new BatchVertex[4096];
    private int[] indices = new int[6144];

    /// <summary>Number of vertices.</summary>
    public int Count { get; private set; }

    internal int IndexCount { get; private set; }

    internal ReadOnlySpan<BatchVertex> Vertices => vertices.AsSpan(0, Count);

    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, IndexCount);

    /// <summary>Returns room for a number of quads, each given by its four corners in turn.</summary>
    public Span<BatchVertex> Quads(int count)
    {
        var first = Count;
        var corners = Take(count * 4, count * 6, out var triangles);
        for (var i = 0; i < triangles.Length; i += 6, first += 4)
        {
            triangles[i] = triangles[i + 3] = first;
            triangles[i + 1] = first + 1;
            triangles[i + 2] = triangles[i + 4] = first + 2;
            triangles[i + 5] = first + 3;
        }
        return corners;
    }

    /// <summary>Returns room for a number of vertices, joined into triangles by indices that count from the first of them.</summary>
    public Span<BatchVertex> Triangles(int vertexCount, ReadOnlySpan<int> triangleIndices)
    {
        var first = Count;
        var room = Take(vertexCount, triangleIndices.Length, out var triangles);
        for (var i = 0; i < triangleIndices.Length; i++) triangles[i] = first + triangleIndices[i];
        return room;
    }

    public void Clear() => Count = IndexCount = 0;

    private Span<BatchVertex> Take(int vertexCount, int indexCount, out Span<int> triangles)
    {
        if (Count + vertexCount > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, Count + vertexCount));
        if (IndexCount + indexCount > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, IndexCount + indexCount));
        var room = vertices.AsSpan(Count, vertexCount);
        triangles = indices.AsSpan(IndexCount, indexCount);
        (Count, IndexCount) = (Count + vertexCount, IndexCount + indexCount);
        return room;
    }
}
