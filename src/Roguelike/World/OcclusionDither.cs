namespace Roguelike.World;

/// <summary>Lets what stands between the camera and the hero fade, and nothing else.</summary>
public static partial class OcclusionDither
{
    public static void Reset() { }

    public static void Stop() { }

    /// <summary>Takes what fades under a new arena, or in the whole scene.</summary>
    public static void Collect(Transform? root) { }
}
