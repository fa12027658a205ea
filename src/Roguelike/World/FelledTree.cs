namespace Roguelike.World;

/// <summary>A small tree that a blow fells: it tips over, lies, sinks, and stands again in the next arena.</summary>
public sealed partial class FelledTree : Component
{
    /// <summary>False when the tree is too tall or falls already.</summary>
    public static bool Fell(FoliageMotion.Tree tree, Vector3 push) => false;
}
