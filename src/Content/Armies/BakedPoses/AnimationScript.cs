using Engine.Animation;

namespace Content.Armies.BakedPoses;

/// <summary>An act whose poses are to be computed.</summary>
/// <param name="Rows">Number of poses to be stored, at equal intervals.</param>
/// <param name="Pose">Writes the pose of all bones at a moment from 0 to 1.</param>
/// <param name="Speed">Metres a second over the ground, for gaits; 0 for all other acts.</param>
public sealed record AnimationScript(FighterAct Act, float Seconds, int Rows, bool Loops, PoseAt Pose, float Speed = 0);

public delegate void PoseAt(float share, Span<BonePose> bones);
