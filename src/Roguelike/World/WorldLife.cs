namespace Roguelike.World;

/// <summary>The living world of a scene: plants, breakables, birds and mist belong to it.</summary>
public sealed partial class WorldLife : Component
{
    public void OnBrazierToppled(Brazier brazier, Vector3 spill) { }
}
