using SharedKernel.Random;

namespace Varrow.EngineRuntime;

/// <summary>Gives the rules random numbers from the game's own stream.</summary>
public sealed class EngineRandomSource : IRandomSource
{
    public float NextUnit() => Chance.Value;
}
