using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Rewards;
using Application.Transactions;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Battlefield.Strongholds;
using SharedKernel.Identifiers;

namespace Harness.Duels;

/// <summary>An arena that is played without a picture, and the players of its villages.</summary>
internal sealed class Arena : IMatchCommandAdmissionPort, IRewardOfferPort
{
    private readonly ICommandDispatcher orders;

    public Arena(string name, int seed)
    {
        Chance.Seed(seed);
        Game.Load(name);
        Game.Step();
        Game.Step();
        Rules = Find.First<ArenaMatch>() ?? throw new ArgumentException($"Villages don't fight each other in \"{name}\".");
        Rules.Add<SuddenDeath>();
        (Towers, Camps) = (Find.All<Tower>(), Find.All<EnemyCamp>());
        Seats = [.. Rules.Villages.Select((village, place) => new Seat(place, village, this))];
        BalanceOverrides.Apply(this);
        HostedMatchPorts ports = new(Rules, actor => Array.FindIndex(Seats, seat => seat.Player == actor), this);
        var match = new MatchScope(new(
            MatchSessionId.New(), MatchAuthorityMode.Offline, Seats[0].Player,
            MatchDependencies.Create(Find.First<Commander>()!, ports, this, Seats[0].Player, new CompatibilityCommandUnitOfWork()), null));
        match.TryGetAuthenticatedDispatcher(out orders!);
    }

    public ArenaMatch Rules { get; }

    public Tower[] Towers { get; }

    public EnemyCamp[] Camps { get; }

    public Seat[] Seats { get; }

    /// <summary>Carries out the orders of all players.</summary>
    public ICommandDispatcher Orders => orders;

    CommandResult IMatchCommandAdmissionPort.Authorize(PlayerId actor) => CommandResult.Success();

    // None of the plans opens loot.
    CommandResult IRewardOfferPort.Request(PlayerId actor, RuntimeEntityId lootId) => CommandResult.Failure(CommandResultCode.NotFound, "");

    CommandResult IRewardOfferPort.Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex) =>
        CommandResult.Failure(CommandResultCode.NotFound, "");

    RewardOfferReadModel? IRewardOfferPort.Read(PlayerId actor, RuntimeEntityId lootId) => null;
}
