namespace Roguelike.Maps;

/// <summary>A way out of an arena, or into one.</summary>
public partial class ArenaPassage : Component
{
    public static IReadOnlyList<ArenaPassage> Live => [];

    /// <summary>Where it leaves the arena, and the way it goes from there.</summary>
    public Vector3 Mouth => default;

    public Vector3 Out => Vector3.UnitZ;

    public bool Holds(Vector3 point) => false;

    /// <summary>How far along the way a point lies, 0 at the arena's rim and 1 at the end.</summary>
    public float Depth(Vector3 point) => 0;

    /// <summary>Whether a point lies between its walls, with so much to spare.</summary>
    public bool Corridor(Vector3 point, float margin) => false;
}
