using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// An interface ready to be drawn: later pieces cover earlier ones. It stays until it is cleared, so a still interface costs nothing to
/// prepare.
/// </summary>
public sealed class CanvasBatch
{
    private readonly List<CanvasCommand> commands = [];
    private CanvasVertex[] vertices = new CanvasVertex[1024];
    private int[] indices = new int[2048];
    private int vertexCount, indexCount;

    /// <summary>The interface over every finished frame, sharp and in the screen's full size.</summary>
    public static CanvasBatch Overlay { get; } = new();

    public ReadOnlySpan<CanvasVertex> Vertices => vertices.AsSpan(0, vertexCount);

    public ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);

    public ReadOnlySpan<CanvasCommand> Commands => CollectionsMarshal.AsSpan(commands);

    /// <summary>Counts the changes, so that the renderer uploads the vertices only when it must.</summary>
    internal int Version { get; private set; }

    internal DeviceResource? DeviceData { get; set; }

    public void Clear()
    {
        commands.Clear();
        vertexCount = indexCount = 0;
        Version++;
    }

    /// <summary>
    /// Adds triangles, whose indices count from the first of the given vertices. A piece that is drawn like the last one joins it.
    /// </summary>
    public void Add(
        ReadOnlySpan<CanvasVertex> corners, ReadOnlySpan<int> triangles, Material? material, Texture? texture, in CanvasClip clip)
    {
        if (triangles.IsEmpty || clip.IsEmpty) return;
        if (vertexCount + corners.Length > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + corners.Length));
        if (indexCount + triangles.Length > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + triangles.Length));
        corners.CopyTo(vertices.AsSpan(vertexCount));
        for (var i = 0; i < triangles.Length; i++) indices[indexCount + i] = vertexCount + triangles[i];
        if (commands is [.., var last] && last.Clip == clip
            && ReferenceEquals(last.Material, material) && ReferenceEquals(last.Texture, texture))
            commands[^1] = last with { IndexCount = last.IndexCount + triangles.Length };
        else
            commands.Add(new(indexCount, triangles.Length, material, texture, clip));
        vertexCount += corners.Length;
        indexCount += triangles.Length;
        Version++;
    }
}
