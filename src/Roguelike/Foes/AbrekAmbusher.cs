namespace Roguelike.Foes;

/// <summary>The one who waits in hiding. There is never more than one.</summary>
public sealed partial class AbrekAmbusher : Component
{
    /// <summary>Whom he was pouncing on when he fell, and who felled him.</summary>
    public static event Action<PlayerController, CombatTargetComponent?>? Slain;

    public static bool Forced { get; set; }

    public static void Haunt(WaveManager waves, int wave, Template body, Func<Vector3> spot, float health, float damageScale) { }

    public static bool HoldsOffKin(CombatTargetComponent? target) => false;

    public static bool PounceLandingOn(PlayerController hero) => false;

    internal static void TellSlain(PlayerController prey, CombatTargetComponent? slayer) => Slain?.Invoke(prey, slayer);
}
