namespace Engine.Graphics;

/// <summary>The work that a frame's picture took; all 0 without graphics.</summary>
/// <param name="Draws">Calls to the graphics device for the world.</param>
/// <param name="Triangles">Triangles of the world, shadows not counted.</param>
/// <param name="ShadowCasters">Things that were drawn into shadow maps.</param>
/// <param name="Bodies">Parts of posed bodies.</param>
public readonly record struct RenderStatistics(int Draws, int Triangles, int ShadowCasters, int Bodies)
{
    /// <summary>Number of draws that show several copies of one thing.</summary>
    public int InstancedDraws { get; init; }

    /// <summary>Number of changes of the shader.</summary>
    public int ShaderChanges { get; init; }

    public static RenderStatistics LastFrame { get; internal set; }
}
