namespace Roguelike.Boons;

/// <summary>Draws what a chest offers.</summary>
public static partial class BoonDraw
{
    public static void ResetRun(int seed) { }

    public static List<BoonDefinition> Draw(PlayerController hero, int count, bool golden, bool rareFloor) => [];

    public static void BumpNextOffer() { }
}
