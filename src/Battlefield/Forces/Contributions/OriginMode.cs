namespace Battlefield.Forces;

/// <summary>What new warriors may start from.</summary>
public enum OriginMode
{
    None = 0,
    Home = 1,
    Rally = 2,
}
