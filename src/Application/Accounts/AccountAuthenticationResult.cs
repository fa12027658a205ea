namespace Application.Accounts;

/// <summary>The backend's answer to a player who signs up or in.</summary>
public sealed class AccountAuthenticationResult
{
    private AccountAuthenticationResult(AccountAuthenticationStatus status, AccountSession? session, string message) =>
        (Status, Session, Message) = (status, session, message);

    public AccountAuthenticationStatus Status { get; }

    public AccountSession? Session { get; }

    public string Message { get; }

    public static AccountAuthenticationResult SignedIn(AccountSession session) =>
        new(AccountAuthenticationStatus.SignedIn, Arguments.Required(session), "");

    public static AccountAuthenticationResult ConfirmationRequired(string? message) =>
        new(AccountAuthenticationStatus.ConfirmationRequired, null,
            TextOr(message, "Account created; confirm your email, then sign in."));

    public static AccountAuthenticationResult Failed(string? message) =>
        new(AccountAuthenticationStatus.Failed, null,
            TextOr(message, "Request failed; check your connection and try again."));

    public static AccountAuthenticationResult TemporarilyUnavailable(string? message) =>
        new(AccountAuthenticationStatus.TemporarilyUnavailable, null,
            TextOr(message, "Connection unavailable; your session has been kept."));

    private static string TextOr(string? message, string otherwise) =>
        string.IsNullOrWhiteSpace(message) ? otherwise : message;
}

public enum AccountAuthenticationStatus
{
    SignedIn = 1,

    /// <summary>The account exists, but its email address must be confirmed first.</summary>
    ConfirmationRequired = 2,
    Failed = 3,

    /// <summary>The backend couldn't be reached. An existing session stays valid.</summary>
    TemporarilyUnavailable = 4,
}
