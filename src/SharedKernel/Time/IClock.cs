namespace SharedKernel.Time;

/// <summary>A clock that never runs backwards. Only the difference between two of its readings means anything.</summary>
public interface IClock
{
    double NowSeconds { get; }
}
