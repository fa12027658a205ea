namespace Roguelike.Feel;

/// <summary>
/// Lets a warning on the ground grow stronger, beat before the blow, and close a second shape over it by the moment of the blow.
/// Who strikes holds it while he does: when he falls or is knocked out of it, the warning goes with the blow.
/// </summary>
public sealed class DangerMarkerPulse : Component, IDisposable
{
    private const float Lingers = .1f, BeatsFrom = .66f, Above = -.002f;

    private Renderer? marker, closing;
    private Transform? follow;
    private float duration = 1, elapsed, pace = 1, closeFrom = 1;
    private bool lane, held;

    /// <summary>What it shows on every machine.</summary>
    public Danger? Shared { get; set; }

    /// <param name="follow">Whom the marker stays under and turns with.</param>
    /// <param name="closing">The shape that counts down.</param>
    /// <param name="closeFrom">How large that starts, as a share of the marker.</param>
    /// <param name="lane">Whether it runs along the marker instead of growing or shrinking onto it.</param>
    public void Configure(float lifetime, Transform? follow, Renderer? closing, float closeFrom, bool lane)
    {
        duration = MathF.Max(lifetime, .1f);
        marker = Get<Renderer>();
        (this.follow, this.closing, this.closeFrom, this.lane) = (follow, closing, closeFrom, lane);
    }

    /// <summary>
    /// The blow lands at another time than was said: what closes over the warning slows down or hurries, so as to be there. As long as
    /// this is said in every frame, the warning stays: a guest may hear only after that time that the blow is held up.
    /// </summary>
    public void CloseBy(double time)
    {
        held = true;
        if (elapsed < duration && time > Clock.Now) pace = (duration - elapsed) / (float)(time - Clock.Now);
    }

    public void Dispose()
    {
        if (this == null) return;
        if (Shared is { } danger) RoguelikeNetworkManager.Host?.Send(new CoopFx.DangerMessage(danger.Over(), 0));
        Owner.Destroy();
    }

    /// <summary>Lies flat, with the top of its picture toward a direction over the ground.</summary>
    internal static Quaternion Lying(Vector3 forward)
    {
        forward.Y = 0;
        var way = forward.LengthSquared() < .01f ? Vector3.UnitZ : forward;
        return Turns.Look(way) * Turns.About(Vector3.UnitX, 90);
    }

    protected override void OnUpdate()
    {
        elapsed += Clock.Delta * pace;
        if (held) elapsed = MathF.Min(elapsed, duration);
        held = false;
        if (elapsed >= duration + Lingers)
        {
            Owner.Destroy();
            return;
        }
        if (follow != null) Follow(follow);
        var share = Math.Clamp(elapsed / duration, 0, 1);
        var beat = share > BeatsFrom ? .75f + .25f * MathF.Sin(28 * elapsed) : 1;
        Show(marker, (.18f + .42f * share * share) * beat);
        if (closing == null) return;
        var size = closeFrom + (1 - closeFrom) * share;
        closing.Transform.LocalScale = lane ? new(1, MathF.Max(size, .001f), 1) : new(size);
        if (lane) closing.Transform.LocalPosition = new(0, size / 2 - .5f, Above);
        Show(closing, elapsed >= duration ? .95f : .35f + .45f * share);
    }

    private static void Show(Renderer? card, float alpha)
    {
        if (card != null && card.Material is { } material) material.Colour = material.Colour with { A = alpha };
    }

    private void Follow(Transform body)
    {
        Transform.Position = body.Position with { Y = Transform.Position.Y };
        var facing = Ground.Flat(body.Forward);
        if (facing.LengthSquared() > .01f) Transform.Rotation = Lying(facing);
    }
}
