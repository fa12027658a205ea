namespace Application.Accounts.Progress;

/// <summary>The progress kept on this device.</summary>
public interface ICloudProgressPort
{
    /// <summary>What is known of the account's record, stored along with the progress. Null before the first account.</summary>
    KnownCloudProgress? Known { get; set; }

    CloudProgressSnapshot Capture();

    /// <summary>Replaces the progress on this device.</summary>
    void Apply(CloudProgressSnapshot snapshot);

    /// <summary>Returns the one of two villages that is won later in the campaign.</summary>
    string FartherVillage(string village, string other);
}

public sealed class CloudProgressReadResult
{
    private CloudProgressReadResult(CloudProgressReadStatus status, CloudProgressSnapshot? snapshot, string? message) =>
        (Status, Snapshot, Message) = (status, snapshot, message ?? "");

    public CloudProgressReadStatus Status { get; }

    public CloudProgressSnapshot? Snapshot { get; }

    public string Message { get; }

    public static CloudProgressReadResult Found(CloudProgressSnapshot snapshot) =>
        new(CloudProgressReadStatus.Found, Arguments.Required(snapshot), "");

    public static CloudProgressReadResult Missing() => new(CloudProgressReadStatus.Missing, null, "");

    public static CloudProgressReadResult Failed(string? message) => new(CloudProgressReadStatus.Failed, null, message);
}

public enum CloudProgressReadStatus
{
    Found = 1,

    /// <summary>The account has stored nothing yet.</summary>
    Missing = 2,
    Failed = 3,
}
