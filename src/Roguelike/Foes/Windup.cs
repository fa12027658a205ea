namespace Roguelike.Foes;

/// <summary>Attacks that a foe winds up for, which decide the warning on the ground. Their numbers are sent to guests.</summary>
public enum Windup : byte
{
    Strike, Throw, Heave, Twist, Ring, Cone, Mark, Cry,
}
