using Application.Match;
using Application.Match.Admission;
using Application.Match.Remote;
using Battlefield.Casting;
using Battlefield.Forces;
using Battlefield.Match;
using Engine.Networking;
using SharedKernel.Identifiers;
using Varrow.Online;

namespace Battlefield.Net;

/// <summary>Shows an arena that another machine simulates, and carries the player's orders there. It looks for its host until he answers.</summary>
public sealed class MatchGuest : NetworkManager
{
    /// <summary>Seconds until somebody who wasn't let in asks again.</summary>
    private const float Patience = 1;

    /// <summary>Under this name the preferences keep the way back into a match, in case the game is closed before it ends.</summary>
    private const string WayBack = "match.wayBack";

    private readonly Dictionary<string, SceneObject> standing = [];
    private PvPMatchController match = null!;
    private RemoteCommandGateway orders = null!;
    private GuestView view = null!;
    private MatchScope? scope;
    private ChallengeOffer? wayBack;
    private Connection? host;
    private float nextTry;

    /// <summary>The host has given this player his place.</summary>
    internal void Sit(SeatWire seat) => view.Seat = seat;

    protected override SceneObject? FindStanding(string name) => standing.GetValueOrDefault(name);

    protected override void OnCreate()
    {
        Key = MatchMessages.Protocol;
        MatchMessages.Register();
        SharedKinds.List(Templates);
    }

    protected override void OnStart()
    {
        match = Owner.Scene.First<PvPMatchController>()!;
        foreach (var (_, name, thing) in SharedKinds.Standing(match)) standing.Add(name, thing);
        SceneSimulation.Find(this)!.Follow();
        view = new(match);
        Bind(MatchSessionId.New(), PlayerId.Parse("guest"), static _ => throw new InvalidOperationException("Nobody has let this player in."));
        if (SessionTokenStore.TryRead(WayBack, out var token) && ChallengeOffer.TryParse(token, out var kept)) wayBack = kept;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsOnline || match.HasEnded || Clock.RealNow < nextTry) return;
        StartClient();
    }

    protected override void OnClientStarted()
    {
        Client!.Handlers.Register<WhoMessage>((asks, _) => asks.Send(new MatchPass(MatchDoor.Version, wayBack?.Ticket ?? "", wayBack is not null)));
        Client.Handlers.Register<ChallengeOffer>(Admitted);
        Client.Handlers.Register<CommandAnswer>((_, answer) => orders.Take(answer));
        Client.Handlers.Register<FarewellMessage>(Refused);
        Client.Handlers.Register<ShotMessage>((_, shot) => Show(shot));
    }

    /// <summary>Whoever has left by himself needs no explanation.</summary>
    protected override void OnClientDisconnected()
    {
        orders.Disconnect();
        host = null;
        if (!IsActiveAndEnabled) return;
        nextTry = Clock.RealNow + Patience;
        SceneSimulation.Find(this)!.SetScale(0);
        Log.Info($"There is no match at {Address}:{Port} now{(Refusal == Refusal.None ? "" : $": {Refusal}")}.", this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        scope?.Dispose();
    }

    /// <summary>The host has let this player in, or tells him anew how he gets back.</summary>
    private void Admitted(Connection by, ChallengeOffer offer)
    {
        wayBack = offer;
        SessionTokenStore.Write(WayBack, offer.ToToken());
        Preferences.Save();
        if (host == by) return;
        host = by;
        Bind(offer.Session, offer.Player, order => by.Send(order));
    }

    private void Bind(MatchSessionId session, PlayerId player, Action<CommandEnvelope> send)
    {
        scope?.Dispose();
        orders = new(session, send);
        scope = new(new(session, MatchAuthorityMode.PureClient, player, null, new(orders, view)));
        Owner.Scene.First<TowerDefenseController>()!.BindMatch(scope);
    }

    /// <summary>Whoever can't go back to his match may still find a free village as a stranger.</summary>
    private void Refused(Connection by, FarewellMessage farewell)
    {
        Log.Info(farewell.Words, this);
        wayBack = null;
    }

    private void Show(ShotMessage shot)
    {
        if (!Platform.Current.HasGraphics || !Troops.Missiles.TryGetValue(shot.Kind, out var template) || shot.From == shot.To) return;
        var target = Client!.Find(shot.Target).OrNull()?.Get<DamageReceiverComponent>();
        template.Spawn(shot.From, Turns.Look(shot.To - shot.From), Owner.Scene).Get<Projectile>()!.Show(target, shot.To);
    }
}
