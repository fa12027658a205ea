using Application.Commands;
using Application.Match.Replication;

namespace Application.Match;

/// <summary>What a match that is simulated elsewhere works with.</summary>
public sealed class ReplicaMatchDependencies(IRemoteCommandGateway remoteCommands, IMatchReplicaPort replica)
{
    public IRemoteCommandGateway RemoteCommands { get; } = Arguments.Required(remoteCommands);

    public IMatchReplicaPort Replica { get; } = Arguments.Required(replica);
}
