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
/// A match between villages. All of them begin alike, and the last side with a village left wins. Camps attack only villages that
/// provoke them.
/// </summary>
[OnlyOne]
public sealed class ArenaMatch : Component, ISimulationBehaviour
{
    private readonly Dictionary<SceneEntityId, WarriorDestination> places = [];
    private readonly HashSet<int> fallenPlaces = [];
    private BattleWaves battleWaves = null!;
    private Commander commander = null!;
    private ParticipantEliminationTracker eliminations = null!;
    private Village[] villages = [];
    private ChallengeRosterSlot[] slots = [];
    private Participant[] participants = [];
    private VillageFate[] fates = [];

    /// <summary>Raised once for each match, when <see cref="WinnerIndex"/> says who has won it.</summary>
    public event Action? MatchEnded;

    /// <summary>Raised when a player has come, left or been disconnected, or when a village has fallen, with its place in the match.</summary>
    public event Action<int>? ParticipantChanged;

    /// <summary>Whether the match waits for players, and is begun by other code. Set by the scene.</summary>
    public bool AwaitsPlayers { get; set; }

    /// <summary>The villages, in the order of their places in the match.</summary>
    public IReadOnlyList<Village> Villages => villages;

    /// <summary>The places in the match, each with its side.</summary>
    public IReadOnlyList<ChallengeRosterSlot> Slots => slots;

    /// <summary>The players who lead the villages, in the same order. They have no names if only one machine plays.</summary>
    public IReadOnlyList<Participant> Participants => participants;

    /// <summary>How each village has fared. This is the same on all machines.</summary>
    public IReadOnlyList<VillageFate> Fates => fates;

    /// <summary>All places of the arena that warriors can be sent to.</summary>
    public IEnumerable<WarriorDestination> Destinations => places.Values.Where(static place => place != null);

    /// <summary>Place of the village that has won, or of the first village on the winning side; -1 while there is no winner.</summary>
    public int WinnerIndex { get; private set; } = -1;

    public bool IsRunning { get; private set; }

    public MatchStatusReadModel Status
    {
        get
        {
            var phase = HasEnded ? MatchStatusPhase.Ended
                : !IsRunning ? MatchStatusPhase.WaitingForPlayers
                : SceneSimulation.IsPaused(this) ? MatchStatusPhase.Paused : MatchStatusPhase.Running;
            return MatchStatusReadModel.FromPresentationPhase(phase, hasOutcome: WinnerIndex >= 0, HasWon);
        }
    }

    public bool HasEnded { get; private set; }

    /// <summary>Reason why the match was broken off; empty if it was played to its end.</summary>
    public string Interruption { get; private set; } = "";

    /// <summary>Whether the player at this machine, or an ally of his, has won.</summary>
    private bool HasWon => VillageAt(WinnerIndex).OrNull() is { } winner && commander.LocalVillage.OrNull() is { } mine && winner.Team == mine.Team;

    public MatchDayNightRuntime DayNight => MatchDayNightRuntime.Install(this, battleWaves);

    /// <summary>Returns the side for which a village of an arena fights.</summary>
    public static CombatTeam SideOf(string arena, int place) =>
        TeamMembership.ToLegacy(TeamId.Parse($"team.{PvPArenaCatalog.TeamForSlot(arena, place)}"));

    /// <summary>Called by the code that builds the scene, before the match begins.</summary>
    public void Configure(BattleWaves waves, Commander localCommander, IEnumerable<Village> rivals)
    {
        (battleWaves, commander, villages) = (waves, localCommander, [.. rivals]);
        slots = [.. villages.Select((village, place) => new ChallengeRosterSlot(CatalogId.Parse($"village.{place + 1}"), village.TeamId.Value))];
        eliminations = ParticipantEliminationTracker.FromRoster(slots);
        participants = [.. villages.Select(static _ => Participant.Nobody)];
        fates = new VillageFate[villages.Length];
    }

    /// <summary>Sets who leads a village. Called by the code that lets players in, and on other machines with what arrives from there.</summary>
    public void SetParticipant(int place, Participant now)
    {
        if (participants[place] == now) return;
        participants[place] = now;
        ParticipantChanged?.Invoke(place);
    }

    /// <summary>
    /// Sets how a village has fared. Called before a village falls for another reason than its foes; on other machines it is called for
    /// every village that falls.
    /// </summary>
    public void SetFate(int place, VillageFate now)
    {
        if (fates[place] == now) return;
        fates[place] = now;
        ParticipantChanged?.Invoke(place);
    }

    /// <summary>Begins a match anew, without buffs and with the initial gold of every village.</summary>
    public void BeginMatch()
    {
        (WinnerIndex, IsRunning, HasEnded) = (-1, true, false);
        fallenPlaces.Clear();
        eliminations.Reset();
        DayNight.Cycle.Begin();
        foreach (var village in villages)
        {
            village.VillageBuffs.OrNull()?.ResetForNewMatch();
            if (village.Purse.OrNull() is { } purse) purse.SetResources(purse.InitialResources);
        }
        SceneSimulation.Find(this).OrNull()?.SetScale(1);
    }

    /// <summary>Ends the match. If the number is below 0, no village has won.</summary>
    public void EndMatch(int winner)
    {
        if (!IsRunning) return;
        // The number may come from another machine, so it is checked.
        (WinnerIndex, IsRunning, HasEnded) = (winner < villages.Length ? winner : -1, false, true);
        battleWaves.EndGame(HasWon);
        MatchEnded?.Invoke();
    }

    /// <summary>
    /// Counts a village as defeated because its player leaves. Returns the place of the winner, or a number below 0 while several sides
    /// are left.
    /// </summary>
    public int EliminateLeaver(int place) => IsRunning ? WinnerBy(eliminations.MarkDefeated(slots[place].SlotId)) : -1;

    /// <summary>Ends the match without a winner, on a machine that can't follow it any more.</summary>
    public void Abort(string why)
    {
        if (IsRunning) Interruption = why;
        EndMatch(-1);
    }

    /// <summary>Returns the village at a place of the match, counted from 0, or null if there is none.</summary>
    public Village? VillageAt(int place) => place >= 0 && place < villages.Length ? villages[place] : null;

    /// <summary>Returns the place of a village in the match, or -1 if it doesn't take part.</summary>
    public int PlaceOf(Village? village) => Array.IndexOf(villages, village);

    /// <summary>Returns the place that commands call by an id, or null if there is none here.</summary>
    public WarriorDestination? Find(SceneEntityId place) => places.GetValueOrDefault(place).OrNull();

    /// <summary>
    /// Sends out new warriors of a village. If they can't go to the given place, or would start there, they march on a rival's village.
    /// </summary>
    public bool SpawnWarriors(Village? village, WarriorType type, WarriorDestination? place, int amount)
    {
        if (village == null) return false;
        if (place == null || village.IsWarriorSpawnPoint(place) || !place.CanReceiveOrdersFrom(village))
            place = FindRival(village);
        return place != null && village.SpawnWarriors(type, place, amount);
    }

    /// <summary>Selects the village to which the player at this machine sends his warriors until he chooses another place.</summary>
    public void SelectDefaultDestination() => commander.SelectDefaultDestination(FindRival(commander.LocalVillage!));

    /// <summary>Ids depend on an object's place in the scene, so all of them are looked up before warriors are added to it.</summary>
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
        if (!commander.EnsureMatchCommands()) throw new InvalidOperationException("The match has no commands.");
    }

    /// <summary>
    /// Ends the match if only one side is left. This runs after all deaths of a frame, since villages that fall in the same frame fall
    /// together.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (!IsRunning) return;
        var verdict = ParticipantEliminationDecision.Continue;
        for (var place = 0; place < villages.Length; place++)
        {
            if (!villages[place].IsDefeated || !fallenPlaces.Add(place)) continue;
            if (fates[place] == VillageFate.Stands) SetFate(place, VillageFate.Stormed);
            foreach (var village in villages) village.TurnBackFrom(villages[place].Get<WarriorDestination>());
            CalmCampsProvokedBy(villages[place]);
            FreeRuinsOf(villages[place]);
            verdict = eliminations.MarkDefeated(slots[place].SlotId);
        }
        if (verdict.MatchEnded) EndMatch(WinnerBy(verdict));
    }

    /// <summary>
    /// Calms the camps that a fallen village has provoked. Otherwise their raids would gather before its burnt houses, and their gates
    /// would stay shut to all others.
    /// </summary>
    private void CalmCampsProvokedBy(Village fallen)
    {
        foreach (var spawner in battleWaves.Spawners)
            if (spawner.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp && camp.AggroVillage == fallen) camp.ApplyDeathConsequences();
    }

    /// <summary>
    /// Frees the ruins that were reserved for a fallen village. Otherwise they would stay shut to all others for the rest of the match.
    /// </summary>
    private void FreeRuinsOf(Village fallen)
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

    private WarriorDestination? FindRival(Village village) =>
        villages.FirstOrDefault(rival => !rival.IsDefeated && rival.Team != village.Team).OrNull()?.Get<WarriorDestination>();

    private int WinnerBy(ParticipantEliminationDecision verdict) => Array.FindIndex(slots, slot => slot.SlotId == verdict.WinnerSlotId);
}
