using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;

namespace Harness.Replay;

/// <summary>Who plays in a match between villages, and how each of them fares. Lists are in the order of the places.</summary>
public static class PvPFourSlotGameplayProbe
{
    /// <summary>Null where no villages fight each other.</summary>
    public static State? Read()
    {
        if (Find.First<ArenaMatch>().OrNull() is not { } match) return null;
        var (villages, bots) = (match.Villages, Find.All<BotSeat>());
        return new()
        {
            Capacity = villages.Count,
            Participants = match.Participants.Count(static one => one.Presence is Presence.Here or Presence.Bot or Presence.Lost),
            Players = [.. match.Participants.Select(static one => one.Presence == Presence.Bot ? "bot" : one.Name)],
            BotTicks = [.. bots.Select(static bot => bot.Decisions)],
            RejectedBotTicks = [.. bots.Select(static bot => bot.Refusals)],
            Phase = $"{Find.First<MatchHost>().OrNull()?.Report?.State}",
            SimulationPhase = $"{match.Status.SessionPhase}",
            VillageTeams = [.. villages.Select(static village => $"{village.TeamId}")],
            OwnedWarriors = [.. villages.Select(static village => village.OwnedWarriors.Count)],
            VillageHealth = [.. villages.Select(static village => village.Get<HealthComponent>()!.CurrentHealth)],
            DiscoveryPort = ChallengeDiscovery.UsualPort,
            DiscoveryMap = Game.Scene.Name,
        };
    }

    public sealed record State
    {
        public int Capacity { get; init; }

        public int Participants { get; init; }

        public string[] Players { get; init; } = [];

        public int[] BotTicks { get; init; } = [];

        public int[] RejectedBotTicks { get; init; } = [];

        /// <summary>How far the host has come with the match; empty elsewhere.</summary>
        public string Phase { get; init; } = "";

        public string SimulationPhase { get; init; } = "";

        public string[] VillageTeams { get; init; } = [];

        public int[] OwnedWarriors { get; init; } = [];

        public float[] VillageHealth { get; init; } = [];

        public int DiscoveryPort { get; init; }

        public string DiscoveryMap { get; init; } = "";
    }
}
