using SharedKernel.Identifiers;

namespace Domain.Match.Challenge;

/// <summary>The result of a player's request for a place.</summary>
public readonly record struct RosterClaim(RosterClaimCode Code, PlayerId Player, RosterAssignment Assignment)
{
    public bool IsInitialized => Code != RosterClaimCode.Uninitialized;

    public bool Accepted => Code == RosterClaimCode.Accepted;

    public static RosterClaim Accept(RosterAssignment assignment) =>
        assignment.IsEmpty
            ? throw new ArgumentException("An accepted roster claim requires an assignment.", nameof(assignment))
            : new(RosterClaimCode.Accepted, assignment.Player, assignment);

    public static RosterClaim Reject(RosterClaimCode code, PlayerId player) =>
        code is >= RosterClaimCode.InvalidPlayer and <= RosterClaimCode.Full
            ? new(code, player, default)
            : throw new ArgumentOutOfRangeException(nameof(code), "A rejected roster claim requires a rejection code.");

    public override int GetHashCode() => FieldHash.Of((int)Code, Player.GetHashCode(), Assignment.GetHashCode());
}

public enum RosterClaimCode
{
    Uninitialized = 0,
    Accepted = 1,
    InvalidPlayer = 2,
    DuplicatePlayer = 3,
    ReservedHostSlotUnavailable = 4,
    Full = 5,
}
