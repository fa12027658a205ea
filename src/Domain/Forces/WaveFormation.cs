namespace Domain.Forces;

/// <summary>Arranges a wave in a square, group after group and row after row.</summary>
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

/// <summary>A foe's place in the formation of its wave, and the group that it belongs to.</summary>
public readonly record struct WaveFormationSlot(int GroupIndex, int Row, int Column);
