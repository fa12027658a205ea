using SharedKernel.Geometry;

namespace Domain.Combat.Projectiles;

/// <summary>Calculates where to aim at a moving target.</summary>
public static class ProjectileInterceptionPolicy
{
    /// <summary>Speeds and terms below this count as 0.</summary>
    private const double Negligible = .001;

    /// <summary>Returns the point where projectile and target meet, or the target's position if they never will.</summary>
    public static GroundTargetPoint Predict(
        GroundTargetPoint origin, GroundTargetPoint target, GroundTargetPoint velocity, double projectileSpeed)
    {
        var possible =
            origin.IsFinite && target.IsFinite && velocity.IsFinite && double.IsFinite(projectileSpeed)
            && projectileSpeed > Negligible;
        if (!possible) return target;
        var toTarget = new GroundTargetPoint(target.X - origin.X, target.Y - origin.Y, target.Z - origin.Z);
        // They meet after t seconds if |toTarget + velocity·t| = projectileSpeed·t. Squared, that is a quadratic equation.
        return EarliestMeeting(
            a: Dot(velocity, velocity) - projectileSpeed * projectileSpeed,
            b: 2 * Dot(toTarget, velocity),
            c: Dot(toTarget, toTarget)) is { } time
            ? new(target.X + time * velocity.X, target.Y + time * velocity.Y, target.Z + time * velocity.Z)
            : target;
    }

    /// <summary>Returns the first time after now at which a·t² + b·t + c is 0, or null when there is none.</summary>
    private static double? EarliestMeeting(double a, double b, double c)
    {
        if (Math.Abs(a) <= Negligible) return Math.Abs(b) > Negligible ? PositiveOrNull(-c / b) : null;
        var discriminant = b * b - 4 * a * c;
        if (discriminant < 0) return null;
        var root = Math.Sqrt(discriminant);
        var (first, second) = (PositiveOrNull((-b - root) / (2 * a)), PositiveOrNull((root - b) / (2 * a)));
        return second < first ? second : first ?? second;
    }

    private static double? PositiveOrNull(double time) => time > 0 ? time : null;

    private static double Dot(GroundTargetPoint a, GroundTargetPoint b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;
}
