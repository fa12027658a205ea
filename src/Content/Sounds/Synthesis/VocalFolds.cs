using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Content.Sounds.Synthesis;

/// <summary>Vocal folds, which open slowly and clap shut. The rougher the voice, the more one beat differs from the next.</summary>
/// <param name="roughness">At 0 they swing evenly, at 1 every other beat is weak.</param>
internal struct VocalFolds(float roughness)
{
    /// <summary>Share of the chest's sound: the deepest tone of the voice, felt as much as heard.</summary>
    private const float Chest = 0.5f;

    private float phase, pending, beatStrength = 1, drift = 1;
    private bool odd;

    /// <summary>Returns the pressure on the air at the next sample.</summary>
    /// <param name="beatsPerSample">Frequency of the voice, in beats a sample.</param>
    /// <param name="openShare">Share of each beat in which air passes.</param>
    /// <param name="flow">How much air passes, from 0 to 1.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(Dice dice, float beatsPerSample, float openShare, out float flow)
    {
        var previousPhase = phase;
        phase += beatsPerSample * drift;
        float push = 0, corner = 0;
        flow = 0;
        if (phase >= 1)
        {
            phase -= 1;
            odd = !odd;
            drift = 1 + (0.008f + 0.05f * roughness) * dice.Bell();
            beatStrength = (1 + (0.04f + 0.32f * roughness) * dice.Bell()) * (odd ? 1 - 0.55f * roughness : 1);
        }
        else if (previousPhase < openShare && phase >= openShare)
        {
            // The folds clap shut between two samples. Spreading the corner over both avoids false tones.
            var since = (phase - openShare) / (beatsPerSample * drift);
            pending += beatStrength * 0.5f * since * since;
            corner = -beatStrength * 0.5f * (1 - since) * (1 - since);
        }
        if (phase < openShare)
        {
            var share = phase / openShare;
            // The flow rises slowly and ends fast; the factor makes its highest value 1. The push is its slope.
            flow = share * share * (1 - share) * 6.75f;
            push = beatStrength * (2 * share - 3 * share * share);
        }
        // 0.56 times the open share is the mean flow of a beat. With that taken away, the chest's sound swings around 0.
        var pressure = pending;
        pending = push + corner + Chest * beatStrength * (flow - 0.56f * openShare);
        return pressure;
    }
}
