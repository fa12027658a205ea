using System.Numerics;

namespace Harness.Soak;

/// <summary>All that a soak run checks once a second.</summary>
internal static class SoakChecks
{
    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("numbers", Numbers),
        .. BattleChecks.All,
        .. LeftoverChecks.All,
        .. MatchChecks.All,
    ];

    /// <summary>Places and sizes of objects are finite numbers.</summary>
    private static void Numbers(Findings findings)
    {
        foreach (var one in Find.All<Transform>())
            if (!IsFinite(one.Position) || !IsFinite(one.LocalScale)) findings.Add($"{one.Name} has no finite place or size");
    }

    private static bool IsFinite(Vector3 value) => float.IsFinite(value.X + value.Y + value.Z);
}
