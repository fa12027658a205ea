using SharedKernel.Identifiers;

namespace Application.Accounts.Progress;

/// <summary>What this device last learnt of an account's record, and whether progress was made here since.</summary>
/// <param name="Stored">Null when the account had stored nothing.</param>
/// <param name="Sent">Progress that was sent but not yet confirmed, so it may have arrived or not.</param>
/// <param name="HasUnsent">Whether there is progress here that was never sent.</param>
public sealed record KnownCloudProgress(
    PlayerId Account, CloudProgressSnapshot? Stored, CloudProgressSnapshot? Sent = null, bool HasUnsent = false)
{
    /// <summary>Whether progress made here may still be missing in the record.</summary>
    public bool IsAhead => HasUnsent || Sent is not null;

    /// <summary>Whether the record is as this device left it, so no other device has written to it since.</summary>
    public bool IsOwnWork(CloudProgressSnapshot record) => record.Equals(Stored) || record.Equals(Sent);
}
