namespace Roguelike.Feel;

/// <summary>A standing fire basket that can be knocked over.</summary>
public sealed partial class Brazier : Component
{
    public static int ToppleNear(Vector3 impact, float radius) => 0;

    public static void ToppleAt(Vector3 point) { }

    public static Brazier? NearestStanding(Vector3 from, float maxRange) => null;
}
