using SharedKernel.Identifiers;

namespace Domain.Match.Challenge;

/// <summary>A place in a challenge: the village that its player defends, and his side.</summary>
public readonly record struct ChallengeRosterSlot
{
    public ChallengeRosterSlot(CatalogId villageId, CatalogId teamId) : this(villageId, villageId, teamId)
    {
    }

    public ChallengeRosterSlot(CatalogId slotId, CatalogId villageId, CatalogId teamId)
    {
        if (slotId.IsEmpty) throw new ArgumentException("A roster slot requires a stable slot ID.", nameof(slotId));
        if (villageId.IsEmpty) throw new ArgumentException("A roster slot requires a village ID.", nameof(villageId));
        if (teamId.IsEmpty) throw new ArgumentException("A roster slot requires a team ID.", nameof(teamId));
        (SlotId, VillageId, TeamId) = (slotId, villageId, teamId);
    }

    public CatalogId SlotId { get; }

    public CatalogId VillageId { get; }

    public CatalogId TeamId { get; }

    public bool IsEmpty => SlotId.IsEmpty;

    public override int GetHashCode() => FieldHash.Of(SlotId.GetHashCode(), VillageId.GetHashCode(), TeamId.GetHashCode());
}

public enum ParticipantControllerKind
{
    Human = 0,
    Bot = 1,
}
