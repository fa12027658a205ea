using Domain.Strongholds.Ownership;
using SharedKernel.Teams;

namespace Varrow.EngineRuntime;

/// <summary>The team that a scene object belongs to.</summary>
[OnlyOne]
public sealed class TeamMembership : Component, ITeamStateSource
{
    private static readonly (CombatTeam Legacy, TeamId Team)[] Names =
    [
        (CombatTeam.Team1, TeamId.Team1), (CombatTeam.Team2, TeamId.Team2), (CombatTeam.Neutral, TeamId.Neutral),
        (CombatTeam.Enemy, TeamId.Enemy), (CombatTeam.Team3, TeamId.Team3), (CombatTeam.Team4, TeamId.Team4),
    ];

    private StrongholdTeamMembership? membership;
    private Action<TeamId>? stateChanged;

    public event Action<TeamMembershipChanged>? MembershipChanged;

    public event Action<CombatTeam>? TeamChanged;

    event Action<TeamId>? ITeamStateSource.Changed
    {
        add => stateChanged += value;
        remove => stateChanged -= value;
    }

    /// <summary>Team to start with, set by templates.</summary>
    public CombatTeam InitialTeam { get; set; }

    public TeamId Team => Membership.Team;

    public CombatTeam Value => ToLegacy(Team);

    public StrongholdTeamMembership Membership => membership ?? CreateMembership();

    public static TeamId ToDomain(CombatTeam team)
    {
        foreach (var (legacy, name) in Names)
            if (legacy == team) return name;
        throw new ArgumentOutOfRangeException(nameof(team));
    }

    public static CombatTeam ToLegacy(TeamId team)
    {
        foreach (var (legacy, name) in Names)
            if (name == team) return legacy;
        throw new InvalidOperationException($"The legacy adapter cannot represent team {team}.");
    }

    /// <summary>Returns the object's membership. Only an object that had none joins the given team.</summary>
    public static TeamMembership Ensure(SceneObject gameObject, CombatTeam defaultTeam)
    {
        if (gameObject == null) throw new ArgumentNullException(nameof(gameObject));
        var present = gameObject.Get<TeamMembership>();
        if (present != null) return present;
        var added = gameObject.Add<TeamMembership>();
        added.InitialTeam = defaultTeam;
        added.SetTeam(defaultTeam);
        return added;
    }

    public void SetTeam(CombatTeam value) => SetTeam(ToDomain(value));

    public void SetTeam(TeamId value) => Membership.ChangeTo(value);

    public bool IsHostileTo(CombatTeam otherTeam) => IsHostileTo(ToDomain(otherTeam));

    public bool IsHostileTo(TeamId otherTeam) => TeamHostilityPolicy.IsHostile(Team, otherTeam);

    protected override void OnCreate() => _ = Membership;

    protected override void OnDestroy()
    {
        if (membership is not null) membership.Changed -= HandleChanged;
    }

    private StrongholdTeamMembership CreateMembership()
    {
        membership = new(ToDomain(InitialTeam));
        membership.Changed += HandleChanged;
        return membership;
    }

    private void HandleChanged(TeamMembershipChanged change)
    {
        MembershipChanged?.Invoke(change);
        stateChanged?.Invoke(change.Current);
        // The older numbering lacks some teams, for which this throws. It comes last, so it affects only listeners of this event.
        TeamChanged?.Invoke(ToLegacy(change.Current));
    }
}
