using System.Numerics;

namespace Harness.Capture;

/// <summary>Moves the main camera elsewhere until it is disposed, for pictures of the screen from there.</summary>
internal sealed class CameraOverride : IDisposable
{
    private readonly Camera camera = Camera.Main!;
    private readonly ThirdPersonCamera? follow;
    private readonly SceneObject? hiddenInterface;
    private readonly Vector3 usualPosition;
    private readonly Quaternion usualRotation;
    private readonly float usualField;

    /// <param name="bare">Whether to hide the interface, which belongs to the player's own view.</param>
    /// <param name="fieldOfView">Degrees from the lower to the upper edge of the picture; null for as many as usual.</param>
    public CameraOverride(Vector3 position, Vector3 target, Vector3? up = null, bool bare = true, float? fieldOfView = null)
    {
        var view = camera.Transform;
        (usualPosition, usualRotation, usualField) = (view.Position, view.Rotation, camera.FieldOfView);
        follow = view.Get<ThirdPersonCamera>() is { Enabled: true } leading ? leading : null;
        if (bare && Find.First<RoguelikeHUD>().OrNull() is { } hud && hud.CanvasRect.Owner.ActiveSelf) hiddenInterface = hud.CanvasRect.Owner;
        if (follow != null) follow.Enabled = false;
        if (hiddenInterface != null) hiddenInterface.SetActive(false);
        camera.FieldOfView = fieldOfView ?? usualField;
        view.Place(position, up is { } upward ? Rotations.Look(target - position, upward) : Rotations.Look(target - position));
    }

    public void Dispose()
    {
        if (hiddenInterface != null) hiddenInterface.SetActive(true);
        if (camera == null) return;
        camera.Transform.Place(usualPosition, usualRotation);
        camera.FieldOfView = usualField;
        if (follow != null) follow.Enabled = true;
    }
}
