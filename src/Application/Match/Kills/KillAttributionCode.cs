namespace Application.Match.Kills;

public enum KillAttributionCode
{
    Credited = 0,
    MissingAttacker = 1,
    OwnerUnavailable = 2,

    /// <summary>This death, or this victim of the same attack, was paid for before.</summary>
    Duplicate = 3,
    NoReward = 4,
}
