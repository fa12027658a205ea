namespace Application.Accounts.Progress;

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
