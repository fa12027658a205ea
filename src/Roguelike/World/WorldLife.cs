namespace Roguelike.World;

/// <summary>The living world of a scene: plants, breakables, birds and mist belong to it.</summary>
public sealed partial class WorldLife : Component
{
    public static void OnBrazierToppled(Vector3 brazier, Vector3 spill) { }
}
