using SharedKernel.Identifiers;

namespace Application.Accounts.Progress;

/// <summary>What this device last heard of an account's record, and whether the progress here has gone on from it.</summary>
/// <param name="Stored">Null when the account had stored nothing.</param>
/// <param name="Sent">What was sent and not yet confirmed: it may have arrived or not.</param>
/// <param name="HasMoved">Whether progress was made here that was never sent.</param>
public sealed record KnownCloudProgress(
    PlayerId Account, CloudProgressSnapshot? Stored, CloudProgressSnapshot? Sent = null, bool HasMoved = false)
{
    /// <summary>Whether something here may still be missing in the record.</summary>
    public bool IsAhead => HasMoved || Sent is not null;

    /// <summary>Whether a record is as this device left it, so that nobody else has written to it since.</summary>
    public bool IsOwnWork(CloudProgressSnapshot record) => record.Equals(Stored) || record.Equals(Sent);
}
