using SharedKernel.Teams;

namespace Domain.Strongholds.Ownership;

/// <summary>The side that a stronghold fights for.</summary>
public sealed class StrongholdTeamMembership
{
    public StrongholdTeamMembership(TeamId initialTeam)
    {
        if (initialTeam.IsEmpty) throw new ArgumentException("An initial team is required.", nameof(initialTeam));
        Team = initialTeam;
    }

    public event Action<TeamMembershipChanged>? Changed;

    public TeamId Team { get; private set; }

    /// <summary>Changes sides and raises <see cref="Changed"/>. Returns false if the stronghold was already on that side.</summary>
    public bool ChangeTo(TeamId team)
    {
        Require(team);
        if (team == Team) return false;
        var previous = Team;
        Team = team;
        Changed?.Invoke(new(previous, team));
        return true;
    }

    /// <summary>Sets a side that arrived from elsewhere, without raising events.</summary>
    public void Restore(TeamId team)
    {
        Require(team);
        Team = team;
    }

    private static void Require(TeamId team)
    {
        if (team.IsEmpty) throw new ArgumentException("A team is required.", nameof(team));
    }
}

public readonly record struct TeamMembershipChanged(TeamId Previous, TeamId Current);
