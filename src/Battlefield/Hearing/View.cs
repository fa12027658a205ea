namespace Battlefield.Hearing;

/// <summary>Where the battle camera stands and the spot of ground that it looks at.</summary>
public readonly record struct View(Vector3 Camera, Vector3 Focus)
{
    /// <summary>How far the eye is from what it looks at: the zoom.</summary>
    public float Distance => Vector3.Distance(Camera, Focus);

    /// <summary>Within this distance of the focus things are on the screen.</summary>
    public float Reach => 6 + 0.75f * Distance;

    /// <summary>Looks down by some 52 degrees from a height, as the battle's rig does.</summary>
    public static View Above(Vector3 focus, float height) => new(focus + new Vector3(0, height, -0.78f * height), focus);
}
