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
/// Shows an arena that another machine simulates, and sends the player's commands there. When the connection breaks, it looks for the
/// host until he answers or the time is up.
/// </summary>
public sealed class MatchGuest : NetworkManager
{
    /// <summary>Seconds between two attempts to get in.</summary>
    private const float RetrySeconds = 1;

    /// <summary>Seconds for which the guest looks for a match that he has lost, and for one that hadn't begun.</summary>
    private const float LongestSearch = 60, LongestWait = 20;

    private const string HostIsSilent = "The host has stopped responding", IsOver = "That match is over, or its host has left";

    /// <summary>Number of attempts without an answer before the player is told.</summary>
    private const int MaxUnansweredTries = 3;

    private readonly Dictionary<string, SceneObject> preplaced = [];
    private readonly HashSet<ulong> receivedLoot = [];
    private ArenaMatch match = null!;
    private RemoteCommandGateway gateway = null!;
    private GuestView view = null!;
    private MatchScope? scope;
    /// <summary>The way back into the match, as the host has sent it last, and the one that is stored for after a restart.</summary>
    private ReconnectInfo? reconnectInfo, savedInfo;

    /// <summary>Why the player's earlier match can't be joined again, while he asks for a free village instead.</summary>
    private string? oldMatchEnd;
    private RankedEntry? ranking;
    private Connection? host;
    private double nextTry;
    private int unansweredTries;
    private double? searchesUntil;
    private bool wasAdmitted, retriesAsNewcomer;

    /// <summary>Set by the code that opens the arena.</summary>
    public MatchRole Role { get; set; } = null!;

    /// <summary>Reason why the player isn't let in and no more attempts are made. Empty while there is hope.</summary>
    public string RefusalReason { get; private set; } = "";

    /// <summary>
    /// Seconds for which the guest still looks for the match that he has lost. The small deduction keeps rounding from adding a second.
    /// </summary>
    public int SecondsLeft => searchesUntil is { } until ? (int)Math.Ceiling(Math.Max(until - Clock.RealNow - .001f, 0)) : 0;

    /// <summary>A player who sees how the match ended counts as playing until he leaves.</summary>
    public JoinState Standing => host is not null || match.HasEnded ? JoinState.Playing
        : RefusalReason.Length > 0 ? JoinState.Free
        : wasAdmitted ? JoinState.Lost : JoinState.Asking;

    /// <summary>Who has which place, as the host has sent it last.</summary>
    internal PlacesMessage Places { get; private set; }

    /// <summary>The player's place in the match; below 0 before he has one.</summary>
    internal int Place => host is not null && view.Seat.OrNull() is { } seat ? seat.Place : -1;

    /// <summary>Number of the challenge in which the player is; 0 before he has been let in.</summary>
    internal long Challenge => host is not null && reconnectInfo is not null ? reconnectInfo.Offer.Challenge.Value : 0;

    /// <summary>Whether the host has fallen silent or can't be reached.</summary>
    private bool IsCutOff => host is null || host.Silence > HostedMatch.LongestSilence;

    /// <summary>
    /// Gives up the match. The host tells all players the outcome, but a player who is cut off from him doesn't wait for that.
    /// </summary>
    public void Withdraw()
    {
        host?.Send(new WithdrawMessage());
        if (match.IsRunning && IsCutOff) GiveUp(HostIsSilent);
    }

    /// <summary>Asks the host for a rematch. Returns false if there is no host to ask.</summary>
    public bool PlayAgain() => SendRequest(new PlayAgainMessage());

    /// <summary>Sends the host a request. Returns false if there is no host.</summary>
    internal bool SendRequest<TMessage>(TMessage wish)
    {
        host?.Send(wish);
        return host is not null;
    }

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
        Game.Quitting += Leave;
        if (ReconnectInfo.Read() is { } back && (back.Arena, back.Address, back.Port) == (Owner.Scene.Name, Address, Port))
            reconnectInfo = savedInfo = back;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (match.IsRunning && savedInfo != reconnectInfo)
        {
            savedInfo = reconnectInfo;
            reconnectInfo?.Save();
        }
        ShowSearchTime();
        if (IsOnline || match.HasEnded || RefusalReason.Length > 0 || Clock.RealNow < nextTry) return;
        if (searchesUntil < Clock.RealNow) GiveUp(wasAdmitted ? HostIsSilent : IsOver);
        else StartClient();
    }

    protected override void OnClientStarted()
    {
        Client!.Handlers.Register<WhoMessage>(
            (sender, _) => sender.Send(new MatchPass(
                MatchAdmission.Version, reconnectInfo?.Offer.Ticket ?? Role.Ticket, reconnectInfo is not null, Role.Opens ? Role.Title : null,
                Role.HostName, Owner.Scene.Name, Role.Challenge)));
        Client.Handlers.Register<ChallengeOffer>(HandleAdmission);
        Client.Handlers.Register<CommandAnswer>((_, answer) => gateway.Take(answer));
        Client.Handlers.Register<FarewellMessage>(HandleRefusal);
        Client.Handlers.Register<ElsewhereMessage>((_, there) => MoveToArena(there.Arena));
        Client.Handlers.Register<ShotMessage>((_, shot) => ShowShot(shot));
        Client.Handlers.Register<FeedbackMessage>((_, felt) =>
        {
            if (Client.Find(felt.Whom).OrNull() is { } whom) GameplayFeedbackEvents.Raise(felt.Type, whom.Transform, isBoss: felt.IsBoss);
        });
        Client.Handlers.Register<OwnerLoot>((_, found) =>
        {
            if (receivedLoot.Add(found.Offer)) LootOpener.Of(this)!.SpawnOwnerLoot(found.Offer, found.Position, found.Options);
        });
        Client.Handlers.Register<PlacesMessage>((_, now) => Places = now);
        Client.Handlers.Register<RematchMessage>((_, next) => LoadRematch(next.Offer));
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
        if (match.HasEnded)
        {
            match.MarkOthersGone();
            return;
        }
        Log.Info($"There is no match at {Address}:{Port} now{(Refusal == Refusal.None ? "" : $": {Refusal}")}.", this);
        // The player's village waits for him, so it is worth looking for it for some time.
        if (reconnectInfo is not null) searchesUntil ??= Clock.RealNow + (match.IsRunning || Role.IsReturning ? LongestSearch : LongestWait);
        // A slow machine may miss questions while it loads its arena, so the player isn't told of a single silence.
        else if (!retriesAsNewcomer && !Role.IsPatient && RefusalReason.Length == 0
            && (Refusal != Refusal.None || ++unansweredTries == MaxUnansweredTries))
            RefusalReason = Refusal switch
            {
                Refusal.Full or Refusal.Closed => MatchRunner.Taken,
                Refusal.OtherKey => "Incompatible game version.",
                _ => "Unable to connect. Check your connection and try again.",
            };
        retriesAsNewcomer = false;
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= Leave;
        Leave();
        base.OnDestroy();
        scope?.Dispose();
    }

    /// <summary>Called when the player goes elsewhere or closes the game. He has given up then, and can't come back.</summary>
    private void Leave()
    {
        if (host is null || !match.IsRunning) return;
        host.Send(new WithdrawMessage());
        ReconnectInfo.Forget();
        Stop();
    }

    /// <summary>Shows the player at his own village for how long the match still waits for him, just as his rivals see it.</summary>
    private void ShowSearchTime()
    {
        var place = match.PlaceOf(Owner.Scene.First<Commander>()!.LocalVillage);
        if (place < 0) return;
        var participant = match.Participants[place];
        if (IsCutOff && match.IsRunning && RefusalReason.Length == 0)
            match.SetParticipant(
                place, participant with { Presence = Presence.Lost, SecondsLeft = host is null ? SecondsLeft : (int)(host.Timeout + LongestSearch) });
        else if (participant.Presence == Presence.Lost) match.SetParticipant(place, participant with { Presence = Presence.Here, SecondsLeft = 0 });
    }

    /// <summary>Loads the arena anew for a rematch, in which the player has his place again.</summary>
    private void LoadRematch(ChallengeOffer offer)
    {
        new ReconnectInfo(Owner.Scene.Name, Address, Port, offer).Save();
        MatchRole.Current = Role with { Ticket = "", Opens = false, IsReturning = false };
        Game.Load(Owner.Scene.Name);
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
        reconnectInfo = new(Owner.Scene.Name, Address, Port, offer);
        if (host == sender) return;
        (host, wasAdmitted, searchesUntil, oldMatchEnd) = (sender, true, null, null);
        Bind(offer.Session, offer.Player, order => sender.Send(order));
        if (ranking is not null) return;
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

    /// <summary>
    /// Called when the host sends the player away. If he only asked for his old village, he may still get a free one as a stranger.
    /// </summary>
    private void HandleRefusal(Connection sender, FarewellMessage farewell)
    {
        Log.Info(farewell.Words, this);
        retriesAsNewcomer = reconnectInfo is not null && !wasAdmitted && !Role.IsReturning;
        // What has become of his own match concerns the player more than who plays there now.
        if (retriesAsNewcomer) oldMatchEnd = farewell.Words;
        else GiveUp(oldMatchEnd ?? farewell.Words);
        (reconnectInfo, savedInfo) = (null, null);
        ReconnectInfo.Forget();
    }

    /// <summary>Ends all attempts. If the player was in a match, it ends here without a winner, since he can't know who will win it.</summary>
    private void GiveUp(string why)
    {
        RefusalReason = why;
        match.Abort(why);
        match.MarkOthersGone();
        ReconnectInfo.Forget();
    }

    private void ShowShot(ShotMessage shot)
    {
        if (!Platform.Current.HasGraphics || !BattleTemplates.Missiles.TryGetValue(shot.Kind, out var template) || shot.From == shot.To) return;
        var target = Client!.Find(shot.Target).OrNull()?.Get<DamageReceiverComponent>();
        template.Spawn(shot.From, Rotations.Look(shot.To - shot.From), Owner.Scene).Get<Projectile>()!.Show(target, shot.To);
    }
}
