namespace Battlefield.Match.Tables;

/// <summary>What towers have in common on every map.</summary>
public static class TowerRow
{
    /// <summary>The most that towers of one village gain from one another: what three of them do.</summary>
    public const float MaximumSynergy = 2.25f;

    /// <summary>How far around it a tower's shell harms.</summary>
    public const float ShellRadius = 2.5f;

    /// <summary>The same for a shell that the player calls.</summary>
    public const float StrikeRadius = 3;

    /// <summary>For each level the kinds of the weapons on its decks: first the ballista, then the trebuchet.</summary>
    public static IReadOnlyList<IReadOnlyList<int>> Mounts { get; } = [[], [], [], [0], [0, 1], [3, 2]];
}
