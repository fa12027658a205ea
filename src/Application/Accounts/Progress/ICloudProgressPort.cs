namespace Application.Accounts.Progress;

/// <summary>The progress kept on this device.</summary>
public interface ICloudProgressPort
{
    /// <summary>Kept with the progress from one start of the program to the next; null before any account was heard of.</summary>
    KnownCloudProgress? Known { get; set; }

    CloudProgressSnapshot Capture();

    /// <summary>Replaces what is kept on this device.</summary>
    void Apply(CloudProgressSnapshot snapshot);
}
