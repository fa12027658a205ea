namespace Roguelike.Feel;

/// <summary>Numbers and words that float up from a hit.</summary>
public sealed partial class DamagePopup : Component
{
    public static void Spawn(Vector3 position, float amount, bool crit, bool hostileHit, bool bleed = false) { }

    public static void SpawnText(Vector3 position, string message, Colour colour, float characterSize) { }

    public static void Prewarm(int popups) { }
}
