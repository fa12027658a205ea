namespace Roguelike.Network;

/// <summary>The free-for-all between heroes. None runs while one plays alone.</summary>
public sealed partial class PvpMatch : Component
{
    public static PvpMatch? Current => null;

    public static bool Active => false;

    /// <summary>The hero through whom this screen looks at the match.</summary>
    public static PlayerController? Viewer => null;

    public static float HealScale => 1;

    public static bool Allows(CombatTargetComponent? attacker, CombatTargetComponent target) => true;

    public static void Striking(CombatTargetComponent? attacker, CombatTargetComponent target) { }

    public static void Struck(float dealt) { }

    public static bool TakesKnockback(CombatTargetComponent target) => true;

    public static bool Hinder(CombatTargetComponent attacker, CombatTargetComponent target, float scale, float seconds, string what) => false;

    public static new string Name(SceneObject? body) => body != null ? body.Name : "nobody";
}
