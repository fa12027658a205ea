using SharedKernel.Identifiers;

namespace Domain.Match.Elimination;

/// <summary>Whether a match is over, and who has won it.</summary>
public readonly record struct ParticipantEliminationDecision(bool MatchEnded, CatalogId WinnerSlotId)
{
    public static ParticipantEliminationDecision Continue => default;

    public static ParticipantEliminationDecision Draw => new(true, default);

    public static ParticipantEliminationDecision Victory(CatalogId slotId) =>
        slotId.IsEmpty
            ? throw new ArgumentException("A winning participant requires a slot ID.", nameof(slotId))
            : new(true, slotId);
}
