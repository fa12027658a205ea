using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Match.Rewards;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>Gives every kind of order by a fixed timetable, so that one match tries them all. This bot doesn't play to win.</summary>
public sealed class CoverageHarnessBot(double progressionMultiplier) : IHarnessBotPolicy
{
    private const int LargestBatch = 20, MostRecalls = 2;

    private int tick, recalls;

    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot)
    {
        ArgumentNullException.ThrowIfNull(snapshot);
        List<ICommand> orders = [];
        if (++tick == 1) orders.Add(new ApplyHarnessProgressionCommand(progressionMultiplier));
        orders.AddRange(tick % 6 == 0 ? CheapestAffordableBuff(snapshot) : FocusedContribution(snapshot));
        if (tick % 60 == 0 && recalls++ < MostRecalls) orders.Add(new RecallWarriorsCommand());
        if (tick % 8 == 0 && snapshot.Loot is [var loot, ..])
            orders.AddRange([new RequestRewardOfferCommand(loot), new SelectRewardCommand(loot, 0)]);
        if (tick % 4 == 0) orders.AddRange(ReadyAbilities(snapshot));
        return orders;
    }

    private static IEnumerable<ICommand> FocusedContribution(HarnessBotSnapshot snapshot)
    {
        if (SelectFocus(snapshot) is not { } focus || SelectUnit(focus, snapshot.Units) is not { } unit) return [];
        var (count, price) = unit.PreferredBatchSize <= LargestBatch && snapshot.Resources >= unit.PreferredBatchCost
            ? (unit.PreferredBatchSize, unit.PreferredBatchCost)
            : (1, unit.SingleCost);
        return snapshot.Resources < price
            ? []
            : [new SelectDeploymentDestinationCommand(focus.DestinationId), new SpawnWarriorsCommand(unit.UnitId, count, default)];
    }

    /// <summary>Returns the place that lacks the fewest warriors, but at least one, and among equals the nearest.</summary>
    private static HarnessDestinationOption? SelectFocus(HarnessBotSnapshot snapshot) => snapshot.Destinations
        .OrderBy(static place => place.RemainingContributions > 0 ? place.RemainingContributions : int.MaxValue)
        .ThenBy(static place => place.DistanceSquared)
        .ThenBy(static place => place.DestinationId.ToString(), StringComparer.Ordinal)
        .FirstOrDefault();

    private static HarnessUnitOption? SelectUnit(HarnessDestinationOption place, IReadOnlyList<HarnessUnitOption> units)
    {
        foreach (var trade in (ReadOnlySpan<CatalogId>)[BotDecisionPolicy.Archer, BotDecisionPolicy.Swordsman, BotDecisionPolicy.Builder])
            if (place.Requirements.Any(needed => needed.UnitId == trade && needed.Remaining > 0)
                && units.FirstOrDefault(unit => unit.UnitId == trade) is { } wanted) return wanted;
        return units.MinBy(static unit => unit.UnitId.Value, StringComparer.Ordinal);
    }

    private static IEnumerable<ICommand> CheapestAffordableBuff(HarnessBotSnapshot snapshot) => snapshot.Buffs
        .Where(buff => buff.Cost <= snapshot.Resources)
        .OrderBy(static buff => buff.Cost)
        .ThenBy(static buff => buff.BuffId.Value, StringComparer.Ordinal)
        .Take(1)
        .Select(static buff => new ActivateBuffCommand(buff.BuffId));

    private static IEnumerable<ICommand> ReadyAbilities(HarnessBotSnapshot snapshot) =>
        snapshot.Enemies.OrderBy(static foe => foe.DistanceSquared).ThenBy(static foe => foe.EntityId.Value).FirstOrDefault() is { } target
            ? snapshot.Abilities.Where(static ability => ability.IsReady)
                .Select(ability => new ActivateAbilityCommand(ability.AbilityId, target.Position))
            : [];
}
