using System.Numerics;
using Content.Rigging;

namespace Content.Motion;

/// <summary>A posture as a row of numbers, so that each can follow a curve of its own.</summary>
internal static class PostureRow
{
    /// <summary>Number of values for the trunk, which come first.</summary>
    public const int Trunk = 12;

    /// <summary>Number of values for the whole posture. The look follows the trunk, then come both arms and both feet.</summary>
    public const int Width = Trunk + Head + 2 * ArmValues + 2 * FootValues;

    /// <summary>Number of values for the look, for each arm and for each foot.</summary>
    private const int Head = 3, ArmValues = 9, FootValues = 5;

    /// <summary>Number of an arm's values that come before the rotation of its hand.</summary>
    private const int BeforeHand = 5;

    public static float[] Of(Posture posture)
    {
        var row = new List<float>(Width);
        foreach (var part in new[] { posture.Tumble, posture.Hips, posture.HipsTurn, posture.Back, posture.Look })
            row.AddRange([part.X, part.Y, part.Z]);
        foreach (var (direction, extent, swivel, hand) in new[] { posture.LeftArm, posture.RightArm })
            row.AddRange([direction.X, direction.Y, direction.Z, extent, swivel, hand.X, hand.Y, hand.Z, hand.W]);
        foreach (var (x, z, yaw, heel, lift) in new[] { posture.LeftFoot, posture.RightFoot })
            row.AddRange([x, z, yaw, heel, lift]);
        return [.. row];
    }

    public static Posture Read(ReadOnlySpan<float> row)
    {
        var reader = new Reader(row);
        return new(
            reader.Vector(), reader.Vector(), reader.Vector(), reader.Vector(), reader.Vector(),
            reader.Arm(), reader.Arm(), reader.Step(), reader.Step());
    }

    /// <summary>
    /// Changes the sign of hand rotations where the row before needs it. A rotation can be written in two ways, and only the one nearer
    /// to the row before lets the hand turn the short way.
    /// </summary>
    public static void MatchHandSigns(float[] row, float[] previous)
    {
        foreach (var first in (int[])[Trunk + Head + BeforeHand, Trunk + Head + ArmValues + BeforeHand])
        {
            var dot = 0f;
            for (var i = first; i < first + 4; i++) dot += row[i] * previous[i];
            if (dot < 0)
                for (var i = first; i < first + 4; i++) row[i] = -row[i];
        }
    }

    public static Posture Between(Posture from, Posture to, float share)
    {
        var (row, other) = (Of(from), Of(to));
        MatchHandSigns(other, row);
        for (var i = 0; i < Width; i++) row[i] = float.Lerp(row[i], other[i], share);
        return Read(row);
    }

    private ref struct Reader(ReadOnlySpan<float> row)
    {
        private ReadOnlySpan<float> remaining = row;

        public float Number()
        {
            var number = remaining[0];
            remaining = remaining[1..];
            return number;
        }

        public Vector3 Vector() => new(Number(), Number(), Number());

        public Arm Arm() => new(
            Vector3.Normalize(Vector()), Number(), Number(), Quaternion.Normalize(new(Number(), Number(), Number(), Number())));

        public FootPlace Step() => new(Number(), Number(), Number(), Number(), Number());
    }
}
