namespace Content.Sounds.Synthesis;

/// <summary>One of the tones in which a struck thing rings.</summary>
/// <param name="DecaySeconds">Seconds until it is 60 dB quieter.</param>
public readonly record struct Partial(float Frequency, float DecaySeconds, float Level);
