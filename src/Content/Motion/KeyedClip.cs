using Content.Rigging;

namespace Content.Motion;

/// <summary>A clip made of key stances.</summary>
/// <param name="Lead">Share of the clip by which the trunk is ahead of head, hands and feet, so that the weapon follows the body.</param>
public sealed record KeyedClip(string Name, float Seconds, bool Loops, float Lead, params Key[] Keys) : Clip(Name, Seconds, Loops)
{
    private const int FramesPerKey = 8;

    public override float[] Frames =>
        [.. Keys.SkipLast(1).SelectMany((key, i) => Enumerable.Range(0, FramesPerKey)
            .Select(frame => float.Lerp(key.At, Keys[i + 1].At, (float)frame / FramesPerKey))), Keys[^1].At];

    /// <summary>Returns the moment of a clip's first beat of a kind, or null if it has none.</summary>
    public float? TimeOf(Beat beat) => Keys.Any(key => key.Beat == beat) ? Keys.First(key => key.Beat == beat).At : null;

    public override Func<float, Posture> On(Skeleton body)
    {
        var curve = new PostureCurve(Keys, Loops, body);
        return moment => curve.At(moment + Lead, moment);
    }
}
