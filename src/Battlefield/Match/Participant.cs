namespace Battlefield.Match;

/// <summary>Who leads a village of a match between players, and how he is. All machines of the match know the same.</summary>
/// <param name="Name">As he calls himself; empty where he hasn't said.</param>
/// <param name="SecondsLeft">While his line is gone: how long his village still waits for him.</param>
/// <param name="WantsRematch">After the end: whether he would meet the same rivals again. When all would, they do.</param>
public sealed record Participant(string Name, Presence Presence, int SecondsLeft = 0, bool WantsRematch = false)
{
    public static readonly Participant Nobody = new("", Presence.Awaited);
}

public enum Presence
{
    /// <summary>Nobody has taken the village yet.</summary>
    Awaited,
    Here,
    Bot,

    /// <summary>His line is gone, and his village waits for him.</summary>
    Lost,

    /// <summary>He has left, by his own will or because nobody waited any longer.</summary>
    Gone,
}

/// <summary>How a village has fared in a match.</summary>
public enum VillageFate
{
    Stands,

    /// <summary>Its gate was broken.</summary>
    Stormed,

    /// <summary>The last night's fire took its last house.</summary>
    Burnt,

    /// <summary>Whoever led it gave up.</summary>
    GaveUp,

    /// <summary>Whoever led it was lost, and didn't come back in time.</summary>
    Abandoned,
}
