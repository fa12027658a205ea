namespace Application.Accounts.Progress;

public enum CloudProgressReadStatus
{
    Found = 1,

    /// <summary>The account has stored nothing yet.</summary>
    Missing = 2,
    Failed = 3,
}
