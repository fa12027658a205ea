namespace Battlefield.Match.Tables;

/// <summary>What towers have in common on every map.</summary>
public static class TowerRow
{
    /// <summary>Greatest factor that the towers of one village gain from one another: that of three towers.</summary>
    public const float MaximumSynergy = 2.25f;

    /// <summary>Metres around the impact of a tower's shell within which it does damage.</summary>
    public const float ShellRadius = 2.5f;

    /// <summary>Metres around the impact of a shell from the player's artillery strike within which it does damage.</summary>
    public const float StrikeRadius = 3;

    /// <summary>
    /// For each level, the weapons on the tower's decks: first the ballista, then the trebuchet. Each is given by its combat profile, as an
    /// index into <see cref="Domain.Combat.Artillery.TowerArtilleryProfiles.FinalFour"/>.
    /// </summary>
    public static IReadOnlyList<IReadOnlyList<int>> Mounts { get; } = [[], [], [], [0], [0, 1], [3, 2]];
}
