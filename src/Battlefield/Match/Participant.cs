namespace Battlefield.Match;

/// <summary>The player who leads a village of a match between players. All machines of the match know the same.</summary>
/// <param name="Name">Name that he has chosen; empty if he has chosen none.</param>
/// <param name="SecondsLeft">While he is disconnected, the seconds for which his village still waits for him.</param>
public sealed record Participant(string Name, Presence Presence, int SecondsLeft = 0)
{
    public static readonly Participant Nobody = new("", Presence.Awaited);
}

public enum Presence
{
    /// <summary>No player has taken the village yet.</summary>
    Awaited,
    Here,
    Bot,

    /// <summary>The player is disconnected, and his village waits for him.</summary>
    Lost,

    /// <summary>The player has left, or has been disconnected for too long.</summary>
    Gone,
}

/// <summary>How a village has fared in a match.</summary>
public enum VillageFate
{
    Stands = 0,

    /// <summary>Its last house has burnt down.</summary>
    Stormed = 1,

    /// <summary>Its player gave up.</summary>
    GaveUp = 3,

    /// <summary>Its player was disconnected and didn't come back in time.</summary>
    Abandoned = 4,
}
