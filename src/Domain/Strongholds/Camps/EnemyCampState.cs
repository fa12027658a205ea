using Domain.Strongholds.Contributions;
using Domain.Strongholds.Ownership;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Strongholds.Camps;

/// <summary>
/// An enemy camp: it sleeps, takes aim at a village, is alarmed when a village's warriors claim it, and falls to that village
/// when enough of them have come.
/// </summary>
public sealed class EnemyCampState
{
    private readonly TeamId unownedTeam;

    public EnemyCampState(UnitContributionLedger contributions) : this(contributions, TeamId.Enemy)
    {
    }

    public EnemyCampState(UnitContributionLedger contributions, TeamId unownedTeam)
    {
        ArgumentNullException.ThrowIfNull(contributions);
        if (unownedTeam.IsEmpty) throw new ArgumentException("An unowned team is required.", nameof(unownedTeam));
        (Contributions, Ownership, this.unownedTeam) = (contributions, new(unownedTeam), unownedTeam);
    }

    /// <summary>Raised once per call that changed something, after the ownership has told its part.</summary>
    public event Action<EnemyCampStateChanged>? Changed;

    /// <summary>The warriors who have come to take the camp.</summary>
    public UnitContributionLedger Contributions { get; }

    public StrongholdOwnership Ownership { get; }

    public SceneEntityId OwnerVillageId => Ownership.OwnerVillageId;

    public TeamId Team => Ownership.Membership.Team;

    /// <summary>The village that the camp sends its waves to. Empty while it sleeps.</summary>
    public SceneEntityId AggroVillageId { get; private set; }

    public bool IsCaptured { get; private set; }

    public bool IsAlarmed { get; private set; }

    /// <summary>A village's warriors arrive. False when the camp is captured or another village was first.</summary>
    public bool BeginClaim(SceneEntityId villageId, TeamId team)
    {
        if (IsCaptured || (!OwnerVillageId.IsEmpty && OwnerVillageId != villageId)) return false;
        var changed = Ownership.Assign(villageId, team) || AggroVillageId.IsEmpty || !IsAlarmed;
        if (AggroVillageId.IsEmpty) AggroVillageId = villageId;
        IsAlarmed = true;
        PublishIf(changed);
        return true;
    }

    public bool AssignOwner(SceneEntityId villageId, TeamId team) => PublishIf(Ownership.Assign(villageId, team));

    public bool ClearOwner() => PublishIf(Ownership.Clear(unownedTeam));

    /// <summary>Gives the camp to the village that claimed it. False while warriors are missing.</summary>
    public bool Capture()
    {
        if (IsCaptured || OwnerVillageId.IsEmpty || !Contributions.IsComplete) return false;
        (IsCaptured, IsAlarmed) = (true, false);
        return PublishIf(true);
    }

    /// <summary>Aims the camp at a village. The first one stays its aim.</summary>
    public bool AssignAggroVillage(SceneEntityId villageId)
    {
        if (villageId.IsEmpty) throw new ArgumentException("An aggro village ID is required.", nameof(villageId));
        if (!AggroVillageId.IsEmpty) return false;
        AggroVillageId = villageId;
        return PublishIf(true);
    }

    public bool ClearAggroVillage()
    {
        if (AggroVillageId.IsEmpty && !IsAlarmed) return false;
        (AggroVillageId, IsAlarmed) = (default, false);
        return PublishIf(true);
    }

    /// <summary>The camp is destroyed and belongs to nobody again.</summary>
    public void Die()
    {
        (IsCaptured, IsAlarmed, AggroVillageId) = (false, false, default);
        Contributions.Reset();
        Ownership.Clear(unownedTeam);
        PublishIf(true);
    }

    /// <summary>Takes over a state that arrived from elsewhere, and tells nobody.</summary>
    public void Restore(
        SceneEntityId ownerVillageId, SceneEntityId aggroVillageId, TeamId team, bool captured, bool alarmed,
        IEnumerable<UnitContribution> contributions)
    {
        if (team.IsEmpty) throw new ArgumentException("A team is required.", nameof(team));
        Contributions.Restore(contributions);
        Ownership.Restore(ownerVillageId, team);
        (AggroVillageId, IsCaptured, IsAlarmed) = (aggroVillageId, captured, alarmed);
    }

    private bool PublishIf(bool changed)
    {
        if (changed) Changed?.Invoke(new(IsCaptured, IsAlarmed, OwnerVillageId, AggroVillageId, Team));
        return changed;
    }
}

/// <summary>How an enemy camp stands after a change.</summary>
public readonly record struct EnemyCampStateChanged(
    bool IsCaptured, bool IsAlarmed, SceneEntityId OwnerVillageId, SceneEntityId AggroVillageId, TeamId Team);
