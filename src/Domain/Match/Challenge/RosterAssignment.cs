using SharedKernel.Identifiers;

namespace Domain.Match.Challenge;

/// <summary>The village that a player defends, and his side.</summary>
public readonly record struct RosterAssignment
{
    public RosterAssignment(PlayerId player, int slotIndex, ChallengeRosterSlot slot) =>
        (Player, SlotIndex, VillageId, TeamId) = (player, slotIndex, slot.VillageId, slot.TeamId);

    public PlayerId Player { get; }

    public int SlotIndex { get; }

    public CatalogId VillageId { get; }

    public CatalogId TeamId { get; }

    public bool IsEmpty => Player.IsEmpty || VillageId.IsEmpty || TeamId.IsEmpty;

    public override int GetHashCode() =>
        FieldHash.Of(Player.GetHashCode(), SlotIndex, VillageId.GetHashCode(), TeamId.GetHashCode());
}
