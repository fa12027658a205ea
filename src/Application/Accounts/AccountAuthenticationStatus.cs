namespace Application.Accounts;

public enum AccountAuthenticationStatus
{
    SignedIn = 1,

    /// <summary>The account exists, but its address must be confirmed first.</summary>
    ConfirmationRequired = 2,
    Failed = 3,

    /// <summary>The backend couldn't be asked. A session that exists is still good.</summary>
    TemporarilyUnavailable = 4,
}
