namespace Harness.Match;

/// <summary>Who plays a match that plays itself.</summary>
public enum HarnessBotKind
{
    /// <summary>Watches.</summary>
    Idle = 0,

    /// <summary>Gives every kind of order in turn, and says nothing about balance.</summary>
    Smart = 1,

    /// <summary>Plays to win.</summary>
    Commander = 2,

    /// <summary>Plays as somebody does who has never seen the village.</summary>
    Newcomer = 3,
}
