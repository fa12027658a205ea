using System.Numerics;

namespace Harness.Probes;

/// <summary>Measurements of what it costs to draw a battle, as it is played, and then from one frozen moment drawn in several ways.</summary>
internal sealed record RenderCostReport
{
    public string Scene { get; set; } = "";

    public string Gpu { get; set; } = "";

    public string Version { get; set; } = "";

    public string Comparison { get; set; } = "";

    /// <summary>Explains what the times mean.</summary>
    public string Scope { get; set; } =
        "Paired frozen world renders after draining previous frame work; synchronous one-pixel readback; not GPU-only timing or FPS. "
        + "Control modes are exploratory.";

    public int Width { get; set; }

    public int Height { get; set; }

    public int Renderers { get; set; }

    public int TerrainRenderers { get; set; }

    public int VisibleCloudRenderers { get; set; }

    public int VisibleCloudVertices { get; set; }

    public float CandidateScale { get; set; } = 1;

    public float LiveWorldScale { get; set; } = 1;

    public int LiveWorldWidth { get; set; }

    public int LiveWorldHeight { get; set; }

    /// <summary>Stays false, since nothing here cuts the world off behind panels of the interface.</summary>
    public bool HudViewportEnabled { get; set; }

    public int HudViewportPanels { get; set; }

    public float BottomCrop { get; set; }

    public Vector3 LiveCameraPosition { get; set; }

    public Vector3 CameraPosition { get; set; }

    public Vector3 CameraEuler { get; set; }

    /// <summary>Metres from the middle of the picture to its top, or 0 for a camera with perspective.</summary>
    public float OrthographicSize { get; set; }

    public double LiveFrameMedianMs { get; set; }

    public double LiveFrameP95Ms { get; set; }

    /// <summary>
    /// Milliseconds of a frame without its drawing. <see cref="RenderThreadMedianMs"/> has the drawing, which is the main thread's work
    /// here as well.
    /// </summary>
    public double MainThreadMedianMs { get; set; }

    public double RenderThreadMedianMs { get; set; }

    /// <summary>Stays -1, since the graphics card isn't asked how long it took.</summary>
    public double GpuMedianMs { get; set; } = -1;

    public double GpuP95Ms { get; set; } = -1;

    public int GpuSamples { get; set; }

    public double DrawCallsMedian { get; set; }

    public double TrianglesMedian { get; set; }

    public double LiveMedianFps { get; set; }

    public double LiveAverageFps { get; set; }

    public int LiveFrameCount { get; set; }

    public int LivePausedFrameCount { get; set; }

    public int TargetFrameRate { get; set; }

    public int LiveWarriorsAtStart { get; set; }

    public int LiveWarriorsAtEnd { get; set; }

    public int LiveVisibleWarriorsAtStart { get; set; }

    public int LiveVisibleWarriorsAtEnd { get; set; }

    /// <summary>
    /// Number of bodies that move smoothly from pose to pose. <see cref="CrowdMedium"/> counts those that jump,
    /// <see cref="CrowdCoarse"/> the tiny ones, and <see cref="CrowdSuspended"/> all out of sight.
    /// </summary>
    public int CrowdFull { get; set; }

    public int CrowdMedium { get; set; }

    public int CrowdCoarse { get; set; }

    public int CrowdSuspended { get; set; }

    public bool CrowdLegacy { get; set; }

    public double LiveSampleSeconds { get; set; }

    public List<CameraPass> CameraPasses { get; init; } = [];

    public List<Cost> Costs { get; init; } = [];

    /// <param name="Target">Name of what the camera draws into, or "screen".</param>
    /// <param name="AfterRender">False when the camera begins, true when it has finished.</param>
    public sealed record CameraPass(int Frame, int Width, int Height, string Camera, string Target, bool AfterRender);

    public sealed record Cost(string Mode, double MedianMs, double P95Ms);
}
