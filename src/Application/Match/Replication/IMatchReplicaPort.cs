using System.Diagnostics.CodeAnalysis;

namespace Application.Match.Replication;

public interface IMatchReplicaPort
{
    /// <summary>False until the first replica has arrived.</summary>
    bool TryRead([NotNullWhen(true)] out MatchReplicaReadModel? replica);

    /// <summary>The latest replica. There must be one.</summary>
    MatchReplicaReadModel Read();
}
