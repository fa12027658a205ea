namespace Roguelike.Hero;

/// <summary>A wound that goes on bleeding.</summary>
[OnlyOne]
public sealed partial class BleedEffect : Component
{
    public static bool Spreads { get; set; }

    public static void Apply(CombatTargetComponent? victim, float damagePerSecond, float seconds) { }

    public static float PerSecondOn(SceneObject? body) => 0;
}
