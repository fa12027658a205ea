namespace Roguelike.World;

/// <summary>The living world of a scene: plants, breakables, birds and mist belong to it.</summary>
public sealed partial class WorldLife : Component
{
    /// <summary>An arena stands: whatever lives there belongs to it from now on.</summary>
    public static void OnArenaBuilt(int wave, ArenaMap? map, Transform? centre, float radius, Vector3 entrance, Transform root) { }

    public static void OnBrazierToppled(Vector3 brazier, Vector3 spill) { }
}
