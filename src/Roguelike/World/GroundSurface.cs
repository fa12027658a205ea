namespace Roguelike.World;

/// <summary>What a foot stands on.</summary>
public static partial class GroundSurface
{
    public enum Surface
    {
        Grass, Dirt, Stone, Wood, Water,
    }

    public static Surface At(Vector3 foot) => Surface.Grass;
}
