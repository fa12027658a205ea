using System.Numerics;

namespace Content.Armies.Effects;

/// <summary>A drop, a splinter or a puff of dust.</summary>
/// <param name="Speed">Metres a second in each direction.</param>
/// <param name="Life">Seconds for which it is visible.</param>
/// <param name="Ground">The height at which it comes to lie.</param>
internal record struct EffectParticle(Vector3 At, Vector3 Speed, Vector4 Colour, float Size, float Life, bool IsDust, float Ground)
{
    /// <summary>Seconds for which it is still visible.</summary>
    public float Left { get; private set; } = Life;

    public void Move(float seconds)
    {
        Left -= seconds;
        // Dust rises a little and is soon stopped by the air. Drops and splinters fall.
        Speed = (Speed + new Vector3(0, IsDust ? .2f : -9.8f, 0) * seconds) * MathF.Exp(-seconds * (IsDust ? 2.2f : .4f));
        At += Speed * seconds;
        if (At.Y < Ground) (At, Speed) = (At with { Y = Ground }, default);
    }
}
