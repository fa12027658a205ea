using Application.Commands;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>All that the leaderboard panel sees of the leaderboards.</summary>
public interface ILeaderboardPresentationScope
{
    bool IsConfigured { get; }

    ICommandBus Commands { get; }

    IQueryBus Queries { get; }

    PlayerId CurrentIdentity { get; }
}
