using static Engine.Numerics.Smooth;

namespace Battlefield.Sky;

/// <summary>
/// What changes more slowly than dusk and dawn themselves: the sun is golden well before it sets, the sky stays blue well after, and
/// mist gathers late in the night and goes with the first warmth.
/// </summary>
/// <param name="Gold">How low and warm the sun seems in the evening.</param>
/// <param name="Rose">How low and warm the sun seems in the morning, which is paler.</param>
/// <param name="Afterglow">How much light the sky still has after sunset, or has again before sunrise.</param>
public readonly record struct Twilight(float Gold, float Rose, float Afterglow, float Mist)
{
    /// <param name="phase">Share of the cycle of day and night that has passed: the day lasts until .5, the night until 1.</param>
    public static Twilight At(float phase)
    {
        phase -= MathF.Floor(phase);
        return new(
            phase < .6f ? Step(.3f, .49f, phase) : 0,
            phase < .5f ? Step(.13f, .01f, phase) : Step(.97f, 1, phase),
            phase < .5f ? 0 : MathF.Max(Step(.62f, .51f, phase), Step(.9f, .985f, phase)),
            phase < .5f ? .5f * Step(.14f, .02f, phase)
                : MathF.Max(Step(.8f, .97f, phase) * (1 - .5f * Step(.97f, 1, phase)), .3f * Step(.5f, .56f, phase)));
    }
}
