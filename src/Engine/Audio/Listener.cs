using System.Numerics;

namespace Engine.Audio;

/// <summary>The place of the ears, and the direction in which the right one points.</summary>
public readonly record struct Listener(Vector3 Position, Vector3 Right)
{
    public static readonly Listener AtOrigin = new(Vector3.Zero, Vector3.UnitX);

    /// <summary>Distance in metres within which a sound no longer jumps from ear to ear.</summary>
    private const float Near = 1;

    /// <summary>Returns the gains of both ears for a sound of volume 1.</summary>
    /// <param name="blend">0 plays the sound straight into both ears, 1 places it fully in space.</param>
    /// <param name="minDistance">Metres up to which the sound is at full volume; from there it falls in a straight line to the maximum.</param>
    public (float Left, float Right) Gains(Vector3 source, float blend, float minDistance, float maxDistance)
    {
        if (blend <= 0) return (1, 1);
        var offset = source - Position;
        var distance = offset.Length();
        var nearness = maxDistance > minDistance ? Math.Clamp((maxDistance - distance) / (maxDistance - minDistance), 0, 1)
            : distance <= minDistance ? 1 : 0;
        var gain = 1 - blend + blend * nearness;
        // Kept within 1, since a hair more, as rounding brings it about, would have no root below.
        var side = blend * Math.Clamp(Vector3.Dot(offset, Right) / MathF.Max(distance, Near), -1, 1);
        // Moving a sound aside keeps its energy: what one ear loses, the other gains.
        return (gain * MathF.Sqrt(1 - side), gain * MathF.Sqrt(1 + side));
    }
}
