namespace Roguelike.Hero;

/// <summary>Shakes the view and widens it for heavy blows, and zooms in while the hero aims.</summary>
public sealed partial class ThirdPersonCamera
{
    /// <summary>Shares of the field of view by which the camera zooms in as the hero aims: at first, and at full draw.</summary>
    private const float AimZoomStart = .03f, AimZoomFull = .11f;

    private Camera? view;
    private Eased fovPunch, aimZoom;
    private float shakeIntensity, baseFov = -1;
    private double shakeUntil;
    private Tremor tremor;

    public void Shake(float intensity, float duration)
    {
        shakeIntensity = MathF.Max(shakeIntensity, intensity);
        shakeUntil = Math.Max(shakeUntil, Clock.RealNow + duration);
    }

    public void PunchFov(float degrees)
    {
        if (degrees > fovPunch) fovPunch = degrees;
    }

    /// <summary>Returns by how far the camera is shaken from its place in this frame.</summary>
    private Vector3 Shaking()
    {
        var secondsLeft = (float)(shakeUntil - Clock.RealNow);
        if (secondsLeft <= 0) (shakeIntensity, tremor) = (0, default);
        return shakeIntensity == 0 ? default : new(tremor.After(Clock.RealDelta) * (Math.Clamp(secondsLeft / .3f, 0, 1) * shakeIntensity), 0);
    }

    private void Zoom()
    {
        if (view == null) view = Get<Camera>();
        if (view == null) return;
        if (baseFov < 0) baseFov = view.FieldOfView;
        fovPunch.Follow(0, .18f, Clock.RealDelta);
        var draw = Target!.AimDraw;
        var wanted = draw < 0 ? 0 : AimZoomStart + (AimZoomFull - AimZoomStart) * Smooth.Ease(draw);
        aimZoom.Follow(wanted, wanted > aimZoom ? .25f : .07f, Clock.RealDelta);
        view.FieldOfView = fovPunch + (baseFov + upright * UprightWiderDegrees) * (1 - aimZoom);
    }
}
