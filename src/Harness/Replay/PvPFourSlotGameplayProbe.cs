using Battlefield.Match;
using Battlefield.Network;
using Harness.Match.Proofs;

namespace Harness.Replay;

/// <summary>
/// Reads who plays in a match that simulated players have filled, and how each of them fares. Arrays are in the order of the places.
/// </summary>
public static class PvPFourSlotGameplayProbe
{
    /// <summary>Returns null where no villages fight each other, or no simulated players were asked for.</summary>
    public static State? Read()
    {
        if (Find.First<ArenaMatch>().OrNull() is not { } match || Find.First<ArenaGuests>().OrNull() is not { } guests) return null;
        var (villages, bots) = (match.Villages, Find.All<BotSeat>());
        return guests.Describe(new()
        {
            Capacity = villages.Count,
            Participants = match.Participants.Count(static one => one.Presence is Presence.Here or Presence.Bot or Presence.Lost),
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
        });
    }

    public sealed record State
    {
        public int Capacity { get; init; }

        public int Participants { get; init; }

        /// <summary>
        /// Number of simulated guests, of whom <see cref="AdmittedPeers"/> have a village. They got <see cref="CommandReplies"/>
        /// answers to their orders, <see cref="FailedCommands"/> of them refusals.
        /// </summary>
        public int ConnectedPeers { get; init; }

        public int AdmittedPeers { get; init; }

        public int CommandReplies { get; init; }

        public int FailedCommands { get; init; }

        public int[] BotTicks { get; init; } = [];

        public int[] RejectedBotTicks { get; init; } = [];

        /// <summary>State of the match on its host; empty on other machines.</summary>
        public string Phase { get; init; } = "";

        public string SimulationPhase { get; init; } = "";

        /// <summary>
        /// Fault that ended the guests' visit, if any. <see cref="PeerMessages"/> has the last refusal or farewell that each of them
        /// got.
        /// </summary>
        public string Error { get; init; } = "";

        public string[] PeerMessages { get; init; } = [];

        /// <summary>
        /// Whether the match waited when a guest lost his connection. <see cref="ResumedAfterReconnect"/> says whether it went on when
        /// he was back.
        /// </summary>
        public bool PausedObserved { get; init; }

        public bool ResumedAfterReconnect { get; init; }

        public string[] VillageTeams { get; init; } = [];

        public int[] OwnedWarriors { get; init; } = [];

        /// <summary>Number of warriors who stand where they can walk.</summary>
        public int[] NavigatingWarriors { get; init; } = [];

        public float[] VillageHealth { get; init; } = [];

        /// <summary>Game seconds that passed in the arena although it should have stood still.</summary>
        public float PausedSimulationSeconds { get; init; }

        public int DiscoveryReplies { get; init; }

        public int DiscoveryPort { get; init; }

        public string DiscoveryMap { get; init; } = "";

        /// <summary>Median of the milliseconds that frames took while the guests played.</summary>
        public double MedianFrameMs { get; init; }

        public double P95FrameMs { get; init; }

        public int MeasuredFrames { get; init; }
    }
}
