namespace SharedKernel.Random;

/// <summary>The source of all random numbers in the rules.</summary>
public interface IRandomSource
{
    /// <summary>Returns an evenly spread random number from 0 to 1; both ends may come up.</summary>
    float NextUnit();
}
