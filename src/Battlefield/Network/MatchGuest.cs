using Application.Match;
using Application.Match.Admission;
using Application.Match.Remote;
using Application.Match.Worker;
using Battlefield.Accounts;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Battlefield.Scenes;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>
/// Shows an arena that another machine simulates, and sends the player's commands there. When the connection breaks, the player decides
/// in the lobby whether he returns, for which the arena is loaded anew.
/// </summary>
public sealed class MatchGuest : NetworkManager
{
    private const string Unreachable = "Unable to connect. Check your connection and try again.";

    /// <summary>Seconds between two attempts to get in.</summary>
    private const float RetrySeconds = 1;

    /// <summary>Seconds of silence after which a player who gives up no longer waits for the host's answer.</summary>
    private const float LongestSilence = 4;

    /// <summary>Seconds of silence after which a line counts as dead, and in which missed shots arrive once it works again.</summary>
    private const float OutageSeconds = 1, BacklogSeconds = .5f;

    /// <summary>Number of attempts without an answer before the player is told.</summary>
    private const int MaxUnansweredTries = 3;

    private readonly Dictionary<string, SceneObject> preplaced = [];
    private ArenaMatch match = null!;
    private RemoteCommandGateway gateway = null!;
    private GuestView view = null!;
    private MatchScope? scope;
    /// <summary>The way back into the match that was stored last.</summary>
    private ReconnectInfo? savedInfo;
    private RankedEntry? ranking;
    private Connection? host;
    private double nextTry, nextCheck, missedShotsUntil;
    private int unansweredTries;
    private bool wasAdmitted;

    /// <summary>Set by the code that opens the arena.</summary>
    public MatchRole Role { get; set; } = null!;

    /// <summary>Reason why the player isn't let in and no more attempts are made. Empty while there is hope.</summary>
    public string RefusalReason { get; private set; } = "";

    /// <summary>Whether the host has never answered, so that no more attempts are made.</summary>
    public bool HasReachedNobody => !wasAdmitted && RefusalReason == Unreachable;

    /// <summary>A player who sees how the match ended counts as playing until he leaves.</summary>
    public JoinState Standing => host is not null || match.HasEnded ? JoinState.Playing
        : match.IsRunning ? JoinState.Lost
        : wasAdmitted || RefusalReason.Length > 0 ? JoinState.Free : JoinState.Asking;

    /// <summary>Who has which place, as the host has sent it last.</summary>
    internal PlacesMessage Places { get; private set; }

    /// <summary>The player's place in the match; below 0 before he has one.</summary>
    internal int Place => host is not null && view.Seat.OrNull() is { } seat ? seat.Place : -1;

    /// <summary>The way back into the match, as the host has sent it last; null before the player has been let in.</summary>
    internal ReconnectInfo? WayBack { get; private set; }

    /// <summary>Number of the challenge in which the player is; 0 before he has been let in.</summary>
    internal long Challenge => host is not null && WayBack is not null ? WayBack.Offer.Challenge.Value : 0;

    /// <summary>
    /// Gives up the match. The host tells all players the outcome, but a player to whom he no longer answers doesn't wait for that.
    /// </summary>
    public void Withdraw()
    {
        host?.Send(new WithdrawMessage());
        if (match.IsRunning && host is { Silence: > LongestSilence }) GiveUp("The host has stopped responding");
    }

    /// <summary>Sends the host a request, if there is one.</summary>
    internal void SendRequest<TMessage>(TMessage wish) => host?.Send(wish);

    /// <summary>Called when the host has given this player his place.</summary>
    internal void TakeSeat(SeatWire seat) => view.Seat = seat;

    protected override SceneObject? FindPreplaced(string name) => preplaced.GetValueOrDefault(name);

    protected override void OnCreate()
    {
        Key = MatchMessages.Protocol;
        MatchMessages.Register();
        SharedKinds.List(Templates);
        match = Owner.Scene.First<ArenaMatch>()!;
    }

    protected override void OnStart()
    {
        (Address, Port) = (Role.Address!, Role.Port);
        foreach (var (_, name, thing) in SharedKinds.Standing(match)) preplaced.Add(name, thing);
        SceneSimulation.Find(this)!.Follow();
        view = new(match);
        Bind(
            MatchSessionId.New(), PlayerId.Parse("guest"),
            static _ => throw new InvalidOperationException("The host hasn't let this player in yet."));
        match.MatchEnded += () =>
        {
            ReconnectInfo.Forget();
            if (match.WinnerIndex >= 0) ranking?.SubmitToLeaderboard(match.Status.Victory);
        };
        Game.Quitting += Stop;
    }

    protected override void OnUpdate()
    {
        if (host is { Silence: > OutageSeconds }) missedShotsUntil = Clock.RealNow + BacklogSeconds;
        base.OnUpdate();
        if (match.IsRunning && savedInfo != WayBack)
        {
            savedInfo = WayBack;
            WayBack?.Save();
        }
        if (!IsOnline && Standing == JoinState.Asking && Clock.RealNow >= nextTry) StartClient();
        if (Standing == JoinState.Lost && Clock.RealNow >= nextCheck)
        {
            nextCheck = Clock.RealNow + RetrySeconds;
            // The match no longer waits for a player who was away for long, as when his laptop slept.
            if (ReconnectInfo.Read() is null) GiveUp(MatchRunner.Over);
        }
    }

    protected override void OnClientStarted()
    {
        Client!.Handlers.Register<WhoMessage>(
            (sender, _) => sender.Send(new MatchPass(
                MatchAdmission.Version, Role.Ticket, Role.IsReturning, Role.Opens ? Role.Title : null, Role.HostName, Owner.Scene.Name,
                Role.Challenge)));
        Client.Handlers.Register<ChallengeOffer>(HandleAdmission);
        Client.Handlers.Register<CommandAnswer>((_, answer) => gateway.Take(answer));
        Client.Handlers.Register<FarewellMessage>((_, farewell) =>
        {
            Log.Info(farewell.Words, this);
            GiveUp(farewell.Words);
        });
        Client.Handlers.Register<ElsewhereMessage>((_, there) => MoveToArena(there.Arena));
        Client.Handlers.Register<ShotMessage>((_, shot) => ShowShot(shot));
        Client.Handlers.Register<FeedbackMessage>((_, felt) =>
        {
            if (Client.Find(felt.Whom).OrNull() is { } whom) GameplayFeedbackEvents.Raise(felt.Type, whom.Transform, isBoss: felt.IsBoss);
        });
        Client.Handlers.Register<OwnerLoot>(
            (_, found) => LootOpener.Of(this)!.SpawnOwnerLoot(found.Offer, found.Position, found.Options));
        Client.Handlers.Register<PlacesMessage>((_, now) => Places = now);
        Client.Handlers.Register<HostGaveUpMessage>((_, end) =>
        {
            match.SetFate(0, VillageFate.GaveUp);
            match.EndMatch(end.Winner);
        });
    }

    /// <summary>
    /// Called when the connection ends. Prepares another attempt, or tells the player why there is none, unless he left by himself.
    /// </summary>
    protected override void OnClientDisconnected()
    {
        gateway.Disconnect();
        (host, Places) = (null, default);
        if (!IsActiveAndEnabled) return;
        nextTry = Clock.RealNow + RetrySeconds;
        SceneSimulation.Find(this)!.SetScale(0);
        if (match.HasEnded) return;
        Log.Info($"There is no connection to {Address}:{Port} now{(Refusal == Refusal.None ? "" : $": {Refusal}")}.", this);
        if (match.IsRunning)
        {
            var place = match.PlaceOf(Owner.Scene.First<Commander>()!.LocalVillage);
            if (place >= 0) match.SetParticipant(place, match.Participants[place] with { Presence = Presence.Lost });
        }
        // A slow machine may miss questions while it loads its arena, so the player isn't told of a single silence. A patient one waits for
        // as long as a match may still open, which doesn't help against another version.
        else if (Standing == JoinState.Asking && (Refusal == Refusal.OtherKey
            || !Role.IsPatient && (Refusal != Refusal.None || ++unansweredTries == MaxUnansweredTries)))
        {
            // The lobby gives no reason while it offers a way back.
            if (Refusal == Refusal.OtherKey) ReconnectInfo.Forget();
            RefusalReason = Refusal switch
            {
                Refusal.Full or Refusal.Closed => MatchRunner.Taken,
                Refusal.OtherKey => MatchMessages.DescribeMismatch(ServerKey),
                _ => Unreachable,
            };
        }
        // Without a reason, a player who waited for a rival would be back in the list of challenges and not know why.
        else if (wasAdmitted && RefusalReason.Length == 0) RefusalReason = Unreachable;
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= Stop;
        Leave();
        base.OnDestroy();
        scope?.Dispose();
    }

    /// <summary>
    /// Called when the player goes elsewhere. He has given up then, and can't come back. If he closes the game, his village waits for him.
    /// </summary>
    private void Leave()
    {
        if (host is null || !match.IsRunning) return;
        host.Send(new WithdrawMessage());
        ReconnectInfo.Forget();
        Stop();
    }

    /// <summary>Loads the host's arena. A player who knows only an address may have come to another one.</summary>
    private void MoveToArena(string arena)
    {
        if (!BattleScenes.Arenas.Contains(arena)) throw new WireException($"there is no arena \"{arena}\"");
        MatchRole.Current = Role;
        Game.Load(arena);
    }

    /// <summary>Called when the host lets this player in, or sends him a new way back into the match.</summary>
    private void HandleAdmission(Connection sender, ChallengeOffer offer)
    {
        WayBack = new(Owner.Scene.Name, Address, Port, offer);
        if (host == sender) return;
        (host, wasAdmitted) = (sender, true);
        Bind(offer.Session, offer.Player, order => sender.Send(order));
        ranking = new(offer.Session, offer.Player);
        ranking.Enter(ticket => host?.Send(new EnrolMessage(ticket)));
    }

    private void Bind(MatchSessionId session, PlayerId player, Action<CommandEnvelope> send)
    {
        scope?.Dispose();
        gateway = new(session, send);
        scope = new(new(session, MatchAuthorityMode.PureClient, player, null, new(gateway, view)));
        Owner.Scene.First<Commander>()!.BindMatch(scope);
    }

    /// <summary>Ends all attempts. If the player was in a match, it ends here without a winner, since he can't know who will win it.</summary>
    private void GiveUp(string why)
    {
        RefusalReason = why;
        match.Abort(why);
        ReconnectInfo.Forget();
    }

    private void ShowShot(ShotMessage shot)
    {
        // In a large fight, hundreds of them would fly at once.
        if (Clock.RealNow < missedShotsUntil) return;
        if (!Platform.Current.HasGraphics || !BattleTemplates.Missiles.TryGetValue(shot.Kind, out var template) || shot.From == shot.To) return;
        var target = Client!.Find(shot.Target).OrNull()?.Get<DamageReceiverComponent>();
        template.Spawn(shot.From, Rotations.Look(shot.To - shot.From), Owner.Scene).Get<Projectile>()!.Show(target, shot.To);
    }
}
