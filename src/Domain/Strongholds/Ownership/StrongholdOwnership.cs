using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Strongholds.Ownership;

/// <summary>The village that owns a stronghold, and the side that the stronghold is on.</summary>
public sealed class StrongholdOwnership(TeamId initialTeam)
{
    /// <summary>Raised after <see cref="Membership"/> has reported a change of sides.</summary>
    public event Action<StrongholdOwnershipChanged>? Changed;

    /// <summary>Empty while the stronghold has no owner.</summary>
    public SceneEntityId OwnerVillageId { get; private set; }

    public StrongholdTeamMembership Membership { get; } = new(initialTeam);

    /// <summary>Gives the stronghold to a village. Returns false when nothing changed.</summary>
    public bool Assign(SceneEntityId ownerVillageId, TeamId team)
    {
        if (ownerVillageId.IsEmpty) throw new ArgumentException("An owner village ID is required.", nameof(ownerVillageId));
        if (team.IsEmpty) throw new ArgumentException("An owner team is required.", nameof(team));
        return SetOwner(ownerVillageId, team);
    }

    /// <summary>Takes the stronghold from its owner. Returns false when nothing changed.</summary>
    public bool Clear(TeamId unownedTeam)
    {
        if (unownedTeam.IsEmpty) throw new ArgumentException("An unowned team is required.", nameof(unownedTeam));
        return SetOwner(default, unownedTeam);
    }

    /// <summary>Sets a state that arrived from elsewhere, without raising events.</summary>
    public void Restore(SceneEntityId ownerVillageId, TeamId team)
    {
        Membership.Restore(team);
        OwnerVillageId = ownerVillageId;
    }

    private bool SetOwner(SceneEntityId owner, TeamId team)
    {
        var (previousOwner, previousTeam) = (OwnerVillageId, Membership.Team);
        if (owner == previousOwner && team == previousTeam) return false;
        OwnerVillageId = owner;
        Membership.ChangeTo(team);
        Changed?.Invoke(new(previousOwner, owner, previousTeam, team));
        return true;
    }
}

/// <summary>A change of a stronghold's owner. An owner is empty where there was or is none.</summary>
public readonly record struct StrongholdOwnershipChanged(
    SceneEntityId PreviousOwner, SceneEntityId CurrentOwner, TeamId PreviousTeam, TeamId CurrentTeam);
