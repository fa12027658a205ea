using Battlefield.Match;
using Battlefield.Network;
using Harness.Match.Proofs;

namespace Harness.Replay;

/// <summary>Who plays in a match between villages, and how each of them fares. Lists are in the order of the places.</summary>
public static class PvPFourSlotGameplayProbe
{
    /// <summary>Null where no villages fight each other.</summary>
    public static State? Read()
    {
        if (Find.First<ArenaMatch>().OrNull() is not { } match) return null;
        var (villages, bots) = (match.Villages, Find.All<BotSeat>());
        State state = new()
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
            NavigatingWarriors = [.. villages.Select(static village => village.OwnedWarriors.Count(static one => one.Fighter.Walker.IsOnGround))],
            VillageHealth = [.. villages.Select(static village => village.Get<HealthComponent>()!.CurrentHealth)],
            DiscoveryPort = ChallengeDiscovery.UsualPort,
            DiscoveryMap = Game.Scene.Name,
        };
        return Find.First<ArenaGuests>().OrNull() is { } guests ? guests.Describe(state) : state;
    }

    public sealed record State
    {
        public int Capacity { get; init; }

        public int Participants { get; init; }

        /// <summary>Guests who only count, how many of them have a village, and what came of their orders.</summary>
        public int ConnectedPeers { get; init; }

        public int AdmittedPeers { get; init; }

        public int CommandReplies { get; init; }

        public int FailedCommands { get; init; }

        public string[] Players { get; init; } = [];

        public int[] BotTicks { get; init; } = [];

        public int[] RejectedBotTicks { get; init; } = [];

        /// <summary>How far the host has come with the match; empty elsewhere.</summary>
        public string Phase { get; init; } = "";

        public string SimulationPhase { get; init; } = "";

        /// <summary>Why the guests gave up, and what each of them was told last that he didn't want to hear.</summary>
        public string Error { get; init; } = "";

        public string[] PeerMessages { get; init; } = [];

        /// <summary>Whether the match waited for the guest who lost his line, and went on when he was back.</summary>
        public bool PausedObserved { get; init; }

        public bool ResumedAfterReconnect { get; init; }

        public string[] VillageTeams { get; init; } = [];

        public int[] OwnedWarriors { get; init; } = [];

        /// <summary>Those of them who stand where one can walk.</summary>
        public int[] NavigatingWarriors { get; init; } = [];

        public float[] VillageHealth { get; init; } = [];

        /// <summary>What went by in the arena while it should have stood still.</summary>
        public float PausedSimulationSeconds { get; init; }

        public int DiscoveryReplies { get; init; }

        public int DiscoveryPort { get; init; }

        public string DiscoveryMap { get; init; } = "";

        /// <summary>How long frames took while the guests played.</summary>
        public double MedianFrameMs { get; init; }

        public double P95FrameMs { get; init; }

        public int MeasuredFrames { get; init; }
    }
}
