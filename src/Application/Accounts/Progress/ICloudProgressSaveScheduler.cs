namespace Application.Accounts.Progress;

public interface ICloudProgressSaveScheduler
{
    /// <summary>Asks for the progress on this device to be stored with the account soon.</summary>
    void Schedule();
}
