using SharedKernel.Identifiers;

namespace Domain.Match.Challenge;

/// <summary>Gives places to players and bots, and frees them again.</summary>
public sealed partial class ChallengeRoster
{
    public RosterClaim ClaimCreator(PlayerId creator) =>
        Refusal(creator)
        ?? (seats[0].IsTaken ? RosterClaim.Reject(RosterClaimCode.ReservedHostSlotUnavailable, creator) : Claim(0, creator));

    /// <summary>Gives the player the first free place after the host's.</summary>
    public RosterClaim ClaimNext(PlayerId challenger)
    {
        if (Refusal(challenger) is { } refusal) return refusal;
        var free = Array.FindIndex(seats, 1, seat => !seat.IsTaken);
        return free < 0 ? RosterClaim.Reject(RosterClaimCode.Full, challenger) : Claim(free, challenger);
    }

    public bool Release(PlayerId player)
    {
        var index = IndexOf(player);
        if (index < 0) return false;
        seats[index] = default;
        return true;
    }

    /// <summary>Notes that the player has lost his connection. He keeps his place.</summary>
    public bool Detach(PlayerId player) => Connect(player, false);

    public bool Reconnect(PlayerId player) => Connect(player, true);

    /// <summary>Notes that the player's village has fallen. He keeps his place. Returns false if that was already known.</summary>
    public bool MarkDefeated(PlayerId player)
    {
        var index = IndexOf(player);
        if (index < 0 || seats[index].IsDefeated) return false;
        seats[index] = seats[index] with { IsDefeated = true };
        return true;
    }

    /// <summary>Puts a bot into a free place, never into the host's.</summary>
    public bool ReserveBot(int slotIndex, PlayerId bot)
    {
        if (slotIndex < 1 || !IsSlot(slotIndex) || bot.IsEmpty || seats[slotIndex].IsTaken || IndexOf(bot) >= 0) return false;
        seats[slotIndex] = new(bot, true, ParticipantControllerKind.Bot);
        return true;
    }

    public bool ReleaseBot(int slotIndex)
    {
        if (!IsSlot(slotIndex) || !seats[slotIndex].IsBot) return false;
        seats[slotIndex] = default;
        return true;
    }

    public void Clear() => Array.Clear(seats);

    private RosterClaim? Refusal(PlayerId player) =>
        player.IsEmpty ? RosterClaim.Reject(RosterClaimCode.InvalidPlayer, player)
        : IndexOf(player) >= 0 ? RosterClaim.Reject(RosterClaimCode.DuplicatePlayer, player)
        : null;

    private RosterClaim Claim(int index, PlayerId player)
    {
        seats[index] = new(player, true, ParticipantControllerKind.Human);
        return RosterClaim.Accept(new(player, index, slots[index]));
    }

    private bool Connect(PlayerId player, bool connected)
    {
        var index = IndexOf(player);
        if (index < 0 || seats[index].IsConnected == connected) return false;
        seats[index] = seats[index] with { IsConnected = connected };
        return true;
    }
}
