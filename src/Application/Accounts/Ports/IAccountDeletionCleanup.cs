namespace Application.Accounts.Ports;

/// <summary>Removes what on this device still names the owner of a deleted account.</summary>
public interface IAccountDeletionCleanup
{
    void ClearLocalIdentity();
}
