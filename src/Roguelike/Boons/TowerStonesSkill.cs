namespace Roguelike.Boons;

/// <summary>Gathers stones from the fallen.</summary>
public sealed partial class TowerStonesSkill : Component
{
    public int Gathered => 0;
}
