using System.Runtime.CompilerServices;

namespace Engine.Animation;

/// <summary>An animation: the poses of all bones at certain moments, interpolated in between.</summary>
/// <param name="seconds">Seconds that one round takes at its own pace.</param>
/// <param name="moments">From 0 to 1, ascending.</param>
/// <param name="poses">The poses of all bones at the first moment, then at the next, and so on.</param>
public sealed class AnimationClip(string name, float seconds, bool loops, float[] moments, BonePose[] poses)
{
    private readonly int bones = poses.Length / moments.Length;

    public string Name { get; } = name;

    public float Seconds { get; } = seconds;

    public bool Loops { get; } = loops;

    /// <summary>Writes the poses of all bones at a moment between 0 and 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Read(float progress, Span<BonePose> into)
    {
        progress = Loops ? progress - MathF.Floor(progress) : Math.Clamp(progress, 0, 1);
        int low = 0, high = moments.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (moments[middle] <= progress) low = middle;
            else high = middle;
        }
        var between = high > low ? Math.Clamp((progress - moments[low]) / (moments[high] - moments[low]), 0, 1) : 0;
        var from = poses.AsSpan(low * bones, bones);
        var to = poses.AsSpan(high * bones, bones);
        for (var bone = 0; bone < bones; bone++) into[bone] = BonePose.Between(from[bone], to[bone], between);
    }
}
