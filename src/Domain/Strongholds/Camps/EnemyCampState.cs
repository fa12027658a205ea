using Domain.Strongholds.Contributions;
using Domain.Strongholds.Ownership;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Strongholds.Camps;

/// <summary>
/// The state of an enemy camp. It sleeps until it is aimed at a village. It is alarmed when a village's warriors claim it, and captured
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

    /// <summary>Raised once for each call that changed something, after the events of <see cref="Ownership"/>.</summary>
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

    /// <summary>Called when a village's warriors arrive. Returns false if the camp is captured or another village was first.</summary>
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

    /// <summary>Gives the camp to the village that has claimed it. Returns false while warriors are missing.</summary>
    public bool Capture()
    {
        if (IsCaptured || OwnerVillageId.IsEmpty || !Contributions.IsComplete) return false;
        (IsCaptured, IsAlarmed) = (true, false);
        return PublishIf(true);
    }

    /// <summary>Aims the camp at a village. Returns false if it is already aimed at one.</summary>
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

    /// <summary>Called when the camp is destroyed. It has no owner after that.</summary>
    public void Die()
    {
        (IsCaptured, IsAlarmed, AggroVillageId) = (false, false, default);
        Contributions.Reset();
        Ownership.Clear(unownedTeam);
        PublishIf(true);
    }

    /// <summary>Sets a state that arrived from elsewhere, without raising events.</summary>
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

/// <summary>The state of an enemy camp after a change.</summary>
public readonly record struct EnemyCampStateChanged(
    bool IsCaptured, bool IsAlarmed, SceneEntityId OwnerVillageId, SceneEntityId AggroVillageId, TeamId Team);
