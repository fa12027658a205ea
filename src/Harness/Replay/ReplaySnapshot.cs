using System.Numerics;

namespace Harness.Replay;

/// <summary>What somebody who plays from outside needs to know without reading pixels. Places are pixels from the lower left.</summary>
public sealed record ReplaySnapshot
{
    /// <summary>Errors of the game since its start, and the first of them.</summary>
    public int RuntimeErrorCount { get; set; }

    public string FirstRuntimeError { get; set; } = "";

    public string Scene { get; set; } = "";

    /// <summary>Why the command failed, if it did.</summary>
    public string Error { get; set; } = "";

    /// <summary>Whom the player has selected.</summary>
    public string Selected { get; set; } = "";

    /// <summary>All that lies under the scripted mouse, the topmost first.</summary>
    public string Raycast { get; set; } = "";

    public int Width { get; set; }

    public int Height { get; set; }

    public int Warriors { get; set; }

    public int Enemies { get; set; }

    public int CaptureWidth { get; set; }

    public int CaptureHeight { get; set; }

    public int WorldRenderWidth { get; set; }

    public int WorldRenderHeight { get; set; }

    public float Time { get; set; }

    public float TimeScale { get; set; }

    public string LocalVillage { get; set; } = "";

    public Vector3 CameraRigPosition { get; set; }

    public Vector3 CameraPosition { get; set; }

    public float LocalVillageHealth { get; set; }

    public List<ReplayItem> Buttons { get; } = [];

    public List<ReplayItem> Towers { get; } = [];

    public List<string> Texts { get; } = [];

    public List<ReplayTextMetric> TextMetrics { get; } = [];

    public List<ReplayItem> UiRegions { get; } = [];
}
