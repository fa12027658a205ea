namespace Roguelike.Feel;

/// <summary>
/// A warning on the ground that grows stronger and pulses before the blow, while a second shape closes over it. The attacker holds the
/// warning as long as he strikes, so it disappears with his blow when he falls or is interrupted.
/// </summary>
public sealed class DangerMarkerPulse : Component, IDisposable
{
    /// <summary>Metres along its own axis by which the second shape lies in front of the warning.</summary>
    internal const float ClosingGap = -.002f;

    /// <summary>Seconds for which the warning stays after the blow.</summary>
    private const float LingerSeconds = .1f;

    /// <summary>Share of the time until the blow after which the warning pulses.</summary>
    private const float PulseStartShare = .66f;

    private Renderer? marker, closing;
    private Transform? follow;

    /// <summary>Seconds until the blow as they were planned, and those of them that are over.</summary>
    private float duration = 1, elapsed;

    /// <summary>Speed at which these seconds pass until the blow, since it may land earlier or later than planned.</summary>
    private float timeScale = 1;

    private float closeFrom = 1;
    private bool lane;

    /// <summary>Whether <see cref="SetStrikeTime"/> has been called since the last frame, so that the warning doesn't end yet.</summary>
    private bool held;

    /// <summary>The area as other machines know it. They also learn when the warning ends.</summary>
    public Danger? SharedDanger { get; set; }

    /// <param name="follow">Body that the warning stays under and turns with.</param>
    /// <param name="closing">Second shape, which covers the warning by the time of the blow.</param>
    /// <param name="closeFrom">Size at which that shape begins, as a share of the warning.</param>
    /// <param name="lane">Whether that shape runs along the warning instead of growing or shrinking onto it.</param>
    public void Configure(float lifetime, Transform? follow, Renderer? closing, float closeFrom, bool lane)
    {
        duration = MathF.Max(lifetime, .1f);
        marker = Get<Renderer>();
        (this.follow, this.closing, this.closeFrom, this.lane) = (follow, closing, closeFrom, lane);
    }

    /// <summary>
    /// Has the second shape close by another time than planned, since the blow lands earlier or later. While this is called in every
    /// frame, the warning also stays: a guest may learn of a delay only after the planned time.
    /// </summary>
    public void SetStrikeTime(double time)
    {
        held = true;
        if (elapsed < duration && time > Clock.Now) timeScale = (duration - elapsed) / (float)(time - Clock.Now);
    }

    public void Dispose()
    {
        if (this == null) return;
        if (SharedDanger is { } danger) RoguelikeNetworkManager.Host?.Send(new CoopFx.DangerMessage(danger.Over(), 0));
        Owner.Destroy();
    }

    /// <summary>Returns the rotation of a picture that lies flat, with its top toward the direction.</summary>
    internal static Quaternion FlatRotation(Vector3 forward)
    {
        forward.Y = 0;
        var direction = forward.LengthSquared() < .01f ? Vector3.UnitZ : forward;
        return Rotations.Look(direction) * Rotations.About(Vector3.UnitX, 90);
    }

    protected override void OnUpdate()
    {
        elapsed += Clock.Delta * (elapsed < duration ? timeScale : 1);
        if (held) elapsed = MathF.Min(elapsed, duration);
        held = false;
        if (elapsed >= duration + LingerSeconds)
        {
            Owner.Destroy();
            return;
        }
        if (follow != null) Follow(follow);
        var progress = Math.Clamp(elapsed / duration, 0, 1);
        var pulse = progress > PulseStartShare ? .75f + .25f * MathF.Sin(28 * elapsed) : 1;
        Show(marker, (.18f + .42f * progress * progress) * pulse);
        if (closing == null) return;
        var size = closeFrom + (1 - closeFrom) * progress;
        closing.Transform.LocalScale = lane ? new(1, MathF.Max(size, .001f), 1) : new(size);
        if (lane) closing.Transform.LocalPosition = new(0, size / 2 - .5f, ClosingGap);
        Show(closing, elapsed >= duration ? .95f : .35f + .45f * progress);
    }

    private static void Show(Renderer? shape, float alpha)
    {
        if (shape != null && shape.Material is { } material) material.Colour = material.Colour with { A = alpha };
    }

    private void Follow(Transform body)
    {
        Transform.Position = body.Position with { Y = Transform.Position.Y };
        var facing = Ground.Flat(body.Forward);
        if (facing.LengthSquared() > .01f) Transform.Rotation = FlatRotation(facing);
    }
}
