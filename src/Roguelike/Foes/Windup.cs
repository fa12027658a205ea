namespace Roguelike.Foes;

/// <summary>
/// Attacks that a foe winds up for. With giants they decide the warning on the ground: a sector for a strike, a lane for a heaved millstone,
/// a circle for a twist or a ring, a cone, or a small mark. A throw warns where it lands, a cry not at all. Their numbers are sent to guests.
/// </summary>
public enum Windup : byte
{
    Strike, Throw, Heave, Twist, Ring, Cone, Mark, Cry,
}
