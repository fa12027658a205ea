namespace Roguelike.Maps;

/// <summary>A way out of an arena, or into one.</summary>
public partial class ArenaPassage : Component
{
    public bool Holds(Vector3 point) => false;

    /// <summary>How far along the way a point lies, 0 at the arena's rim and 1 at the end.</summary>
    public float Depth(Vector3 point) => 0;
}
