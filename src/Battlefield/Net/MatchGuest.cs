using Application.Match;
using Application.Match.Admission;
using Battlefield.Casting;
using Battlefield.Forces;
using Battlefield.Match;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Net;

/// <summary>Shows an arena that another machine simulates, and carries the player's orders there. It looks for its host until he answers.</summary>
public sealed class MatchGuest : NetworkManager
{
    /// <summary>Seconds until somebody who wasn't let in asks again.</summary>
    private const float Patience = 1;

    private readonly Dictionary<string, SceneObject> standing = [];
    private PvPMatchController match = null!;
    private RemoteOrders orders = null!;
    private GuestView view = null!;
    private MatchScope? scope;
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
        (orders, view) = (new(() => Client?.Connection), new(match));
        scope = new(new(MatchSessionId.New(), MatchAuthorityMode.PureClient, PlayerId.Parse("guest"), null, new(orders, view)));
        Owner.Scene.First<TowerDefenseController>()!.BindMatch(scope);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsOnline || match.HasEnded || Clock.RealNow < nextTry) return;
        StartClient();
    }

    protected override void OnClientStarted()
    {
        Client!.Handlers.Register<AnswerMessage>((_, answer) => orders.Take(answer));
        Client.Handlers.Register<ShotMessage>((_, shot) => Show(shot));
    }

    /// <summary>Whoever has left by himself needs no explanation.</summary>
    protected override void OnClientDisconnected()
    {
        if (!IsActiveAndEnabled) return;
        nextTry = Clock.RealNow + Patience;
        orders.GiveUp();
        SceneSimulation.Find(this)!.SetScale(0);
        Log.Info($"There is no match at {Address}:{Port} now{(Refusal == Refusal.None ? "" : $": {Refusal}")}.", this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        scope?.Dispose();
    }

    private void Show(ShotMessage shot)
    {
        if (!Platform.Current.HasGraphics || !Troops.Missiles.TryGetValue(shot.Kind, out var template) || shot.From == shot.To) return;
        var target = Client!.Find(shot.Target).OrNull()?.Get<DamageReceiverComponent>();
        template.Spawn(shot.From, Turns.Look(shot.To - shot.From), Owner.Scene).Get<Projectile>()!.Show(target, shot.To);
    }
}
