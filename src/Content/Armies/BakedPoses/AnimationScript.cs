using Engine.Animation;

namespace Content.Armies.BakedPoses;

/// <summary>An act whose poses are to be computed.</summary>
/// <param name="Pose">Writes the pose of all bones at a moment from 0 to 1.</param>
public sealed record AnimationScript(FighterAct Act, float Seconds, int Rows, bool Loops, PoseAt Pose, float Speed = 0);

public delegate void PoseAt(float share, Span<BonePose> bones);
