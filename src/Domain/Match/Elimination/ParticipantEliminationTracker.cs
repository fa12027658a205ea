using Domain.Match.Challenge;
using SharedKernel.Identifiers;

namespace Domain.Match.Elimination;

/// <summary>Remembers which villages have fallen. The last side with a village left wins.</summary>
public sealed class ParticipantEliminationTracker
{
    private readonly CatalogId[] slotIds;
    private readonly CatalogId[] teamIds;
    private readonly HashSet<CatalogId> defeated = [];

    /// <summary>Tracks players who each fight for themselves.</summary>
    public ParticipantEliminationTracker(IReadOnlyList<CatalogId> participantSlotIds)
    {
        if (participantSlotIds is not { Count: >= 2 })
            throw Refusal("Elimination tracking requires at least two participant slots.");
        var known = new HashSet<CatalogId>();
        foreach (var slotId in participantSlotIds)
        {
            if (slotId.IsEmpty) throw Refusal("Participant slots require stable IDs.");
            if (!known.Add(slotId)) throw Refusal("Participant slot IDs must be unique.");
        }
        slotIds = teamIds = [.. participantSlotIds];

        static ArgumentException Refusal(string message) => new(message, nameof(participantSlotIds));
    }

    private ParticipantEliminationTracker(ChallengeRosterSlot[] slots) : this([.. slots.Select(slot => slot.SlotId)])
    {
        teamIds = [.. slots.Select(slot => slot.TeamId)];
        if (teamIds.Any(team => team.IsEmpty)) throw new ArgumentException("Participants require a team.", nameof(slots));
    }

    /// <summary>Returns a tracker for players in teams, who win and lose together.</summary>
    public static ParticipantEliminationTracker FromRoster(ChallengeRosterSlot[] slots)
    {
        ArgumentNullException.ThrowIfNull(slots);
        return new(slots);
    }

    public bool Contains(CatalogId slotId) => slotIds.Contains(slotId);

    /// <summary>
    /// Notes that a village has fallen, and returns whether that ends the match. The winning team is named by its first slot that still
    /// stands.
    /// </summary>
    public ParticipantEliminationDecision MarkDefeated(CatalogId slotId)
    {
        if (!Contains(slotId))
            throw new ArgumentException("The defeated participant is not part of this match.", nameof(slotId));
        if (!defeated.Add(slotId)) return ParticipantEliminationDecision.Continue;

        var first = Array.FindIndex(slotIds, id => !defeated.Contains(id));
        if (first < 0) return ParticipantEliminationDecision.Draw;
        for (var i = first + 1; i < slotIds.Length; i++)
            if (teamIds[i] != teamIds[first] && !defeated.Contains(slotIds[i])) return ParticipantEliminationDecision.Continue;
        return ParticipantEliminationDecision.Victory(slotIds[first]);
    }

    public void Reset() => defeated.Clear();
}

/// <summary>Whether a match is over, and the slot of the winner, which is empty after a draw.</summary>
public readonly record struct ParticipantEliminationDecision(bool MatchEnded, CatalogId WinnerSlotId)
{
    public static ParticipantEliminationDecision Continue => default;

    public static ParticipantEliminationDecision Draw => new(true, default);

    public static ParticipantEliminationDecision Victory(CatalogId slotId) =>
        slotId.IsEmpty
            ? throw new ArgumentException("A winning participant requires a slot ID.", nameof(slotId))
            : new(true, slotId);
}
