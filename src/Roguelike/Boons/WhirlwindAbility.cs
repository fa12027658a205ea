namespace Roguelike.Boons;

/// <summary>A full turn with the blade held out.</summary>
public static partial class WhirlwindAbility
{
    public static float Multiple => WaveManager.Tuned("whirlwindLight", 3.5f);

    public static float BodyScale(CombatTargetComponent victim) =>
        victim.Get<UlmarGiant>() != null ? WaveManager.Tuned("whirlwindGiant", .3f) : 1;

    public static int Bleed(List<CombatTargetComponent> struck, float damage) => 0;
}
