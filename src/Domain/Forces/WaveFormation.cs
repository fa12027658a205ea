namespace Domain.Forces;

/// <summary>Draws a wave up in a square, group after group and row after row.</summary>
public static class WaveFormation
{
    public static IReadOnlyList<WaveFormationSlot> Create(IReadOnlyList<int> groupCounts)
    {
        ArgumentNullException.ThrowIfNull(groupCounts);
        var columns = (int)Math.Max(1, Math.Ceiling(Math.Sqrt(Math.Max(0, groupCounts.Sum(count => (long)count)))));
        return
        [
            .. groupCounts
                .SelectMany((count, group) => Enumerable.Repeat(group, Math.Max(0, count)))
                .Select((group, place) => new WaveFormationSlot(group, place / columns, place % columns)),
        ];
    }
}

/// <summary>Where one foe stands in his wave, and which group he belongs to.</summary>
public readonly record struct WaveFormationSlot(int GroupIndex, int Row, int Column);
