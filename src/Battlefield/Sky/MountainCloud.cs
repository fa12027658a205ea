namespace Battlefield.Sky;

/// <summary>A cloud that clings to a mountain.</summary>
/// <param name="Scale">1 at the highest peaks, less further down.</param>
public readonly record struct MountainCloud(Vector3 At, float Scale);
