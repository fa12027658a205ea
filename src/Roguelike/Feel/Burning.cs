namespace Roguelike.Feel;

/// <summary>Fire on a body: it hurts, spreads and goes out.</summary>
[OnlyOne]
public sealed partial class Burning : Component
{
    public bool IsBurning => false;

    public static float PerSecondOn(SceneObject? body) => 0;

    public static void Ignite(CombatTargetComponent victim, float perSecond, float seconds) { }

    public static void ShowOn(CombatTargetComponent victim, float seconds) { }

    public static SceneObject? MakeFlame(Transform parent, float width, float height, int count) => null;

    public static ParticleSystem? MakeSparks(Transform parent, float length) => null;
}
