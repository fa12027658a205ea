namespace Domain.Match.Session;

/// <summary>Why a player's device asks the broker.</summary>
public enum PvPBrokerProbeIntent
{
    Refresh = 0,
    HostChallenge = 1,
}
