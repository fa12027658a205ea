using Content.Rigging;

namespace Content.Motion;

/// <summary>A clip made of key stances.</summary>
/// <param name="Lead">How much of the clip the trunk is ahead of head, hands and feet: the body leads, the weapon
/// follows.</param>
public sealed record KeyedClip(string Name, float Seconds, bool Loops, float Lead, params Key[] Keys) : Clip(Name, Seconds, Loops)
{
    private const int FramesPerKey = 8;

    public override float[] Frames =>
        [.. Keys.SkipLast(1).SelectMany((key, i) => Enumerable.Range(0, FramesPerKey)
            .Select(frame => float.Lerp(key.At, Keys[i + 1].At, (float)frame / FramesPerKey))), Keys[^1].At];

    /// <summary>When the clip reaches a beat, if it has one of that kind.</summary>
    public float? When(Beat beat) => Keys.Any(key => key.Beat == beat) ? Keys.First(key => key.Beat == beat).At : null;

    public override Func<float, Posture> On(Skeleton body)
    {
        var curve = new PostureCurve(Keys, Loops, body);
        return share => curve.At(share + Lead, share);
    }
}
