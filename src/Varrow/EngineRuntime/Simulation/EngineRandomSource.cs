using SharedKernel.Random;

namespace Varrow.EngineRuntime;

/// <summary>Lets the rules draw from the game's own stream of chance.</summary>
public sealed class EngineRandomSource : IRandomSource
{
    public float NextUnit() => Chance.Value;
}
