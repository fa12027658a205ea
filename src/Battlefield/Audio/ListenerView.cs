namespace Battlefield.Audio;

/// <summary>Position of the battle camera, and the spot on the ground that it looks at.</summary>
public readonly record struct ListenerView(Vector3 Camera, Vector3 Focus)
{
    /// <summary>Metres from the camera to the spot that it looks at, which depend on the zoom.</summary>
    public float Distance => Vector3.Distance(Camera, Focus);

    /// <summary>Metres around that spot within which things are on the screen.</summary>
    public float Reach => 6 + 0.75f * Distance;

    /// <summary>Returns a view from a height, at the battle camera's angle of some 52 degrees.</summary>
    public static ListenerView Above(Vector3 focus, float height) => new(focus + new Vector3(0, height, -0.78f * height), focus);
}
