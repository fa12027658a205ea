namespace Application.Accounts.Progress;

public interface ICloudProgressSaveScheduler
{
    /// <summary>The progress on this device has changed and should be stored with the account soon.</summary>
    void Schedule();

    /// <summary>Tries again what didn't succeed so far, if anything.</summary>
    void CatchUp();
}
