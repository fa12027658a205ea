namespace Application.Match.Admission;

/// <summary>Who simulates a match.</summary>
public enum MatchAuthorityMode
{
    /// <summary>This process, for the one who plays here.</summary>
    Offline = 1,

    /// <summary>This process, for players elsewhere.</summary>
    Host = 2,

    /// <summary>Another machine. Commands go there.</summary>
    PureClient = 3,
}
