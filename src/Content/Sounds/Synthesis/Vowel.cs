namespace Content.Sounds.Synthesis;

/// <summary>Frequencies of the mouth's first three resonances, in hertz, for a grown man who shouts.</summary>
public readonly record struct Vowel(float First, float Second, float Third)
{
    public static readonly Vowel A = new(800, 1250, 2600);
    public static readonly Vowel Ae = new(730, 1700, 2500);
    public static readonly Vowel E = new(560, 1850, 2550);
    public static readonly Vowel I = new(340, 2200, 2900);
    public static readonly Vowel O = new(560, 900, 2500);
    public static readonly Vowel U = new(380, 900, 2300);
    public static readonly Vowel Uh = new(660, 1150, 2450);
    public static readonly Vowel Hum = new(280, 1000, 2200);

    /// <summary>Returns the same vowel, spoken softly (0) or shouted (1). The open jaw raises the first resonance most.</summary>
    public Vowel Open(float effort) => new(First * (0.68f + 0.36f * effort), Second * (0.9f + 0.22f * effort), Third);

    public static Vowel Between(Vowel from, Vowel to, float share) => new(
        float.Lerp(from.First, to.First, share), float.Lerp(from.Second, to.Second, share),
        float.Lerp(from.Third, to.Third, share));
}
