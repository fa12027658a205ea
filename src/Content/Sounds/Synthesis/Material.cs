using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>
/// How a material rings when it is struck. The ratios of its partials follow from its shape, the quality says how long it rings.
/// </summary>
/// <param name="Ratios">Frequencies of the partials, relative to the lowest.</param>
/// <param name="Quality">
/// How little it dampens itself: 2,000 and more for steel, 17 for wood, 5 for flesh. It swings 2.2 times as often until it is 60 dB quieter.
/// </param>
/// <param name="MaxRingSeconds">Most seconds that it can ring, since hands, straps and air dampen it.</param>
/// <param name="Scatter">How much the pieces differ from one another.</param>
/// <param name="ExtraPartials">Number of weaker, random partials above the others, as in every real bar and plate.</param>
public sealed record Material(float[] Ratios, float Quality, float MaxRingSeconds, float Scatter, int ExtraPartials = 0)
{
    // A blade is a flat bar held at one end, so partials of bending and twisting alternate.
    public static readonly Material Blade =
        new([1, 1.63, 2.41, 2.92, 3.87, 4.6, 5.72, 6.3, 7.55, 8.9, 9.7, 11.2, 12.9], quality: 2600, maxRingSeconds: 0.95f, scatter: 0.05f,
            extraPartials: 34);
    public static readonly Material Iron = new([1, 1.48, 1.83, 2.76, 3.4, 4.21, 5.4, 6.32, 7.7, 8.93], 320, 0.3f, 0.08f, 18);
    public static readonly Material Bronze = new([1, 2.0, 2.41, 2.99, 4.07, 5.33, 6.7, 8.1], 1400, 2.2f, 0.006f);
    public static readonly Material Ring = new([1, 1.37, 1.92, 2.55, 3.1], 210, 0.12f, 0.12f);
    public static readonly Material Coin = new([1, 1.68, 2.35, 2.9, 3.7], 700, 0.45f, 0.06f);
    public static readonly Material Stone = new([1, 1.29, 1.71, 2.16, 2.84, 3.5, 4.33, 5.2, 6.6, 8.1], 26, 0.2f, 0.12f);
    public static readonly Material Clay = new([1, 1.41, 1.78, 2.32, 3.05, 3.9, 5.1], 75, 0.22f, 0.1f);
    public static readonly Material Wood = new([1, 1.52, 2.13, 2.76, 3.6, 4.7, 6.1, 7.9], 17, 0.3f, 0.1f);
    public static readonly Material Board = new([1, 1.27, 1.74, 2.38, 2.9, 3.63, 4.5, 5.9], 11, 0.3f, 0.1f);
    public static readonly Material Skin = new([1, 1.59, 2.14, 2.3, 2.65, 2.92, 3.16, 3.5, 4.06, 4.6], 160, 1.4f, 0.01f, 14);
    public static readonly Material Flesh = new([1, 1.45, 2.1, 2.9, 4.2], 5, 0.25f, 0.1f);
    public static readonly Material Earth = new([1, 1.34, 1.9, 2.6], 5.5f, 0.6f, 0.12f);

    private Material(double[] ratios, float quality, float maxRingSeconds, float scatter, int extraPartials = 0)
        : this(Array.ConvertAll(ratios, ratio => (float)ratio), quality, maxRingSeconds, scatter, extraPartials) { }

    /// <summary>Returns the partials of one piece, struck at a random place.</summary>
    /// <param name="lowest">Frequency of the lowest partial, in hertz.</param>
    /// <param name="hardness">Frequency in hertz up to which the striker makes it ring: felt 300, a hoof 1,500, steel 8,000.</param>
    public Partial[] Piece(Dice dice, float lowest, float hardness)
    {
        var partials = new Partial[Ratios.Length + ExtraPartials];
        for (var i = 0; i < partials.Length; i++)
        {
            // The extra partials lie anywhere between one and a half times the lowest and 10 kHz.
            var isListed = i < Ratios.Length;
            var frequency = isListed
                ? dice.Vary(lowest * Ratios[i], i == 0 ? Scatter * 0.3f : Scatter)
                : lowest * 1.5f * MathF.Pow(MathF.Max(1.5f, 10000 / (lowest * 1.5f)), dice.Next());
            var softness = 1 + frequency * frequency / (hardness * hardness);
            var decaySeconds = 1 / (frequency / (2.2f * Quality) + 1 / MaxRingSeconds);
            partials[i] = isListed
                ? new Partial(frequency, dice.Vary(decaySeconds, 0.25f), dice.Between(0.35f, 1) / softness)
                : new Partial(frequency, decaySeconds * dice.Between(0.25f, 0.8f), dice.Between(0.1f, 0.5f) / softness);
        }
        return partials;
    }
}
