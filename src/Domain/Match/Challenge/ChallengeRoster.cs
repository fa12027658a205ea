using SharedKernel.Identifiers;

namespace Domain.Match.Challenge;

/// <summary>The players of a challenge and their villages. The first slot is the host's.</summary>
public sealed partial class ChallengeRoster
{
    private readonly ChallengeRosterSlot[] slots;
    private readonly Seat[] seats;

    public ChallengeRoster(ChallengeFormat format, IReadOnlyList<ChallengeRosterSlot> villageSlots)
    {
        if (format is not (ChallengeFormat.OneVsOne or ChallengeFormat.AuthoredSlots))
            throw new ArgumentOutOfRangeException(nameof(format));
        ArgumentNullException.ThrowIfNull(villageSlots);
        if (villageSlots.Count < 2)
            throw new ArgumentException("A challenge roster requires at least two authored village slots.", nameof(villageSlots));
        slots = [.. villageSlots];
        RequireOpponents(slots);
        seats = new Seat[slots.Length];
        Format = format;
    }

    public ChallengeFormat Format { get; }

    public int Capacity => slots.Length;

    /// <summary>Number of taken places, including those of bots.</summary>
    public int Count => seats.Count(seat => seat.IsTaken);

    public bool IsFull => Count == Capacity;

    public int ConnectedCount => seats.Count(seat => seat.IsConnected);

    public int ConnectedHumanCount => seats.Count(seat => seat.IsConnected && !seat.IsBot);

    /// <summary>Whether every place without a bot is held by a connected player. Defeated players needn't be connected.</summary>
    public bool AreHumanSlotsConnected => seats.All(seat => seat.IsBot || seat.IsConnected || seat.IsDefeated);

    public bool HasBots => seats.Any(seat => seat.IsBot);

    public bool TryGetPlayerAt(int slotIndex, out PlayerId player)
    {
        player = IsSlot(slotIndex) ? seats[slotIndex].Player : default;
        return !player.IsEmpty;
    }

    public bool TryGetAssignment(PlayerId player, out RosterAssignment assignment)
    {
        var index = IndexOf(player);
        assignment = index < 0 ? default : new(player, index, slots[index]);
        return index >= 0;
    }

    /// <summary>Returns the player's slot, or −1.</summary>
    public int IndexOf(PlayerId player) => player.IsEmpty ? -1 : Array.FindIndex(seats, seat => seat.Player == player);

    public bool IsConnected(PlayerId player) => IndexOf(player) is >= 0 and var index && seats[index].IsConnected;

    public bool IsBot(PlayerId player) => IndexOf(player) is >= 0 and var index && seats[index].IsBot;

    public bool IsDefeated(PlayerId player) => IndexOf(player) is >= 0 and var index && seats[index].IsDefeated;

    /// <summary>Returns a roster with the same places in another format, all of them free.</summary>
    internal ChallengeRoster Emptied(ChallengeFormat format) => new(format, slots);

    private static void RequireOpponents(ChallengeRosterSlot[] slots)
    {
        for (var i = 0; i < slots.Length; i++)
        {
            if (slots[i].IsEmpty) throw new ArgumentException("Authored roster slots cannot be empty.", nameof(slots));
            foreach (var earlier in slots.AsSpan(0, i))
            {
                if (earlier.SlotId == slots[i].SlotId)
                    throw new ArgumentException("Authored roster slot IDs must be unique.", nameof(slots));
                if (earlier.VillageId == slots[i].VillageId)
                    throw new ArgumentException("Authored roster village IDs must be unique.", nameof(slots));
            }
        }
        if (slots.All(slot => slot.TeamId == slots[0].TeamId))
            throw new ArgumentException("A challenge requires at least two opposing teams.", nameof(slots));
    }

    private bool IsSlot(int slotIndex) => (uint)slotIndex < slots.Length;

    /// <summary>The player in a slot. The default value is a free slot.</summary>
    private readonly record struct Seat(PlayerId Player, bool IsConnected, ParticipantControllerKind Controller)
    {
        public bool IsTaken => !Player.IsEmpty;

        public bool IsBot => Controller == ParticipantControllerKind.Bot;

        /// <summary>Whether the player's village has fallen. He may stay and watch.</summary>
        public bool IsDefeated { get; init; }
    }
}
