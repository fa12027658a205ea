using System.Numerics;

namespace Harness.Probes;

/// <summary>Measurements of what it costs to draw a battle from one place.</summary>
internal sealed record FoliageProfile
{
    public string Scene { get; set; } = "";

    public string Mode { get; set; } = "";

    public string Gpu { get; set; } = "";

    public string Cpu { get; set; } = "";

    public string Measurement { get; set; } =
        "Offscreen world render plus one-pixel GPU synchronization; excludes overlay HUD and is not device FPS.";

    public int Width { get; set; }

    public int Height { get; set; }

    public int Samples { get; set; }

    public Vector3 Camera { get; set; }

    public Vector3 CameraEuler { get; set; }

    public float FieldOfView { get; set; }

    public double FrameMedianMs { get; set; }

    public double FrameP95Ms { get; set; }

    public double StandardDrawCallsMedian { get; set; }

    public double InstancedDrawCallsMedian { get; set; }

    public double SetPassMedian { get; set; }

    public double TrianglesMedian { get; set; }

    public bool RenderCountersAvailable { get; set; }
}
