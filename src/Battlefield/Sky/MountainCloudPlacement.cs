namespace Battlefield.Sky;

/// <summary>Chooses where clouds cling to a land's mountains: one at the highest place, the others lower down and well apart.</summary>
public static class MountainCloudPlacement
{
    /// <summary>Height in metres below which there are no clouds, and height from which on they have their full size.</summary>
    public const float StartHeight = 24, FullSizeHeight = 80;

    private const float Smallest = .22f, Cell = 24, Layer = 16, Apart = 65, Near = 8;
    private static readonly float[] LowerHeights = [36, 52, 68];

    public static float ScaleAtHeight(float height) => height < StartHeight
        ? 0 : float.Lerp(Smallest, 1, Math.Clamp((height - StartHeight) / (FullSizeHeight - StartHeight), 0, 1));

    public static MountainCloud[] Plan(IEnumerable<Vector3> land)
    {
        var peaks = land.Where(static at => at.Y >= StartHeight)
            .GroupBy(static at => (MathF.Floor(at.X / Cell), MathF.Floor(at.Z / Cell), MathF.Floor(at.Y / Layer)))
            .Select(static cell => Sorted(cell).First());
        Vector3[] sorted = [.. Sorted(peaks)];
        if (sorted.Length == 0) return [];
        List<MountainCloud> banks = [On(sorted[0])];
        foreach (var height in LowerHeights)
        {
            MountainCloud? best = null;
            var least = float.MaxValue;
            foreach (var at in sorted)
            {
                var off = MathF.Abs(at.Y - height);
                if (at.Y >= FullSizeHeight || off > Near || off >= least || banks.Exists(other => !Clear(On(at), other))) continue;
                (best, least) = (On(at), off);
            }
            if (best is { } found) banks.Add(found);
        }
        return [.. banks];

        static MountainCloud On(Vector3 at) => new(at, ScaleAtHeight(at.Y));

        static IEnumerable<Vector3> Sorted(IEnumerable<Vector3> places) =>
            places.OrderByDescending(static at => at.Y).ThenBy(static at => at.X).ThenBy(static at => at.Z);

        static bool Clear(MountainCloud a, MountainCloud b) =>
            Vector2.Distance(new(a.At.X, a.At.Z), new(b.At.X, b.At.Z)) >= Apart * (a.Scale + b.Scale);
    }
}

/// <summary>A cloud that clings to a mountain.</summary>
/// <param name="Scale">Its size: 1 at the highest peaks, less farther down.</param>
public readonly record struct MountainCloud(Vector3 At, float Scale);
