namespace Roguelike.Foes;

/// <summary>What a foe raises his arm for. What a player sees on the ground depends on it, on every machine: the numbers travel.</summary>
public enum Windup : byte
{
    Strike, Throw, Heave, Twist, Ring, Cone, Mark, Cry,
}
