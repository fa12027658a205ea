using Application.Game.Lobby;
using Application.Match.Status;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.Match.Challenge;
using Domain.Match.Elimination;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Match;

/// <summary>
/// A match between villages: it begins alike for all of them, and the last side with a village left has won. Nobody aims the camps:
/// they turn on whoever provokes them.
/// </summary>
[OnlyOne]
public sealed class ArenaMatch : Component, ISimulationBehaviour
{
    private readonly Dictionary<SceneEntityId, WarriorDestination> places = [];
    private readonly HashSet<int> fallen = [];
    private BattleWaves spawns = null!;
    private Commander controller = null!;
    private ParticipantEliminationTracker eliminations = null!;
    private Village[] villages = [];
    private ChallengeRosterSlot[] slots = [];
    private Participant[] participants = [];
    private VillageFate[] fates = [];

    /// <summary>Told once for each match, when <see cref="WinnerIndex"/> says who has won it.</summary>
    public event Action? MatchEnded;

    /// <summary>Told with the place in the match at which somebody has come, gone or been lost, or whose village has fallen.</summary>
    public event Action<int>? ParticipantChanged;

    /// <summary>Whether somebody else says when it begins; scenes set it.</summary>
    public bool AwaitsPlayers { get; set; }

    /// <summary>In the order of their places in the match.</summary>
    public IReadOnlyList<Village> Villages => villages;

    /// <summary>Who can take part, and on which side.</summary>
    public IReadOnlyList<ChallengeRosterSlot> Slots => slots;

    /// <summary>Who leads which village. Nobody is named where only one machine plays.</summary>
    public IReadOnlyList<Participant> Participants => participants;

    /// <summary>Whether everybody who has taken part is still there, so that they could meet again.</summary>
    public bool IsComplete => Array.TrueForAll(participants, static one => one.Presence is Presence.Here or Presence.Bot);

    /// <summary>How each village has fared. All machines know the same.</summary>
    public IReadOnlyList<VillageFate> Fates => fates;

    /// <summary>What each village has done.</summary>
    public MatchTally Tally => Get<MatchTally>()!;

    /// <summary>The place of the village that stood to the last, or the first of its side; -1 as long as nobody has won.</summary>
    public int WinnerIndex { get; private set; } = -1;

    public bool IsRunning { get; private set; }

    public MatchStatusReadModel Status
    {
        get
        {
            var phase = HasEnded ? MatchStatusPhase.Ended
                : !IsRunning ? MatchStatusPhase.WaitingForPlayers
                : SceneSimulation.IsPaused(this) ? MatchStatusPhase.Paused : MatchStatusPhase.Running;
            return MatchStatusReadModel.FromPresentationPhase(phase, HasEnded, HasWon);
        }
    }

    public bool HasEnded { get; private set; }

    /// <summary>Why it couldn't go on; empty when it was played to its end.</summary>
    public string Interruption { get; private set; } = "";

    /// <summary>Whether the player at this machine, or an ally of his, has won.</summary>
    private bool HasWon => VillageAt(WinnerIndex).OrNull() is { } winner && controller.LocalVillage.OrNull() is { } mine && winner.Team == mine.Team;

    public MatchDayNightRuntime DayNight => MatchDayNightRuntime.Install(this, spawns);

    /// <summary>The side for which a village of an arena fights.</summary>
    public static CombatTeam SideOf(string arena, int place) =>
        TeamMembership.ToLegacy(TeamId.Parse($"team.{PvPArenaCatalog.TeamForSlot(arena, place)}"));

    /// <summary>Told before the match begins, by whoever builds the scene.</summary>
    public void Configure(BattleWaves spawnController, Commander gameController, IEnumerable<Village> rivals)
    {
        (spawns, controller, villages) = (spawnController, gameController, [.. rivals]);
        slots = [.. villages.Select((village, place) => new ChallengeRosterSlot(CatalogId.Parse($"village.{place + 1}"), village.TeamId.Value))];
        eliminations = ParticipantEliminationTracker.FromRoster(slots);
        participants = [.. villages.Select(static _ => Participant.Nobody)];
        fates = new VillageFate[villages.Length];
        Add<MatchTally>().Configure(villages);
    }

    /// <summary>Told by whoever lets players in, and on other machines by what comes from there.</summary>
    public void SetParticipant(int place, Participant now)
    {
        if (participants[place] == now) return;
        participants[place] = now;
        ParticipantChanged?.Invoke(place);
    }

    /// <summary>Told of a village that falls for another reason than its foes, before it does, and on other machines of each.</summary>
    public void SetFate(int place, VillageFate now)
    {
        if (fates[place] == now) return;
        fates[place] = now;
        ParticipantChanged?.Invoke(place);
    }

    /// <summary>The line to the others is cut after the end, and nobody is left for a rematch.</summary>
    public void Disperse()
    {
        for (var place = 0; place < participants.Length; place++)
            if (participants[place].Presence != Presence.Bot && villages[place] != controller.LocalVillage)
                SetParticipant(place, participants[place] with { Presence = Presence.Gone, SecondsLeft = 0, WantsRematch = false });
    }

    /// <summary>Begins a match anew: nobody has a buff, and every purse holds what it held at first.</summary>
    public void BeginMatch()
    {
        (WinnerIndex, IsRunning, HasEnded) = (-1, true, false);
        fallen.Clear();
        eliminations.Reset();
        Tally.Clear();
        DayNight.Cycle.Begin();
        foreach (var village in villages)
        {
            village.VillageBuffs.OrNull()?.ResetForNewMatch();
            if (village.Purse.OrNull() is { } purse) purse.SetResources(purse.InitialResources);
        }
        SceneSimulation.Find(this).OrNull()?.SetScale(1);
    }

    /// <summary>Ends the match. Below 0 nobody has won.</summary>
    public void EndMatch(int winner)
    {
        if (!IsRunning) return;
        // Another machine may name whom it likes.
        (WinnerIndex, IsRunning, HasEnded) = (winner < villages.Length ? winner : -1, false, true);
        spawns.EndGame(HasWon);
        MatchEnded?.Invoke();
    }

    /// <summary>Who has won if somebody takes his village out of the match, by his place; below 0 as long as several sides are left.</summary>
    public int WinnerWithout(int place) => IsRunning ? WinnerBy(eliminations.MarkDefeated(slots[place].SlotId)) : -1;

    /// <summary>Ends the match without a winner, for whoever can't follow it any more.</summary>
    public void BreakOff(string why)
    {
        if (IsRunning) Interruption = why;
        EndMatch(-1);
    }

    /// <summary>The village at a place of the match, counted from 0; null where there is none.</summary>
    public Village? VillageAt(int place) => place >= 0 && place < villages.Length ? villages[place] : null;

    /// <summary>The reverse; -1 for a village that doesn't take part.</summary>
    public int PlaceOf(Village? village) => Array.IndexOf(villages, village);

    /// <summary>
    /// Whether one village comes after another round the arena's middle. Of two neighbours as near as each other whoever has no other
    /// reason turns on that one, or all would turn on the same.
    /// </summary>
    public bool IsNextRound(Village after, Village next)
    {
        var middle = villages.Aggregate(Vector3.Zero, static (sum, village) => sum + village.Transform.Position) / villages.Length;
        return Vector3.Cross(after.Transform.Position - middle, next.Transform.Position - middle).Y > 0;
    }

    /// <summary>The place that commands call by a name; null when there is none of that name here.</summary>
    public WarriorDestination? Find(SceneEntityId place) => places.GetValueOrDefault(place).OrNull();

    /// <summary>Sends a village's new people out. When they can't go where they should they march on the next rival.</summary>
    public bool SpawnWarriors(Village? village, WarriorType type, WarriorDestination? place, int amount)
    {
        if (village == null) return false;
        if (place == null || village.IsWarriorSpawnPoint(place) || !place.CanReceiveOrdersFrom(village))
            place = villages.FirstOrDefault(rival => !rival.IsDefeated && rival.Team != village.Team).OrNull()?.Get<WarriorDestination>();
        return place != null && village.SpawnWarriors(type, place, amount);
    }

    /// <summary>Names hang on places in the scene, so all are settled before anybody walks into it.</summary>
    protected override void OnCreate()
    {
        List<WarriorDestination> all = [];
        Owner.Scene.Find(all);
        foreach (var place in all) places.Add(place.SceneId, place);
    }

    protected override void OnStart()
    {
        if (AwaitsPlayers) return;
        BeginMatch();
        if (!controller.EnsureMatchCommands()) throw new InvalidOperationException("The match has no commands.");
    }

    /// <summary>Whoever falls in the same frame falls together: only when all its deaths are known does it show who is left.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsRunning) return;
        var verdict = ParticipantEliminationDecision.Continue;
        for (var place = 0; place < villages.Length; place++)
        {
            if (!villages[place].IsDefeated || !fallen.Add(place)) continue;
            if (fates[place] == VillageFate.Stands) SetFate(place, VillageFate.Stormed);
            foreach (var village in villages) village.TurnBackFrom(villages[place].Get<WarriorDestination>());
            CalmCampsProvokedBy(villages[place]);
            LeaveRuinsOf(villages[place]);
            verdict = eliminations.MarkDefeated(slots[place].SlotId);
        }
        if (verdict.MatchEnded) EndMatch(WinnerBy(verdict));
    }

    /// <summary>Their raids would gather before the burnt houses, ever more of them, and their gates stay shut to everybody else.</summary>
    private void CalmCampsProvokedBy(Village fallen)
    {
        foreach (var spawner in spawns.Spawners)
            if (spawner.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp && camp.AggroVillage == fallen) camp.ApplyDeathConsequences();
    }

    /// <summary>They were kept for the village that has fallen, and would be shut to everybody else for the rest of the match.</summary>
    private void LeaveRuinsOf(Village fallen)
    {
        List<Tower> towers = [];
        Owner.Scene.Find(towers);
        foreach (var tower in towers)
        {
            if (!tower.IsRuin || tower.OwnerVillage != fallen) continue;
            tower.Get<Garrison>()!.Leave();
            tower.SetOwnerVillage(null);
        }
    }

    private int WinnerBy(ParticipantEliminationDecision verdict) => Array.FindIndex(slots, slot => slot.SlotId == verdict.WinnerSlotId);
}
