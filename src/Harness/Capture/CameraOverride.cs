using System.Numerics;

namespace Harness.Capture;

/// <summary>Moves the main camera elsewhere until it is disposed, for pictures of the screen from there.</summary>
internal sealed class CameraOverride : IDisposable
{
    private readonly Transform view = Camera.Main!.Transform;
    private readonly ThirdPersonCamera? follow;
    private readonly SceneObject? hiddenInterface;
    private readonly Vector3 usualPosition;
    private readonly Quaternion usualRotation;

    /// <param name="bare">Whether to hide the interface, which belongs to the player's own view.</param>
    public CameraOverride(Vector3 position, Vector3 target, Vector3? up = null, bool bare = true)
    {
        (usualPosition, usualRotation) = (view.Position, view.Rotation);
        follow = view.Get<ThirdPersonCamera>() is { Enabled: true } leading ? leading : null;
        if (bare && Find.First<RoguelikeHUD>().OrNull() is { } hud && hud.CanvasRect.Owner.ActiveSelf) hiddenInterface = hud.CanvasRect.Owner;
        if (follow != null) follow.Enabled = false;
        if (hiddenInterface != null) hiddenInterface.SetActive(false);
        view.Place(position, up is { } upward ? Rotations.Look(target - position, upward) : Rotations.Look(target - position));
    }

    public void Dispose()
    {
        if (hiddenInterface != null) hiddenInterface.SetActive(true);
        if (view == null) return;
        view.Place(usualPosition, usualRotation);
        if (follow != null) follow.Enabled = true;
    }
}
