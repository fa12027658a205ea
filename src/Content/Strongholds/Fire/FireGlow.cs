using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>The flickering light of a fire that burns for a while.</summary>
internal sealed class FireGlow : Component
{
    private Light glow = null!;
    private float brightest;
    private double until;

    /// <param name="at">Place of the light, relative to its parent.</param>
    /// <param name="range">Metres that the light reaches.</param>
    /// <param name="intensity">Greatest intensity of the light.</param>
    /// <param name="seconds">Seconds after which it has gone out.</param>
    public static void Light(Transform parent, Vector3 at, float range, float intensity, double seconds = double.PositiveInfinity)
    {
        var made = new SceneObject("Glow", parent).Add<FireGlow>();
        made.Transform.LocalPosition = at;
        (made.glow, made.brightest, made.until) = (made.Add<Light>(), intensity, Clock.Now + seconds);
        (made.glow.Colour, made.glow.Range) = (new(1, .55f, .22f), range);
    }

    /// <summary>Lets the light go out.</summary>
    /// <param name="after">Seconds after which nothing is left of it.</param>
    public void GoOut(float after) => until = Clock.Now + after;

    protected override void OnUpdate()
    {
        // Each place has a rhythm of its own.
        var rhythm = .37f * Transform.Position.X + .59f * Transform.Position.Z;
        glow.Intensity = brightest * float.Lerp(.7f, 1, Noise.Gradient(rhythm, (float)(9 * Clock.Now)))
            * (float)Math.Clamp(until - Clock.Now, 0, 1);
    }
}
