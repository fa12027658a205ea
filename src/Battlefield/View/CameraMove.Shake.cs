namespace Battlefield.View;

// Shakes the camera after blasts, even while time stands still. Its rig stays where it is.
public sealed partial class CameraMove
{
    private Routine? shaking;
    private Vector3 shakeOffset;

    public void Shake(float intensity, float duration)
    {
        if (!(intensity > 0) || !(duration > 0)) return;
        shaking?.Stop();
        shaking = Run(ShakeSteps(intensity, duration));
    }

    private IEnumerator<Wait> ShakeSteps(float intensity, float duration)
    {
        Tremor tremor = default;
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.RealDelta)
        {
            var at = tremor.After(Clock.RealDelta) * intensity * (1 - elapsed / duration);
            SetShakeOffset(new(at.X, at.Y, 0));
            yield return Wait.Frame;
        }
        SetShakeOffset(Vector3.Zero);
    }

    private void SetShakeOffset(Vector3 next)
    {
        var place = camera.Transform;
        place.Position += Vector3.Transform(next - shakeOffset, place.Rotation);
        shakeOffset = next;
    }
}
