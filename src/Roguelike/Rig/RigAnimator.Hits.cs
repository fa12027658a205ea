namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Seconds in which a body that is hit gives way, and in which it recovers.</summary>
    private const float HitContactSeconds = .12f, HitRecoverSeconds = .26f;

    /// <summary>Sideways part of a blow's direction, from 0 to 1, above which it counts as a blow from the side.</summary>
    private const float SideHitAcross = .6f;

    /// <summary>Seconds of a push without and with a shield.</summary>
    private const float ShoveSeconds = .3f, BashSeconds = .5f;

    /// <summary>Game time of something that hasn't happened yet.</summary>
    private const float Never = -99;

    private WoundWatch wounds;

    /// <summary>Length and strength of the last blow's jolt.</summary>
    private float recoilSeconds = .3f, recoilDegrees;

    /// <summary>Game time at which that jolt began.</summary>
    private double recoilAt = Never;

    /// <summary>Game time of a hit whose clip waits until it is known where the blow came from.</summary>
    private double hitPendingAt = Never;

    private double shoveUntil;

    /// <summary>Whether the body isn't shaken when it loses health.</summary>
    public bool ShrugsOffHits { get; set; }

    /// <summary>How far the body pushes forward with its guard, from 0 to 1.</summary>
    public float ShoveReach
    {
        get
        {
            var timeLeft = (float)(shoveUntil - Clock.Now) / (carriedShield ? BashSeconds : ShoveSeconds);
            if (timeLeft is <= 0 or >= 1) return 0;
            // The time left falls from 1 to 0: the body pushes forward, a shield stays there for a moment, and the body comes back.
            return Smooth.Ease(carriedShield
                ? timeLeft > .7f ? (1 - timeLeft) / .3f : timeLeft > .45f ? 1 : timeLeft / .45f
                : timeLeft > .67f ? (1 - timeLeft) / .33f : timeLeft / .67f);
        }
    }

    public void GuardShove()
    {
        Cued?.Invoke(new(CueKind.Shove));
        shoveUntil = Clock.Now + (carriedShield ? BashSeconds : ShoveSeconds);
    }

    /// <param name="degrees">How far the blow bends or rocks the body.</param>
    public void Stagger(float seconds, float degrees) => Stagger(seconds, degrees, replayed: false);

    private void Stagger(float seconds, float degrees, bool replayed)
    {
        if (!replayed) joltBefore = jolt;
        (recoilAt, recoilDegrees, recoilSeconds) = (Clock.Now, degrees, MathF.Max(seconds, .1f));
        var flinch = profile.Pose(Action.Hit);
        if (!Ready || Current != Action.None || flinch.State is null) return;
        // A walking body only gives way if the clip can leave the legs alone.
        if (moving && !(flinch.Overlay && animator!.LayerCount > UpperLayer)) return;
        var sinceBlow = knockback != null ? (float)(Clock.Now - knockback.LastHitTime) : float.PositiveInfinity;
        if (profile is { HitRecoil: > 0, SideHits: null } && !replayed && sinceBlow > .05f)
        {
            // The push that tells where the blow came from may still follow in this frame.
            hitPendingAt = Clock.Now;
            return;
        }
        var sideways = sinceBlow <= .3f ? Vector3.Dot(knockback!.LastHitDirection, Transform.Right) : 0;
        if (MathF.Abs(sideways) > SideHitAcross)
        {
            if (profile.SideHits is { } sides) flinch = AnimationRigs.SideHit(sides[sideways > 0 ? 0 : 1]);
            else if (profile.HitRecoil > 0) return;
        }
        Cued?.Invoke(new(CueKind.Strike, Action.Hit, HitContactSeconds, HitRecoverSeconds));
        Strike(Action.Hit, flinch, HitContactSeconds, HitRecoverSeconds);
    }

    private void PlayPendingHit()
    {
        if (hitPendingAt < 0 || Clock.Now <= hitPendingAt) return;
        var startedAt = Math.Max(hitPendingAt, Clock.Now - Clock.Delta);
        hitPendingAt = Never;
        Stagger(recoilSeconds, recoilDegrees, replayed: true);
        recoilAt = startedAt;
    }

    private void HandleHealthChanged(float now)
    {
        var loss = wounds.Look(health!);
        if (now <= 0 || loss < .01f || ShrugsOffHits) return;
        // A body whose back bends is shaken harder by a wound that costs a tenth of its health or more.
        if (profile.HitRecoil <= 0) Stagger(.32f, 18);
        else if (loss / MathF.Max(health!.MaxHealth, 1) >= .1f) Stagger(.45f, profile.HitRecoil * 1.4f);
        else Stagger(.32f, profile.HitRecoil);
    }
}
