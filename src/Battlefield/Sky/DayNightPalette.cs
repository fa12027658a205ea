using Domain.Match.DayNight;

namespace Battlefield.Sky;

/// <summary>Calculates the light for each time of day: day for half a cycle, then night, with a short dusk and a short dawn.</summary>
public static class DayNightPalette
{
    public const float TransitionFraction = (float)(DayNightCycle.TransitionSeconds / DayNightCycle.CycleSeconds);

    /// <summary>Degrees by which the light of sun or moon leans to either side of its resting direction.</summary>
    public const float Lean = 15.7f;

    public static readonly Colour DayKey = new(1, .93f, .76f), DayAmbient = new(.30f, .35f, .42f);

    public const float DayIntensity = .90f;

    private const float NightIntensity = .32f;

    private static readonly Colour NightKey = new(.62f, .72f, 1), DuskKey = new(1, .51f, .29f), NightAmbient = new(.18f, .23f, .34f),
        DayBackground = new(.58f, .70f, .80f), NightBackground = new(.025f, .04f, .085f);

    /// <param name="phase">Share of the cycle that has passed; 0 is the first moment of the day.</param>
    public static Sample Evaluate(float phase)
    {
        phase -= MathF.Floor(phase);
        var night = phase < .5f ? 0 : phase < 1 - TransitionFraction ? Smooth.Ease((phase - .5f) / TransitionFraction)
            : 1 - Smooth.Ease((phase - (1 - TransitionFraction)) / TransitionFraction);
        var day = 1 - night;
        var twilight = Math.Clamp(.65f * (1 - MathF.Abs(2 * day - 1)), 0, 1);
        return new(
            Colour.Mix(Colour.Mix(NightKey, DayKey, day), DuskKey, twilight), Colour.Mix(NightAmbient, DayAmbient, day),
            Colour.Mix(NightBackground, DayBackground, day), float.Lerp(NightIntensity, DayIntensity, day),
            float.Lerp(-Lean, Lean, day), night);
    }

    /// <summary>The light at one moment.</summary>
    /// <param name="Key">Colour of the sun's or the moon's light.</param>
    /// <param name="Swing">Degrees by which that light leans about its own x axis.</param>
    /// <param name="Night">0 by day, 1 at night.</param>
    public readonly record struct Sample(Colour Key, Colour Ambient, Colour Background, float Intensity, float Swing, float Night);
}
