namespace Roguelike.Hero;

/// <summary>The rules of the bow: how far it is drawn, which foes it reaches, and what an arrow does.</summary>
public static class BowShot
{
    public const string EagleEye = "eagle_eye";

    public const float QuickDrawSeconds = .7f, FullDrawSeconds = 1.5f, RecoverySeconds = .4f, Range = 25, ArrowSpeed = 36,
        MoveScale = .5f, PierceShare = .6f, ScreenInset = .03f;

    private const float QuickShare = .495f, DrawRise = 6.5f, FullDrawBonus = 1, WideArc = 90, NarrowArc = 10, LightBodyReach = 2.1f,
        PierceReach = 6, PierceHalfAngle = 25;

    private static readonly float[] EagleChance = [0, .12f, .22f, .3f], EagleCritDamage = [1, 1.2f, 1.35f, 1.5f];

    public static float DrawT(float drawnSeconds, float speed) =>
        Math.Clamp((drawnSeconds * speed - QuickDrawSeconds) / (FullDrawSeconds - QuickDrawSeconds), 0, 1);

    public static float ArcDegrees(float drawT) => Smooth.Mix(WideArc, NarrowArc, drawT);

    /// <summary>Whether any part of a body lies in the arc.</summary>
    public static bool InArc(Vector3 from, float centreYaw, float arcDegrees, Vector3 candidate, float bodyRadius)
    {
        var offset = Ground.Flat(candidate - from);
        var distance = offset.Length();
        if (distance <= MathF.Max(bodyRadius, .01f)) return true;
        var halfWidth = MathF.Asin(Math.Clamp(bodyRadius / distance, 0, 1)) * Angles.ToDegrees;
        return MathF.Abs(Angles.Shortest(centreYaw, Ground.Yaw(offset))) - halfWidth <= arcDegrees / 2;
    }

    public static float Blow(float lightBlow, float drawT)
    {
        drawT = Math.Clamp(drawT, 0, 1);
        return (1 + DrawRise * drawT * drawT + (drawT >= 1 ? FullDrawBonus : 0))
            * WaveManager.Tuned(BalanceNumbers.ArrowShare, QuickShare) * lightBlow;
    }

    /// <summary>Returns the factor for a body's mass. Quick arrows are for light bodies; a full draw hurts all alike.</summary>
    public static float BodyScale(float mass, float drawT) => BodyScale(mass, drawT, WaveManager.Tuned(BalanceNumbers.ArrowGiant, 1.2f));

    public static float BodyScale(float mass, float drawT, float floor) =>
        MathF.Max(floor, Smooth.Mix(LightBodyReach / MathF.Max(mass, .1f), floor, drawT));

    public static bool OnScreen(Vector3 viewport, float inset) =>
        viewport.Z > 0 && viewport.X >= inset && viewport.X <= 1 - inset && viewport.Y >= inset && viewport.Y <= 1 - inset;

    /// <summary>Returns where a point appears in the picture of a hero whose player is on another machine.</summary>
    public static Vector3 OwnerViewport(Vector3 hero, float yaw, float pitch, Vector3 point)
    {
        const float back = 7, halfView = .52056706f, aspect = 16f / 9;
        var seen = Vector3.Transform(point - hero - Vector3.UnitY * 1.5f, Quaternion.Conjugate(Rotations.Euler(pitch, yaw, 0)));
        var depth = seen.Z + back;
        return depth <= 0
            ? new(.5f, .5f, depth)
            : new(seen.X / 2 / (depth * halfView * aspect) + .5f, seen.Y / 2 / (depth * halfView) + .5f, depth);
    }

    /// <summary>Whether a body stands behind the first victim in the arrow's direction.</summary>
    public static bool InPierceLine(Vector3 shooter, Vector3 first, Vector3 candidate)
    {
        Vector3 line = Ground.Flat(first - shooter), beyond = Ground.Flat(candidate - first);
        return line.LengthSquared() > 1e-4f && beyond.LengthSquared() is > 1e-4f and <= PierceReach * PierceReach
            && Angles.Between(line, beyond) <= PierceHalfAngle;
    }

    public static float EagleEyeChance(int stacks) => EagleChance[Math.Clamp(stacks, 0, 3)];

    public static float EagleEyeCritDamage(int stacks) => EagleCritDamage[Math.Clamp(stacks, 0, 3)];
}
