namespace Roguelike.Hero;

/// <summary>The rules of the bow: how far it is drawn, which foes it reaches, and what an arrow does.</summary>
public static class BowShot
{
    /// <summary>Id of the boon that makes arrows hit giants critically.</summary>
    public const string EagleEye = "eagle_eye";

    public const float QuickDrawSeconds = .7f, FullDrawSeconds = 1.5f, RecoverySeconds = .4f;

    /// <summary>Metres that the bow reaches.</summary>
    public const float Range = 25;

    /// <summary>Metres a second at which arrows fly.</summary>
    public const float ArrowSpeed = 36;

    /// <summary>Degrees of the arc in which a held shot finds its target, when the draw begins and at full draw.</summary>
    public const float WideArc = 90, NarrowArc = 10;

    /// <summary>Factor for the bowman's speed while he draws.</summary>
    public const float MoveScale = .5f;

    /// <summary>Share of an arrow's damage that is left for its second victim.</summary>
    public const float PierceShare = .6f;

    /// <summary>Share of the screen at each edge in which a foe doesn't count as seen.</summary>
    public const float ScreenInset = .03f;

    /// <summary>Damage of a quick arrow as a share of a light blow.</summary>
    private const float QuickShare = .495f;

    /// <summary>Multiples of that damage that are added: by the draw, with its square, and once more at full draw.</summary>
    private const float DrawRise = 6.5f, FullDrawBonus = 1;

    /// <summary>Factor for a quick arrow's damage to a body with a mass of 1.</summary>
    private const float LightBodyReach = 2.1f;

    /// <summary>Metres and degrees behind the first victim within which an arrow flies on to another.</summary>
    private const float PierceReach = 6, PierceHalfAngle = 25;

    /// <summary>For each number of stacks of "Eagle Eye": the chance of a critical hit on a giant, and the factor for its damage.</summary>
    private static readonly float[] EagleChance = [0, .12f, .22f, .3f], EagleCritDamage = [1, 1.2f, 1.35f, 1.5f];

    /// <summary>Returns how far the bow is drawn: 0 up to a quick shot, 1 at full draw.</summary>
    /// <param name="speed">Factor for the hero's speed of attack.</param>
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

    /// <summary>Returns an arrow's damage before the factors for its victim.</summary>
    public static float Blow(float lightBlow, float drawT)
    {
        drawT = Math.Clamp(drawT, 0, 1);
        return (1 + DrawRise * drawT * drawT + (drawT >= 1 ? FullDrawBonus : 0))
            * WaveManager.Tuned(BalanceNumbers.ArrowShare, QuickShare) * lightBlow;
    }

    /// <summary>Returns the factor for a body's mass. Quick arrows are for light bodies; a full draw hurts all alike.</summary>
    /// <param name="versusGiants">The archer's factor for damage to giants.</param>
    public static float BodyScale(float mass, float drawT, float versusGiants) =>
        MathF.Max(versusGiants, Smooth.Mix(LightBodyReach / MathF.Max(mass, .1f), versusGiants, drawT));

    /// <summary>Whether a point of the picture is visible and not too close to the edge.</summary>
    public static bool OnScreen(Vector3 viewport, float inset) =>
        viewport.Z > 0 && viewport.X >= inset && viewport.X <= 1 - inset && viewport.Y >= inset && viewport.Y <= 1 - inset;

    /// <summary>
    /// Returns where a point appears in the picture of a hero whose player is on another machine: from 0 to 1 across and up, and its
    /// distance as Z.
    /// </summary>
    public static Vector3 OwnerViewport(Vector3 hero, float yaw, float pitch, Vector3 point)
    {
        // The tangent of half a view of 55 degrees. The shape of that player's screen isn't known, so it is assumed.
        const float halfView = .52056706f, aspect = 16f / 9;
        var seen = Vector3.Transform(point - hero - Vector3.UnitY * 1.5f, Quaternion.Conjugate(Rotations.Euler(pitch, yaw, 0)));
        var depth = seen.Z + ThirdPersonCamera.UsualDistance;
        return depth <= 0
            ? new(.5f, .5f, depth)
            : new(seen.X / 2 / (depth * halfView * aspect) + .5f, seen.Y / 2 / (depth * halfView) + .5f, depth);
    }

    /// <summary>Whether a body stands behind the first victim in the arrow's direction.</summary>
    public static bool InPierceLine(Vector3 shooter, Vector3 first, Vector3 candidate)
    {
        Vector3 toFirst = Ground.Flat(first - shooter), beyond = Ground.Flat(candidate - first);
        return toFirst.LengthSquared() > 1e-4f && beyond.LengthSquared() is > 1e-4f and <= PierceReach * PierceReach
            && Angles.Between(toFirst, beyond) <= PierceHalfAngle;
    }

    public static float EagleEyeChance(int stacks) => EagleChance[Math.Clamp(stacks, 0, 3)];

    public static float EagleEyeCritDamage(int stacks) => EagleCritDamage[Math.Clamp(stacks, 0, 3)];
}
