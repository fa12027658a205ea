using System.Numerics;

namespace Harness.Capture;

/// <summary>Moves the main camera elsewhere until it is disposed, for pictures of the screen from there.</summary>
internal sealed class CameraOverride : IDisposable
{
    private readonly Transform view = Camera.Main!.Transform;
    private readonly ThirdPersonCamera? follow;
    private readonly SceneObject? page;
    private readonly Vector3 place;
    private readonly Quaternion turn;

    /// <param name="bare">Whether to hide the interface, which belongs to the player's own view.</param>
    public CameraOverride(Vector3 eye, Vector3 at, Vector3? up = null, bool bare = true)
    {
        (place, turn) = (view.Position, view.Rotation);
        follow = view.Get<ThirdPersonCamera>() is { Enabled: true } leading ? leading : null;
        if (bare && Find.First<RoguelikeHUD>().OrNull() is { } hud && hud.CanvasRect.Owner.ActiveSelf) page = hud.CanvasRect.Owner;
        if (follow != null) follow.Enabled = false;
        if (page != null) page.SetActive(false);
        view.Place(eye, up is { } top ? Rotations.Look(at - eye, top) : Rotations.Look(at - eye));
    }

    public void Dispose()
    {
        if (page != null) page.SetActive(true);
        if (view == null) return;
        view.Place(place, turn);
        if (follow != null) follow.Enabled = true;
    }
}
