namespace Harness.Match;

/// <summary>Bots that can play a match without a player.</summary>
public enum HarnessBotKind
{
    /// <summary>Gives no orders.</summary>
    Idle = 0,

    /// <summary>Gives every kind of order in turn. Its results say nothing about balance.</summary>
    Smart = 1,

    /// <summary>Plays to win.</summary>
    Commander = 2,

    /// <summary>Plays like a person who has never seen the village.</summary>
    Newcomer = 3,

    /// <summary>Raises a few low towers, and then spends everything on storming the camps.</summary>
    Conqueror = 4,
}
