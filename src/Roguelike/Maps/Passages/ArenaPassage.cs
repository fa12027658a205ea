namespace Roguelike.Maps;

/// <summary>
/// A gorge between two arenas. Its origin is the mouth at the arena's rim, and it leads forward. It tells whether a point lies inside,
/// and how deep.
/// </summary>
public partial class ArenaPassage : Component
{
    /// <summary>Metres from the gorge's middle line to its walls.</summary>
    private const float InnerHalfWidth = 2.9f;

    /// <summary>Metres from the gorge's middle line within which walkers before the mouth can go straight in.</summary>
    private const float ApproachHalfWidth = 1.8f;

    private static List<ArenaPassage> all = [];

    /// <summary>Metres from the mouth up to which a body counts as inside.</summary>
    private float innerEnd = PassageLayout.Length + .3f;

    /// <summary>The passages of the arena that the party is in.</summary>
    public static IReadOnlyList<ArenaPassage> All => all;

    public PassageSpot Spot { get; private set; }

    public Vector3 Mouth => Transform.Position;

    public Vector3 Out => Transform.Forward;

    /// <summary>Middle of the gorge. The first hero who passes it takes the party along.</summary>
    public Vector3 Threshold => Mouth + PassageLayout.Length / 2 * Out;

    protected Collider? EndCap { get; private set; }

    /// <summary>
    /// Returns the offset to where a walker must go first to get to a place. If only one of both lies in a gorge, this is the gorge's mouth.
    /// </summary>
    public static Vector3 WayTo(Vector3 from, Vector3 offset)
    {
        foreach (var passage in all)
        {
            var leaves = passage.IsOnWay(from);
            if (leaves == passage.IsOnWay(from + offset)) continue;
            // A walker turns aside as soon as he has come out. From further on, his straight way could lead back before the mouth.
            var aside = leaves && passage.Depth(from) < .05f ? Math.Clamp(passage.Transform.PointToLocal(from + offset).X, -3, 3) : 0;
            return (passage.Transform.PointToWorld(new(aside, 0, leaves ? -3 : -1)) - from) with { Y = 0 };
        }
        return offset;
    }

    /// <summary>
    /// Returns a place beside somebody. If he stands in a gorge and the place lies in its rocks, this is the nearest one between them.
    /// </summary>
    public static Vector3 Beside(Vector3 somebody, Vector3 place)
    {
        const float room = PassageLayout.HalfWidth - .5f;
        foreach (var passage in all)
        {
            if (!passage.Holds(somebody)) continue;
            var local = passage.Transform.PointToLocal(place);
            if (local.Z > 0) local = local with { X = Math.Clamp(local.X, -room, room), Z = MathF.Min(local.Z, passage.innerEnd - 2) };
            return passage.Transform.PointToWorld(local);
        }
        return place;
    }

    /// <summary>Whether a point lies in any gorge of the arena, between its walls.</summary>
    public static bool IsInAny(Vector3 point)
    {
        foreach (var passage in all)
            if (passage.Holds(point)) return true;
        return false;
    }

    /// <summary>Whether a point lies in the gorge, between its walls.</summary>
    public bool Holds(Vector3 point)
    {
        var local = Transform.PointToLocal(point);
        return MathF.Abs(local.X) < InnerHalfWidth && local.Z > -.3f && local.Z < innerEnd;
    }

    /// <summary>Returns how far along the gorge a point lies: 0 at the mouth, 1 at the end, below 0 or above 1 outside.</summary>
    public float Depth(Vector3 point) => Vector3.Dot(point - Mouth, Out) / PassageLayout.Length;

    /// <summary>Whether a point lies in the gorge or just in front of its mouth, at most this far from its middle line.</summary>
    public bool InCorridor(Vector3 point, float halfWidth)
    {
        var local = Transform.PointToLocal(point);
        return MathF.Abs(local.X) <= halfWidth && local.Z >= -2 && local.Z <= innerEnd;
    }

    /// <summary>Counts the gorge that this one continues as a part of it, up to the gate through which the party came.</summary>
    internal void JoinWayBack() => innerEnd += PassageLayout.Length;

    internal static void Replace(IEnumerable<ArenaPassage> passages) => all = [.. passages];

    /// <summary>Whether a point lies in the gorge, or so close before the middle of its mouth that rocks block no straight way in.</summary>
    private bool IsOnWay(Vector3 point) =>
        InCorridor(point, Depth(point) < 0 ? ApproachHalfWidth : InnerHalfWidth);
}
