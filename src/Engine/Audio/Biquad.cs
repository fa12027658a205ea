namespace Engine.Audio;

/// <summary>
/// A two-pole, two-zero filter in double precision, for fixed jobs such as weighting and mastering. The factors b are for the inputs now,
/// one and two samples ago; the factors a are for the outputs one and two samples ago, which are taken off.
/// </summary>
public struct Biquad(double b0, double b1, double b2, double a1, double a2)
{
    private double first, second;

    public double Next(double input)
    {
        var output = b0 * input + first;
        first = b1 * input - a1 * output + second;
        second = b2 * input - a2 * output;
        return output;
    }

    public static Biquad HighPass(double frequency, int rate, double quality = 0.7071)
    {
        // The cutoff, adjusted so that the digital filter has it exactly at the given frequency; k is its usual name in formulas.
        var k = Math.Tan(Math.PI * frequency / rate);
        var a0 = 1 + k / quality + k * k;
        return new(1 / a0, -2 / a0, 1 / a0, 2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0);
    }

    /// <summary>Returns the filter for the head's gain of 4 dB above 1.7 kHz, as BS.1770 weighs loudness.</summary>
    public static Biquad EarShelf(int rate)
    {
        // These numbers give the standard's own factors at 48,000 samples a second, and the same filter at any other rate.
        const double quality = 0.7071752369554196;
        var k = Math.Tan(Math.PI * 1681.974450955533 / rate);
        var high = Math.Pow(10, 3.999843853973347 / 20);
        var middle = Math.Pow(high, 0.4996667741545416);
        var a0 = 1 + k / quality + k * k;
        return new((high + middle * k / quality + k * k) / a0, 2 * (k * k - high) / a0,
            (high - middle * k / quality + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0);
    }

    /// <summary>Returns the filter for the ear's deafness to the lowest bass, as BS.1770 weighs loudness.</summary>
    public static Biquad EarHighPass(int rate)
    {
        // These numbers, too, give the standard's own factors at 48,000 samples a second.
        const double quality = 0.5003270373238773;
        var k = Math.Tan(Math.PI * 38.13547087602444 / rate);
        var a0 = 1 + k / quality + k * k;
        return new(1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0);
    }
}
