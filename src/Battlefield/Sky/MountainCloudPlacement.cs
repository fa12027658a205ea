namespace Battlefield.Sky;

/// <summary>Chooses where clouds cling to a land's mountains: one at the highest place, the others lower down and well apart.</summary>
public static class MountainCloudPlacement
{
    /// <summary>Height in metres below which there are no clouds, and height from which on they have their full size.</summary>
    public const float StartHeight = 24, FullSizeHeight = 80;

    /// <summary>Size of a cloud at the start height, as a share of its full size.</summary>
    private const float MinScale = .22f;

    /// <summary>Metres across and in height of the cells from each of which only the highest place can get a cloud.</summary>
    private const float CellSize = 24, LayerHeight = 16;

    /// <summary>Metres that a cloud of full size needs on each side, and most metres by which it may miss its wanted height.</summary>
    private const float Spacing = 65, MaxHeightError = 8;

    /// <summary>Heights in metres at which all clouds but the highest are wanted.</summary>
    private static readonly float[] LowerHeights = [36, 52, 68];

    public static float ScaleAtHeight(float height) => height < StartHeight
        ? 0 : float.Lerp(MinScale, 1, Math.Clamp((height - StartHeight) / (FullSizeHeight - StartHeight), 0, 1));

    public static MountainCloud[] Plan(IEnumerable<Vector3> land)
    {
        var peaks = land.Where(static at => at.Y >= StartHeight)
            .GroupBy(static at => (MathF.Floor(at.X / CellSize), MathF.Floor(at.Z / CellSize), MathF.Floor(at.Y / LayerHeight)))
            .Select(static cell => Sorted(cell).First());
        Vector3[] sorted = [.. Sorted(peaks)];
        if (sorted.Length == 0) return [];
        List<MountainCloud> banks = [CloudAt(sorted[0])];
        foreach (var height in LowerHeights)
        {
            MountainCloud? best = null;
            var leastError = float.MaxValue;
            foreach (var at in sorted)
            {
                var error = MathF.Abs(at.Y - height);
                if (at.Y >= FullSizeHeight || error > MaxHeightError || error >= leastError
                    || banks.Exists(other => !AreApart(CloudAt(at), other))) continue;
                (best, leastError) = (CloudAt(at), error);
            }
            if (best is { } found) banks.Add(found);
        }
        return [.. banks];

        static MountainCloud CloudAt(Vector3 at) => new(at, ScaleAtHeight(at.Y));

        static IEnumerable<Vector3> Sorted(IEnumerable<Vector3> places) =>
            places.OrderByDescending(static at => at.Y).ThenBy(static at => at.X).ThenBy(static at => at.Z);

        static bool AreApart(MountainCloud a, MountainCloud b) =>
            Vector2.Distance(new(a.At.X, a.At.Z), new(b.At.X, b.At.Z)) >= Spacing * (a.Scale + b.Scale);
    }
}

/// <summary>A cloud that clings to a mountain.</summary>
/// <param name="Scale">Its size: 1 at the highest peaks, less farther down.</param>
public readonly record struct MountainCloud(Vector3 At, float Scale);
