using Application.Abilities;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Remote;
using Application.Match.Worker;
using Application.Transactions;
using Battlefield.Accounts;
using Battlefield.Forces;
using Battlefield.Match;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>
/// An arena that this machine simulates for players on several machines. It shows them what happens, gives each of them a village, and
/// carries out their commands. A <see cref="MatchRunner"/> decides when the match runs and when it waits.
/// </summary>
[OnlyOne]
public sealed partial class HostedMatch : Component, IMatchActions
{
    /// <summary>Seconds between two checks of the places and of the players' cooldowns.</summary>
    private const float CheckInterval = .5f;

    /// <summary>Seconds of a match after which players can no longer name their account. A slow service needs some of them.</summary>
    private const double LatestEnrolment = 60;

    /// <summary>Events that guests can't notice by themselves.</summary>
    private static readonly GameplayFeedbackEventType[] Hidden =
    [
        GameplayFeedbackEventType.WarriorSpawned, GameplayFeedbackEventType.EnemySpawned, GameplayFeedbackEventType.WaveSpawned,
        GameplayFeedbackEventType.HornPlayed,
    ];

    private readonly Dictionary<PlayerId, string> names = [];
    private readonly WaitingClock clock = new();
    private SeatWire?[] seats = [];
    private NetworkServer server = null!;
    private ArenaMatch match = null!;
    private PvPMatchSession session = null!;
    private MatchAdmission admission = null!;
    private MatchRunner runner = null!;
    private CommandIngress commands = null!;
    private ChallengeOffer hostOffer = null!;
    private RankedMatchReporter ranking = null!;
    private MatchScope? scope;
    private double nextCheck;
    private bool isEmpty;

    /// <summary>Raised when a match is over and all players have gone. The arena then has to be loaded anew.</summary>
    public event Action? Emptied;

    public MatchSessionId Session => session.SessionId;

    public MatchReport Report => runner.Report;

    public bool HasEnded => match.HasEnded;

    private ChallengeFormat Format => match.Slots.Count == 2 ? ChallengeFormat.OneVsOne : ChallengeFormat.AuthoredSlots;

    /// <summary>Begins to share the arena. Several matches may use the same door.</summary>
    public void Open(NetworkServer networkServer, MatchAdmission matchAdmission, SessionTickets tickets)
    {
        (server, admission, match) = (networkServer, matchAdmission, Owner.Scene.First<ArenaMatch>()!);
        session = new(MatchSessionId.New(), new(DateTime.UtcNow.Ticks), Format, match.Slots);
        runner = new(session, this, admission, tickets, clock);
        (hostOffer, seats) = (runner.MakeOffer()!, new SeatWire?[match.Slots.Count]);
        var commander = Owner.Scene.First<Commander>()!;
        CompatibilityCommandUnitOfWork unitOfWork = new();
        scope = new(new(
            session.SessionId, MatchAuthorityMode.Host, hostOffer.Player,
            MatchDependencies.Create(commander, OpenPorts(unitOfWork), runner, hostOffer.Player, unitOfWork), null));
        scope.TryGetAuthenticatedDispatcher(out var dispatcher);
        commands = new(admission, dispatcher!, error => Log.Exception(error, this));
        commander.BindMatch(scope);
        ranking = new(session);
        match.MatchEnded += () =>
        {
            ranking.Complete(match.WinnerIndex);
            runner.End(match.WinnerIndex);
        };
        foreach (var (kind, name, thing) in SharedKinds.Standing(match))
        {
            server.Adopt(thing, kind, name);
            SimulationSpawnComponent.Ensure(thing).Spawned += SpawnForGuests;
        }
        BattleArena.Of(this)!.Shot += SendToGuests;
        GameplayFeedbackEvents.Raised += SendToGuests;
        runner.OpenArena();
    }

    /// <summary>Returns an offer for one more player, or null while none can join.</summary>
    public ChallengeOffer? MakeOffer() => runner.MakeOffer();

    /// <summary>Lets in the player at this machine, who opens the challenge.</summary>
    public void EnterHost(Connection who, MatchRole role)
    {
        admission.TryEnter(who.Id, new(MatchAdmission.Version, hostOffer.Ticket, IsReturning: false), out _);
        names[hostOffer.Player] = PlayerName.InMatch(role.HostName);
        runner.Announce(who.Id, role.Title, role.HostName, role.Format ?? Format);
        runner.Admit(who.Id);
        // The lobby would otherwise begin with the page of a match that has no places to fill.
        SendPlaces();
        RankedEntry entry = new(session.SessionId, hostOffer.Player);
        entry.Enter(ticket => ranking.Enrol(hostOffer.Player, ticket));
        match.MatchEnded += () =>
        {
            if (match.WinnerIndex >= 0) entry.SubmitToLeaderboard(match.Status.Victory);
        };
    }

    /// <summary>Lets in a player who shows his pass. If he has no ticket yet, he gets one as long as a village is free.</summary>
    public void Enter(Connection who, MatchPass pass)
    {
        var isStranger = pass.Ticket.Length == 0;
        if (isStranger)
        {
            if (runner.MakeOffer() is not { } offer)
            {
                Close(who.Id, MatchRunner.Taken);
                return;
            }
            if (pass.Arena != Owner.Scene.Name)
            {
                who.Send(new ElsewhereMessage(Owner.Scene.Name));
                who.Disconnect();
                return;
            }
            pass = pass with { Ticket = offer.Ticket };
        }
        if (!admission.TryEnter(who.Id, pass, out var refusal)) Close(who.Id, refusal);
        else
        {
            if (admission.TryGet(who.Id, out var admitted)) names[admitted.Player] = PlayerName.InMatch(pass.HostName);
            // On a server, the challenge is opened by a player who wants to open one, or who has come without knowing what awaits him.
            if (Report.State == MatchWorkerState.Idle && (isStranger || pass.Title is not null))
                runner.Announce(who.Id, pass.Title ?? "", pass.HostName, Format);
            runner.Admit(who.Id);
            // A player who returns mustn't read that he is away.
            nextCheck = 0;
            GiveLootAgain(who);
        }
    }

    public void Leave(Connection who) => runner.HandleDisconnect(who.Id);

    /// <summary>Called when a player leaves on purpose, so that the match doesn't wait for him.</summary>
    public void Withdraw(Connection who) => runner.Withdraw(who.Id);

    /// <summary>
    /// Notes for which account a player plays. This is refused late in a match and after it, when he might only do it because he wins.
    /// </summary>
    internal void Enrol(Connection who, EnrolMessage shown)
    {
        if (!match.HasEnded && match.DayNight.Cycle.Read().ElapsedSeconds <= LatestEnrolment && admission.TryGet(who.Id, out var admitted))
            ranking.Enrol(admitted.Player, shown.Ticket);
    }

    /// <summary>
    /// Called when the host leaves on purpose, which ends the match for all players. If only one side is left without him, it has won.
    /// </summary>
    public void Dissolve()
    {
        if (match.EliminateLeaver(0) is >= 0 and var winner) server.Send(new HostGaveUpMessage(winner));
        else Close();
    }

    /// <summary>Tells all players that the match is over, since the machine that simulates it shuts down.</summary>
    public void Close() => runner.Dissolve();

    /// <summary>Carries out a command for the player who has sent it, and sends him the result.</summary>
    public async void ExecuteCommand(Connection who, CommandEnvelope order)
    {
        who.Send(await commands.ReceiveAsync(who.Id, order, scope!.LifetimeToken));
        // An ability that was used begins to cool down on the player's screen at once.
        nextCheck = 0;
    }

    bool IMatchActions.TrySeat(int connection, RosterAssignment place)
    {
        if (Find(connection) is not { } who) return false;
        server.Show(who, Owner.Scene);
        if (seats[place.SlotIndex].OrNull() is { } old) old.Owner.Destroy();
        var made = SharedKinds.Seat.Spawn(Vector3.Zero, Quaternion.Identity, Owner.Scene);
        seats[place.SlotIndex] = made.Get<SeatWire>()!;
        seats[place.SlotIndex]!.Place = place.SlotIndex;
        server.Spawn(made, SharedKinds.NumberOf(SharedKinds.Seat)!.Value, who);
        return true;
    }

    void IMatchActions.Begin()
    {
        match.BeginMatch();
        SeatBots();
        ranking.Begin();
    }

    void IMatchActions.SetPace(float pace) => SceneSimulation.Find(this).OrNull()?.SetScale(pace);

    void IMatchActions.Surrender(RosterAssignment place, bool isLost)
    {
        match.SetFate(place.SlotIndex, isLost ? VillageFate.Abandoned : VillageFate.GaveUp);
        match.Villages[place.SlotIndex].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
    }

    void IMatchActions.Publish(MatchReport report) =>
        Log.Info($"Match: {report.State} {report.Phase}, {report.ConnectedPlayers} of {report.Places} are here.", this);

    void IMatchActions.Tell(int connection, ChallengeOffer wayBack) => Find(connection)?.Send(wayBack);

    public void Close(int connection, string words)
    {
        if (Find(connection) is not { } who) return;
        if (words.Length > 0) who.Send(new FarewellMessage(words));
        who.Disconnect();
    }

    void IMatchActions.Reload()
    {
        isEmpty = true;
        Emptied?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (scope is null || isEmpty) return;
        clock.Advance();
        runner.Update();
        if (isEmpty || Clock.RealNow < nextCheck) return;
        nextCheck = Clock.RealNow + CheckInterval;
        SendPlaces();
        for (var place = 0; place < seats.Length; place++)
        {
            if (match.Villages[place].IsDefeated) runner.Fell(place);
            match.SetParticipant(place, Describe(place));
            if (seats[place].OrNull() is { } seat && session.Roster.TryGetPlayerAt(place, out var player)) SendCooldowns(seat, player);
        }
    }

    protected override void OnDestroy()
    {
        GameplayFeedbackEvents.Raised -= SendToGuests;
        scope?.Dispose();
    }

    private Connection? Find(int connection) => server.Connections.FirstOrDefault(one => one.Id == connection);

    private Participant Describe(int place)
    {
        var roster = session.Roster;
        if (!roster.TryGetPlayerAt(place, out var player)) return Participant.Nobody;
        if (roster.IsBot(player)) return new("", Presence.Bot);
        var name = names.GetValueOrDefault(player, "");
        var presence = runner.IsConnected(player) ? Presence.Here
            : match.HasEnded || roster.IsDefeated(player) ? Presence.Gone : Presence.Lost;
        return new(name, presence, runner.SecondsLeft(player));
    }

    private Connection? ConnectionOf(PlayerId player) => server.Connections.FirstOrDefault(
        who => admission.TryGet(who.Id, out var admitted) && admitted.Player == player && admitted.Session == Session);

    private async void SendCooldowns(SeatWire seat, PlayerId player)
    {
        var cooldowns = await scope!.Queries.QueryAsync(new GetAbilityCooldownsQuery(player));
        if (seat != null) seat.Show(cooldowns);
    }

    /// <summary>Shows a new object in the arena to all players.</summary>
    private void SpawnForGuests(Template template, SceneObject made)
    {
        if (SharedKinds.NumberOf(template) is { } kind) server.Spawn(made, kind);
    }

    private void SendToGuests(Projectile shot) => server.Send(
        new ShotMessage($"{shot.Flight.Id}", shot.Target.OrNull()?.Get<NetworkIdentity>().OrNull()?.NetId ?? 0, shot.Transform.Position, shot.Goal),
        about: Owner.Scene);

    private void SendToGuests(GameplayFeedbackEvent feedback)
    {
        if (Hidden.Contains(feedback.Type) && feedback.Target.OrNull() is { } whom && ReferenceEquals(whom.Owner.Scene, Owner.Scene)
            && whom.Get<NetworkIdentity>().OrNull() is { } shared)
            server.Send(new FeedbackMessage(feedback.Type, shared.NetId, feedback.IsBoss), about: Owner.Scene);
    }
}
