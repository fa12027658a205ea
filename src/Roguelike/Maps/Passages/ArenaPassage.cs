namespace Roguelike.Maps;

/// <summary>
/// A gorge between two arenas. Its origin is the mouth at the arena's rim, and it leads forward. It tells whether a point lies inside,
/// and how deep.
/// </summary>
public partial class ArenaPassage : Component
{
    private static List<ArenaPassage> all = [];

    /// <summary>The passages of the arena that the party is in.</summary>
    public static IReadOnlyList<ArenaPassage> All => all;

    public PassageSpot Spot { get; private set; }

    public Vector3 Mouth => Transform.Position;

    public Vector3 Out => Transform.Forward;

    public Vector3 Threshold => Mouth + PassageLayout.Length / 2 * Out;

    protected Collider? EndCap { get; private set; }

    public bool Holds(Vector3 point)
    {
        var at = Transform.PointToLocal(point);
        return MathF.Abs(at.X) < 2.9f && at.Z is > -.3f and < 14.3f;
    }

    /// <summary>Returns how far along the gorge a point lies: 0 at the mouth, 1 at the end, below 0 or above 1 outside.</summary>
    public float Depth(Vector3 point) => Vector3.Dot(point - Mouth, Out) / PassageLayout.Length;

    /// <summary>Whether a point lies in the gorge or just in front of its mouth, at most this far from its middle line.</summary>
    public bool InCorridor(Vector3 point, float halfWidth)
    {
        var at = Transform.PointToLocal(point);
        return MathF.Abs(at.X) <= halfWidth && at.Z is >= -2 and <= 14.3f;
    }

    internal static void Replace(IEnumerable<ArenaPassage> passages) => all = [.. passages];
}
