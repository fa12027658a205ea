using Content.Rigging;
using static System.MathF;

namespace Content.Motion;

/// <summary>Joins key stances by curves that never overshoot, so that a standing foot doesn't slide.</summary>
internal sealed class PostureCurve(Key[] keys, bool loops, Skeleton body)
{
    private readonly float[][] rows = RowsOf(keys, body);

    /// <summary>Returns the posture with the trunk at one moment, and the rest of the body at another.</summary>
    public Posture At(float trunk, float limbs)
    {
        Span<float> row = stackalloc float[PostureRow.Width];
        Read(trunk, row[..PostureRow.Trunk], 0);
        Read(limbs, row[PostureRow.Trunk..], PostureRow.Trunk);
        return PostureRow.Read(row);
    }

    private static float[][] RowsOf(Key[] keys, Skeleton body)
    {
        var rows = keys.Select(key => PostureRow.Of(body.Resolve(key.Stance))).ToArray();
        for (var i = 1; i < rows.Length; i++) PostureRow.MatchHandSigns(rows[i], rows[i - 1]);
        return rows;
    }

    /// <summary>Writes the numbers of a posture at a moment, from a column on, into a row.</summary>
    private void Read(float moment, Span<float> row, int firstColumn)
    {
        moment = loops ? moment - Floor(moment) : Math.Clamp(moment, keys[0].At, keys[^1].At);
        var next = 1;
        while (next < keys.Length - 1 && keys[next].At < moment) next++;
        float from = keys[next - 1].At, length = keys[next].At - from, progress = (moment - from) / length;
        float squared = progress * progress, cubed = squared * progress;
        for (var i = 0; i < row.Length; i++)
        {
            var column = firstColumn + i;
            var (_, leaving) = Slopes(next - 1, column);
            var (arriving, _) = Slopes(next, column);
            // A Hermite curve: the values of both keys, and how fast they change there.
            row[i] = (2 * cubed - 3 * squared + 1) * rows[next - 1][column] + (cubed - 2 * squared + progress) * leaving * length
                + (3 * squared - 2 * cubed) * rows[next][column] + (cubed - squared) * arriving * length;
        }
    }

    /// <summary>Returns how fast a number changes just before and just after a key.</summary>
    private (float Before, float After) Slopes(int keyIndex, int column)
    {
        float before = Secant(keyIndex - 1, column), after = Secant(keyIndex, column);
        // The harmonic mean of both speeds never overshoots. Where the number turns back, it rests for a moment.
        var through = before * after > 0 ? 2 * before * after / (before + after) : 0;
        // A blow gathers speed on its way, so it arrives faster than its mean speed.
        return keys[keyIndex].Flow switch
        {
            Flow.Pass => (through, through),
            Flow.Strike => (before * 1.5f, through == 0 ? 0 : MinMagnitude(before * 1.5f, after * 2.5f)),
            Flow.Crash => (before * 1.8f, 0),
            _ => (0, 0),
        };
    }

    /// <summary>Returns the mean speed of a number between a key and its successor.</summary>
    private float Secant(int key, int column)
    {
        var spans = keys.Length - 1;
        if (loops) key = (key + spans) % spans;
        if (key < 0 || key >= spans) return 0;
        return (rows[key + 1][column] - rows[key][column]) / (keys[key + 1].At - keys[key].At);
    }
}
