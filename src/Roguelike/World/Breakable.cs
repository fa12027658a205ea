namespace Roguelike.World;

/// <summary>A barrel, crate, jar or fence that bursts under a blow.</summary>
public sealed partial class Breakable : Component
{
    public static List<Breakable> Live { get; } = [];

    public void Break(Vector3 push, bool relay) { }

    /// <summary>How far a place is from it, seen from above.</summary>
    public float Gap(Vector3 point) => float.PositiveInfinity;
}
