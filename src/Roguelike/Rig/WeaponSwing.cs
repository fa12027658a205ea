namespace Roguelike.Rig;

/// <summary>Swings a weapon that has no clip of its own.</summary>
public sealed class WeaponSwing : Component
{
    private Quaternion rest;
    private Routine? active;
    private TrailRenderer? trail;

    public void PlaySwing(float duration, bool flipped = false) => Begin(Light(duration, flipped ? -1 : 1));

    public void PlayHeavy(float duration) => Begin(Heavy(duration));

    public void SetTrail(bool emitting)
    {
        if (trail != null) trail.Emitting = emitting;
    }

    protected override void OnCreate()
    {
        rest = Transform.LocalRotation;
        trail = Owner.GetInChildren<TrailRenderer>();
        SetTrail(false);
    }

    private void Begin(IEnumerator<Wait> swing)
    {
        active?.Stop();
        Transform.LocalRotation = rest;
        active = Run(swing);
    }

    private IEnumerator<Wait> Light(float duration, int side)
    {
        Quaternion from = rest * Turns.Euler(-70, 40 * side, 0), to = rest * Turns.Euler(50, -50 * side, 0);
        SetTrail(true);
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.Delta)
        {
            Transform.LocalRotation = Quaternion.Slerp(from, to, Smooth.Ease(elapsed / duration));
            yield return Wait.Frame;
        }
        End();
    }

    private IEnumerator<Wait> Heavy(float duration)
    {
        const float windup = .65f;
        Quaternion raised = rest * Turns.Euler(-120, 0, 0), slammed = rest * Turns.Euler(70, 0, 0);
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.Delta)
        {
            var share = elapsed / duration;
            if (share >= windup) SetTrail(true);
            Transform.LocalRotation = share < windup
                ? Quaternion.Slerp(rest, raised, share / windup)
                : Quaternion.Slerp(raised, slammed, (share - windup) / (1 - windup));
            yield return Wait.Frame;
        }
        End();
    }

    private void End()
    {
        SetTrail(false);
        Transform.LocalRotation = rest;
        active = null;
    }
}
