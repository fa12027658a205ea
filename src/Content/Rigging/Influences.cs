using Engine.Graphics;

namespace Content.Rigging;

/// <summary>Up to four bones that move a point, and their weights in 255ths, each packed into a byte.</summary>
public readonly record struct Influences(uint Bones, uint Shares)
{
    public BoneWeights Weights => new(
        (byte)Bones, (byte)(Bones >> 8), (byte)(Bones >> 16), (byte)(Bones >> 24),
        (Shares & 255) / 255f, (Shares >> 8 & 255) / 255f, (Shares >> 16 & 255) / 255f, (Shares >> 24) / 255f);

    /// <summary>Gives one bone the whole weight.</summary>
    public static Influences Only(Bone bone) => new((uint)bone, 255);

    /// <summary>Keeps the four strongest of all weights and makes them add up to one.</summary>
    public static Influences Strongest(ReadOnlySpan<float> weights)
    {
        Span<int> best = [-1, -1, -1, -1];
        for (var bone = 0; bone < weights.Length; bone++)
        {
            if (weights[bone] <= 0) continue;
            var rank = 4;
            while (rank > 0 && (best[rank - 1] < 0 || weights[best[rank - 1]] < weights[bone])) rank--;
            if (rank == 4) continue;
            for (var i = 3; i > rank; i--) best[i] = best[i - 1];
            best[rank] = bone;
        }
        var total = 0f;
        foreach (var bone in best) total += bone < 0 ? 0 : weights[bone];

        // Shares are rounded down, and the strongest bone, which comes last, gets what is left over.
        uint bones = 0, shares = 0, remaining = 255;
        for (var i = 3; i >= 0; i--)
        {
            if (best[i] < 0) continue;
            var share = i == 0 ? remaining : Math.Min(remaining, (uint)(weights[best[i]] / total * 255));
            remaining -= share;
            bones |= (uint)best[i] << i * 8;
            shares |= share << i * 8;
        }
        return new(bones, shares);
    }
}
