using Application.Abilities;
using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Net;

/// <summary>
/// An arena that is simulated here for players on several machines. It shows them what happens, gives each a village, and obeys them. It
/// stands still until everybody is there, and whenever somebody is missing.
/// </summary>
[OnlyOne]
public sealed class HostedMatch : Component
{
    /// <summary>Seconds between two looks at the players' abilities.</summary>
    private const float Interval = .5f;

    private readonly NewCorrelationIdSource correlations = new();
    private (PlayerId Player, Connection? Way, SeatWire? Seat)[] seats = [];
    private NetworkServer server = null!;
    private PvPMatchController match = null!;
    private MatchScope? scope;
    private float nextLook;

    public bool HasFreeSeat => Array.Exists(seats, static seat => seat.Way is null);

    /// <summary>Begins to share the arena.</summary>
    public void Open(NetworkServer through)
    {
        (server, match) = (through, Owner.Scene.First<PvPMatchController>()!);
        seats = [.. match.Slots.Select(static slot => (PlayerId.Parse($"player.{slot.VillageId}"), (Connection?)null, (SeatWire?)null))];
        var hand = Owner.Scene.First<TowerDefenseController>()!;
        HostedMatchPorts ports = new(match, player => Array.FindIndex(seats, seat => seat.Player == player));
        scope = new(new(
            MatchSessionId.New(), MatchAuthorityMode.Host, seats[0].Player,
            MatchWorkings.Create(hand, ports, seats[0].Player, new CompatibilityCommandUnitOfWork()), null));
        hand.BindMatch(scope);
        match.MatchEnded += Halt;
        foreach (var (kind, name, thing) in SharedKinds.Standing(match))
        {
            server.Adopt(thing, kind, name);
            SimulationSpawnComponent.Ensure(thing).Spawned += Share;
        }
        BattleArena.Of(this)!.Shot += Tell;
    }

    /// <summary>Gives the next free village to somebody.</summary>
    public void Seat(Connection who)
    {
        var place = Array.FindIndex(seats, static seat => seat.Way is null);
        var made = SharedKinds.Seat.Spawn(Vector3.Zero, Quaternion.Identity, Owner.Scene);
        var seat = made.Get<SeatWire>()!;
        (seat.Place, seats[place].Way, seats[place].Seat) = (place, who, seat);
        server.Spawn(made, SharedKinds.NumberOf(SharedKinds.Seat)!.Value, who);
        if (HasFreeSeat) return;
        if (match.IsRunning) SceneSimulation.Find(this)!.SetScale(1);
        else if (!match.HasEnded) match.BeginMatch();
    }

    public void Leave(Connection who)
    {
        var place = Array.FindIndex(seats, seat => seat.Way == who);
        if (place < 0) return;
        (seats[place].Way, seats[place].Seat) = (null, null);
        Halt();
    }

    /// <summary>Carries out an order in the name of whoever sent it, and tells him what came of it.</summary>
    internal async void Obey(Connection who, OrderMessage sent)
    {
        try
        {
            var place = Array.FindIndex(seats, seat => seat.Way == who);
            var result = place >= 0 && scope!.TryGetAuthenticatedDispatcher(out var dispatcher)
                ? await dispatcher.DispatchAsync(
                    sent.Order, new(seats[place].Player, correlations.Next(), CommandScope.Match, CommandAuthority.Player), scope.LifetimeToken)
                : CommandResult.Failure(CommandResultCode.Forbidden, "Whoever has no village gives no orders.");
            who.Send(new AnswerMessage(sent.Number, result.Code, result.Message));
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    protected override void OnUpdate()
    {
        if (scope is null || Clock.RealNow < nextLook) return;
        nextLook = Clock.RealNow + Interval;
        foreach (var (player, _, seat) in seats)
            if (seat != null) Rest(seat, player);
    }

    protected override void OnDestroy() => scope?.Dispose();

    private void Halt() => SceneSimulation.Find(this).OrNull()?.SetScale(0);

    private async void Rest(SeatWire seat, PlayerId player)
    {
        var cooldowns = await scope!.Queries.QueryAsync(new GetAbilityCooldownsQuery(player));
        if (seat != null) seat.Show(cooldowns);
    }

    /// <summary>Shows everybody who has come into the arena.</summary>
    private void Share(Template template, SceneObject made)
    {
        if (SharedKinds.NumberOf(template) is { } kind) server.Spawn(made, kind);
    }

    private void Tell(Projectile shot) => server.Send(
        new ShotMessage($"{shot.Flight.Id}", shot.Target.OrNull()?.Get<NetworkIdentity>().OrNull()?.NetId ?? 0, shot.Transform.Position, shot.Goal),
        about: Owner.Scene);
}
