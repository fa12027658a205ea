using Application.Match;
using Application.Match.Admission;
using Application.Match.Remote;
using Application.Match.Worker;
using Battlefield.Accounts;
using Battlefield.Casting;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>
/// Shows an arena that another machine simulates, and carries the player's orders there. Whoever has lost his line looks for his host until
/// he answers.
/// </summary>
public sealed class MatchGuest : NetworkManager
{
    /// <summary>Seconds until somebody who wasn't let in asks again.</summary>
    private const float Patience = 1;

    /// <summary>Seconds for which he looks for a match that he has lost, and for one that hasn't begun.</summary>
    private const float LongestSearch = 60, LongestWait = 20;

    private const string HostIsSilent = "The host has stopped responding", IsOver = "That match is over, or its host has left";

    /// <summary>How often he asks where nobody answers, before the player hears of it.</summary>
    private const int MostSilences = 3;

    private readonly Dictionary<string, SceneObject> standing = [];
    private readonly HashSet<ulong> received = [];
    private ArenaMatch match = null!;
    private RemoteCommandGateway orders = null!;
    private GuestView view = null!;
    private MatchScope? scope;
    private WayBack? wayBack, kept;
    private string? oldEnd;
    private RankedEntry? ranking;
    private Connection? host;
    private double nextTry;
    private int silences;
    private double? searchesUntil;
    private bool wasIn, comesAnew;

    /// <summary>Set by whoever opens the arena.</summary>
    public MatchRole Role { get; set; } = null!;

    /// <summary>Why he isn't let in, and asks no more. Empty while there is hope.</summary>
    public string Words { get; private set; } = "";

    /// <summary>For how long he still looks for the match that he has lost. What rounding adds to a whole second is none.</summary>
    public int SecondsLeft => searchesUntil is { } until ? (int)Math.Ceiling(Math.Max(until - Clock.RealNow - .001f, 0)) : 0;

    /// <summary>Whoever sees how it ended is there until he goes.</summary>
    public Standing Standing => host is not null || match.HasEnded ? Standing.Playing
        : Words.Length > 0 ? Standing.Free
        : wasIn ? Standing.Lost : Standing.Asking;

    /// <summary>Who sits where, as the host has told last.</summary>
    internal PlacesMessage Places { get; private set; }

    /// <summary>The player's place in the match; below 0 before he has one.</summary>
    internal int Place => host is not null && view.Seat.OrNull() is { } seat ? seat.Place : -1;

    /// <summary>The number of the challenge in which he is; 0 before he has been let in.</summary>
    internal long Challenge => host is not null && wayBack is not null ? wayBack.Offer.Challenge.Value : 0;

    /// <summary>Whether the host says nothing any more, or can't be reached.</summary>
    private bool IsCutOff => host is null || host.Silence > HostedMatch.LongestSilence;

    /// <summary>The player gives up. His host tells everybody what comes of it; whoever doesn't hear from him needn't wait for that.</summary>
    public void Withdraw()
    {
        host?.Send(new WithdrawMessage());
        if (match.IsRunning && IsCutOff) GiveUp(HostIsSilent);
    }

    /// <summary>The player wants to meet his rivals again. False when there is nobody to ask.</summary>
    public bool PlayAgain() => Ask(new PlayAgainMessage());

    /// <summary>Asks the host for something. False when there is none.</summary>
    internal bool Ask<TMessage>(TMessage wish)
    {
        host?.Send(wish);
        return host is not null;
    }

    /// <summary>The host has given this player his place.</summary>
    internal void Sit(SeatWire seat) => view.Seat = seat;

    protected override SceneObject? FindStanding(string name) => standing.GetValueOrDefault(name);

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
        foreach (var (_, name, thing) in SharedKinds.Standing(match)) standing.Add(name, thing);
        SceneSimulation.Find(this)!.Follow();
        view = new(match);
        Bind(MatchSessionId.New(), PlayerId.Parse("guest"), static _ => throw new InvalidOperationException("Nobody has let this player in."));
        match.MatchEnded += () =>
        {
            WayBack.Forget();
            if (match.WinnerIndex >= 0) ranking?.Claim(match.Status.Victory);
        };
        Game.Quitting += Leave;
        if (WayBack.Read() is { } back && (back.Arena, back.Address, back.Port) == (Owner.Scene.Name, Address, Port)) wayBack = kept = back;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (match.IsRunning && kept != wayBack)
        {
            kept = wayBack;
            wayBack?.Keep();
        }
        TellOfSearch();
        if (IsOnline || match.HasEnded || Words.Length > 0 || Clock.RealNow < nextTry) return;
        if (searchesUntil < Clock.RealNow) GiveUp(wasIn ? HostIsSilent : IsOver);
        else StartClient();
    }

    protected override void OnClientStarted()
    {
        Client!.Handlers.Register<WhoMessage>(
            (asks, _) => asks.Send(new MatchPass(
                MatchDoor.Version, wayBack?.Offer.Ticket ?? Role.Ticket, wayBack is not null, Role.Opens ? Role.Title : null, Role.HostName,
                Owner.Scene.Name, Role.Challenge)));
        Client.Handlers.Register<ChallengeOffer>(Admitted);
        Client.Handlers.Register<CommandAnswer>((_, answer) => orders.Take(answer));
        Client.Handlers.Register<FarewellMessage>(Refused);
        Client.Handlers.Register<ElsewhereMessage>((_, there) => Follow(there.Arena));
        Client.Handlers.Register<ShotMessage>((_, shot) => Show(shot));
        Client.Handlers.Register<FeedbackMessage>((_, felt) =>
        {
            if (Client.Find(felt.Whom).OrNull() is { } whom) GameplayFeedbackEvents.Raise(felt.Type, whom.Transform, isBoss: felt.IsBoss);
        });
        Client.Handlers.Register<OwnerLoot>((_, found) =>
        {
            if (received.Add(found.Offer)) LootOpener.Of(this)!.SpawnOwnerLoot(found.Offer, found.Position, found.Options);
        });
        Client.Handlers.Register<PlacesMessage>((_, now) => Places = now);
        Client.Handlers.Register<RematchMessage>((_, next) => MeetAgain(next.Offer));
        Client.Handlers.Register<HostGaveUpMessage>((_, end) =>
        {
            match.SetFate(0, VillageFate.GaveUp);
            match.EndMatch(end.Winner);
        });
    }

    /// <summary>Whoever has left by himself needs no explanation.</summary>
    protected override void OnClientDisconnected()
    {
        orders.Disconnect();
        (host, Places) = (null, default);
        if (!IsActiveAndEnabled) return;
        nextTry = Clock.RealNow + Patience;
        SceneSimulation.Find(this)!.SetScale(0);
        if (match.HasEnded)
        {
            match.Disperse();
            return;
        }
        Log.Info($"There is no match at {Address}:{Port} now{(Refusal == Refusal.None ? "" : $": {Refusal}")}.", this);
        // A village that waits for him is worth some patience.
        if (wayBack is not null) searchesUntil ??= Clock.RealNow + (match.IsRunning || Role.IsReturning ? LongestSearch : LongestWait);
        // While a slow machine still builds its arena it may miss what it is asked.
        else if (!comesAnew && !Role.IsPatient && Words.Length == 0 && (Refusal != Refusal.None || ++silences == MostSilences))
            Words = Refusal switch
            {
                Refusal.Full or Refusal.Closed => MatchLife.Taken,
                Refusal.OtherKey => "Incompatible game version.",
                _ => "Unable to connect. Check your connection and try again.",
            };
        comesAnew = false;
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= Leave;
        Leave();
        base.OnDestroy();
        scope?.Dispose();
    }

    /// <summary>Whoever goes elsewhere or closes his game has given up, and is offered no way back.</summary>
    private void Leave()
    {
        if (host is null || !match.IsRunning) return;
        host.Send(new WithdrawMessage());
        WayBack.Forget();
        Stop();
    }

    /// <summary>Shows the player on his own village for how long he is still awaited, as his rivals see it on theirs.</summary>
    private void TellOfSearch()
    {
        var place = match.PlaceOf(Owner.Scene.First<Commander>()!.LocalVillage);
        if (place < 0) return;
        var own = match.Participants[place];
        if (IsCutOff && match.IsRunning && Words.Length == 0)
            match.SetParticipant(place, own with { Presence = Presence.Lost, SecondsLeft = host is null ? SecondsLeft : (int)(host.Patience + LongestSearch) });
        else if (own.Presence == Presence.Lost) match.SetParticipant(place, own with { Presence = Presence.Here, SecondsLeft = 0 });
    }

    /// <summary>All want a rematch: their places in it are kept.</summary>
    private void MeetAgain(ChallengeOffer offer)
    {
        new WayBack(Owner.Scene.Name, Address, Port, offer).Keep();
        MatchRole.Current = Role with { Ticket = "", Opens = false, IsReturning = false };
        Game.Load(Owner.Scene.Name);
    }

    /// <summary>Whoever only knows an address may have come to another arena than his host.</summary>
    private void Follow(string arena)
    {
        if (!BattleScenes.Arenas.Contains(arena)) throw new WireException($"there is no arena \"{arena}\"");
        MatchRole.Current = Role;
        Game.Load(arena);
    }

    /// <summary>The host has let this player in, or tells him anew how he gets back.</summary>
    private void Admitted(Connection by, ChallengeOffer offer)
    {
        wayBack = new(Owner.Scene.Name, Address, Port, offer);
        if (host == by) return;
        (host, wasIn, searchesUntil, oldEnd) = (by, true, null, null);
        Bind(offer.Session, offer.Player, order => by.Send(order));
        if (ranking is not null) return;
        ranking = new(offer.Session, offer.Player);
        ranking.Enter(ticket => host?.Send(new EnrolMessage(ticket)));
    }

    private void Bind(MatchSessionId session, PlayerId player, Action<CommandEnvelope> send)
    {
        scope?.Dispose();
        orders = new(session, send);
        scope = new(new(session, MatchAuthorityMode.PureClient, player, null, new(orders, view)));
        Owner.Scene.First<Commander>()!.BindMatch(scope);
    }

    /// <summary>Whoever only brought an old way back may still find a free village as a stranger.</summary>
    private void Refused(Connection by, FarewellMessage farewell)
    {
        Log.Info(farewell.Words, this);
        comesAnew = wayBack is not null && !wasIn && !Role.IsReturning;
        // What has become of his own match concerns him more than who plays there now.
        if (comesAnew) oldEnd = farewell.Words;
        else GiveUp(oldEnd ?? farewell.Words);
        (wayBack, kept) = (null, null);
        WayBack.Forget();
    }

    /// <summary>There is no hope for him. A match in which he was ends here, and nobody has won it as far as he can know.</summary>
    private void GiveUp(string why)
    {
        Words = why;
        match.BreakOff(why);
        match.Disperse();
        WayBack.Forget();
    }

    private void Show(ShotMessage shot)
    {
        if (!Platform.Current.HasGraphics || !Troops.Missiles.TryGetValue(shot.Kind, out var template) || shot.From == shot.To) return;
        var target = Client!.Find(shot.Target).OrNull()?.Get<DamageReceiverComponent>();
        template.Spawn(shot.From, Turns.Look(shot.To - shot.From), Owner.Scene).Get<Projectile>()!.Show(target, shot.To);
    }
}
