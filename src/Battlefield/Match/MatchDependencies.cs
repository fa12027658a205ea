using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Forces;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Match;

/// <summary>Creates what every match needs that is simulated on this machine, however many players it has.</summary>
internal static class MatchDependencies
{
    /// <param name="ports">Carries out the commands of the match.</param>
    /// <param name="admission">Decides who may act in the match now.</param>
    /// <param name="localPlayer">The player whose commands come from this machine.</param>
    public static AuthoritativeMatchDependencies Create<TPorts>(
        Commander commander, TPorts ports, IMatchCommandAdmissionPort admission, PlayerId localPlayer, ICommandUnitOfWork unitOfWork)
        where TPorts : VillageOrders, IRewardOfferPort, IPlayerProgressionPort, IMatchLifecyclePort =>
        new(
            ports, ports, new VillageBuffActivationAdapter(ports.VillageOf), ports, ports, ports, admission,
            new ScopeCommandContextFactory(localPlayer, CommandScope.Match, CommandAuthority.Player, new NewCorrelationIdSource()),
            unitOfWork, new SceneClock(commander), commander.Add<PlayableSurface>(), ports, new EngineRandomSource(), Artillery(commander, ports),
            Thickets(commander, ports));

    private static TeamId TeamOf(VillageOrders orders, PlayerId actor) =>
        orders.VillageOf(actor).OrNull() is { } village ? village.TeamId : TeamId.Neutral;

    private static ArtilleryStrikeExecutionComponent? Artillery(Commander commander, VillageOrders orders)
    {
        if (commander.ArtilleryEffect is not { } effect) return null;
        var strikes = commander.Add<ArtilleryStrikeExecutionComponent>();
        strikes.Configure(effect, actor => TeamOf(orders, actor));
        return strikes;
    }

    private static ModifierRegionExecutionComponent? Thickets(Commander commander, VillageOrders orders)
    {
        if (commander.ThicketRegion is not { } region) return null;
        var regions = commander.Add<ModifierRegionExecutionComponent>();
        regions.Configure(region, actor => TeamOf(orders, actor));
        return regions;
    }
}
