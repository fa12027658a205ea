namespace SharedKernel.Random;

/// <summary>Where rules get their luck from.</summary>
public interface IRandomSource
{
    /// <summary>An evenly spread number from 0 to 1; both ends may come up.</summary>
    float NextUnit();
}
