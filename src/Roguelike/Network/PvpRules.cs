namespace Roguelike.Network;

/// <summary>What is different when heroes fight each other.</summary>
public static class PvpRules
{
    /// <summary>Nearer than this a hidden rival is glimpsed.</summary>
    public const float ShimmerRange = 3;

    /// <summary>All that a hero loses over time is never more than this share of his health in a second.</summary>
    private const float DotShare = .04f;

    public static float CapDot(float perSecond, float otherPerSecond, float maxHealth) =>
        Math.Clamp(perSecond, 0, MathF.Max(0, DotShare * maxHealth - MathF.Max(0, otherPerSecond)));

    public static bool ConcealedShown(float distance) => distance <= ShimmerRange;
}
