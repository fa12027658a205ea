namespace Domain.Forces;

/// <summary>What hurries the waves along, such as the night.</summary>
public interface IWavePressure
{
    /// <summary>The share of the usual time between waves that is left now: above 0, and 1 without any pressure.</summary>
    double IntervalMultiplier { get; }
}
