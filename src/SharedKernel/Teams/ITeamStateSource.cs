namespace SharedKernel.Teams;

/// <summary>The team that a scene object is on, and word of every change.</summary>
public interface ITeamStateSource
{
    TeamId Team { get; }

    event Action<TeamId>? Changed;
}
