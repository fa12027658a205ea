namespace Roguelike.Foes;

/// <summary>A kinsman who fights at the hero's side.</summary>
public sealed partial class AllyFollower : Component
{
    public static float AggroScale => WaveManager.Tuned("kinTank", 1) >= .5f ? WaveManager.Tuned("kinAggro", .6f) : 1;

    public PlayerController? Hero { get; private set; }

    public bool IsDowned => false;

    public int CoatIndex { get; set; }

    public void Initialize(PlayerController? leader, Vector3 offset, float flankAngle) => Hero = leader;

    public void BoostDamage(float multiplier) { }

    public void BoostSpeed(float multiplier) { }

    public void BoostVitality(float extraHealth) { }

    public void ReviveIfDowned() { }

    public void Charge(CombatTargetComponent target, float seconds) { }
}
