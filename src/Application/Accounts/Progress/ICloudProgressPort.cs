namespace Application.Accounts.Progress;

/// <summary>The progress kept on this device.</summary>
public interface ICloudProgressPort
{
    CloudProgressSnapshot Capture();

    /// <summary>Replaces what is kept on this device.</summary>
    void Apply(CloudProgressSnapshot snapshot);
}
