namespace Battlefield.Match.Waves;

/// <summary>Who can come out of a camp.</summary>
public enum RaiderKind
{
    Thrall,
    Slinger,
    Reaper,
    Boss,
    Cannon,
}
