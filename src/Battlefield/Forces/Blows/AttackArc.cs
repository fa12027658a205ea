namespace Battlefield.Forces;

/// <summary>How far a sweep reaches, how wide it is in degrees, and how many it hits at most.</summary>
public readonly record struct AttackArc(float Range, float Angle, int MaxTargets);
