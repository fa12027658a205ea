namespace Battlefield.View;

// Shakes the camera after blasts, even while time stands still. Its rig stays where it is.
public sealed partial class CameraMove
{
    private Routine? shaking;
    private Vector3 offset;

    public void Shake(float intensity, float duration)
    {
        if (!(intensity > 0) || !(duration > 0)) return;
        shaking?.Stop();
        shaking = Run(Tremble(intensity, duration));
    }

    private IEnumerator<Wait> Tremble(float intensity, float duration)
    {
        Tremor tremor = default;
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.RealDelta)
        {
            var at = tremor.After(Clock.RealDelta) * intensity * (1 - elapsed / duration);
            Displace(new(at.X, at.Y, 0));
            yield return Wait.Frame;
        }
        Displace(Vector3.Zero);
    }

    private void Displace(Vector3 next)
    {
        var place = eye.Transform;
        place.Position += Vector3.Transform(next - offset, place.Rotation);
        offset = next;
    }
}
