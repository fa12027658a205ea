namespace Domain.Match.Challenge;

public enum RosterClaimCode
{
    Uninitialized = 0,
    Accepted = 1,
    InvalidPlayer = 2,
    DuplicatePlayer = 3,
    ReservedHostSlotUnavailable = 4,
    Full = 5,
}
