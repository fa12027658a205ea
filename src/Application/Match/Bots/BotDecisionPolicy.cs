using Application.Commands;
using Application.Match.Forces;
using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>
/// Decides what a bot does next. A tower or village in danger comes first. While an attack is on its way the bot waits; otherwise it
/// builds and attacks by turns.
/// </summary>
public sealed partial class BotDecisionPolicy(BotStrategySettings settings)
{
    public const int MaximumAssaultUnitCount = BotStrategySettings.LargestGroup;

    /// <summary>Fewest and most warriors that are sent at a time to a place in danger.</summary>
    private const int SmallestDefence = 2, LargestDefence = 6;

    public static readonly CatalogId Builder = CatalogId.Parse("unit.builder");
    public static readonly CatalogId Archer = CatalogId.Parse("unit.archer");
    public static readonly CatalogId Swordsman = CatalogId.Parse("unit.swordsman");

    private readonly BotStrategySettings settings = Arguments.Required(settings);
    private bool attackNext;

    public BotDecisionPolicy()
        : this(BotStrategySettings.Balanced)
    {
    }

    public IReadOnlyList<ICommand> Decide(BotParticipantSnapshot snapshot) => Plan(snapshot).Commands;

    /// <summary>Decides the next step. It counts as done only when it is passed to <see cref="Commit"/>.</summary>
    public BotDecision Plan(BotParticipantSnapshot snapshot)
    {
        ArgumentNullException.ThrowIfNull(snapshot);
        if (FindThreatened(snapshot) is { } threatened) return Defend(snapshot, threatened);
        if (snapshot.Targets.Any(target => IsHostile(target) && target.FriendlyInbound > 0)) return BotDecision.None;

        var towers = snapshot.Targets.Count(target => target is { Kind: BotTargetKind.OwnedTower, Level: > 0 });
        if (towers == 0)
        {
            return FindExpansion(snapshot) is { } firstTower
                ? Contribute(snapshot, firstTower, BotIntent.Expand, advancesCycle: false)
                : Attack(snapshot, advancesCycle: false);
        }
        // An attack on a tower takes minutes to save for, and the second tower doubles the income. So one that is begun comes first.
        if (towers < settings.DesiredTowerCount && FindExpansion(snapshot, onlyBegun: true) is { } begun)
            return Contribute(snapshot, begun, BotIntent.Expand, advancesCycle: false);
        if (attackNext) return Attack(snapshot, advancesCycle: true);
        return FindInfrastructure(snapshot, towers) is { } place
            ? Contribute(
                snapshot, place, place.Kind == BotTargetKind.NeutralTower ? BotIntent.Expand : BotIntent.Upgrade,
                advancesCycle: true)
            : Attack(snapshot, advancesCycle: false);
    }

    public void Commit(BotDecision? decision)
    {
        if (decision is { AdvancesStrategicCycle: true, Commands.Count: > 0 })
            attackNext = decision.Intent != BotIntent.Attack;
    }

    private BotDecision Defend(BotParticipantSnapshot snapshot, BotTargetSnapshot target)
    {
        if (target is { Kind: BotTargetKind.OwnedTower, RemainingContributions: > 0 })
            return Contribute(snapshot, target, BotIntent.Defend, advancesCycle: false);

        // Two swordsmen to an archer, and at least one of each.
        var size = Math.Clamp(
            target.HostileInbound - target.GarrisonedCombatUnits - target.FriendlyInbound, SmallestDefence, LargestDefence);
        var swordsmen = Math.Max(1, (2 * size + 2) / 3);
        var archers = Math.Max(1, size - swordsmen);
        return SendGroup(snapshot, target, BotIntent.Defend, swordsmen, archers, wholeOrNothing: false, advancesCycle: false);
    }

    private BotDecision Attack(BotParticipantSnapshot snapshot, bool advancesCycle)
    {
        if (FindAttack(snapshot) is not { FriendlyInbound: 0 } target) return BotDecision.None;

        var (swordsmen, archers) = (settings.AttackSwordsmen, settings.AttackArchers);
        if (target.Kind == BotTargetKind.HostileTower)
        {
            // Each guard and each level of the tower calls for two more swordsmen and one more archer.
            var defence = target.GarrisonedCombatUnits + target.Level;
            swordsmen = Math.Min(MaximumAssaultUnitCount, swordsmen + 2 * defence);
            archers = Math.Min(MaximumAssaultUnitCount, archers + defence);
        }
        return SendGroup(snapshot, target, BotIntent.Attack, swordsmen, archers, wholeOrNothing: true, advancesCycle);
    }

    /// <summary>Sends the warriors that a place still needs, limited by the size of a batch and by the bot's resources.</summary>
    private BotDecision Contribute(BotParticipantSnapshot snapshot, BotTargetSnapshot target, BotIntent intent, bool advancesCycle)
    {
        if (target.RemainingContributions == 0) return BotDecision.None;

        List<ICommand> commands = [new SelectDeploymentDestinationCommand(target.DestinationId)];
        var (budget, remainingCount) = (snapshot.Resources, settings.InfrastructureBatchSize);
        // Builders go last.
        foreach (var unit in snapshot.Units.OrderBy(static unit => unit.UnitId == Builder))
        {
            var count = LargestAffordable(unit, Math.Min(target.RequirementFor(unit.UnitId), remainingCount), budget);
            if (count < 1) continue;
            commands.Add(new SpawnWarriorsCommand(unit.UnitId, count, default));
            budget -= unit.CostFor(count);
            remainingCount -= count;
        }
        return commands.Exists(static command => command is SpawnWarriorsCommand) ? new(intent, commands, advancesCycle) : BotDecision.None;
    }

    private static BotDecision SendGroup(
        BotParticipantSnapshot snapshot,
        BotTargetSnapshot target,
        BotIntent intent,
        int swordsmenWanted,
        int archersWanted,
        bool wholeOrNothing,
        bool advancesCycle)
    {
        if (FindUnit(snapshot, Swordsman) is not { } swordsman || FindUnit(snapshot, Archer) is not { } archer)
            return BotDecision.None;

        var swordsmen = Math.Min(swordsmenWanted, swordsman.AffordableCount);
        var archers = Math.Min(archersWanted, archer.AffordableCount);
        if (wholeOrNothing && (swordsmen < swordsmenWanted || archers < archersWanted)) return BotDecision.None;
        while (!Fits(snapshot.Resources, swordsman.CostFor(swordsmen), archer.CostFor(archers)))
        {
            if (wholeOrNothing || (swordsmen < 1 && archers < 1)) return BotDecision.None;
            if (swordsmen > archers) swordsmen--;
            else archers--;
        }
        if (swordsmen + archers == 0) return BotDecision.None;

        List<ICommand> commands = [new SelectDeploymentDestinationCommand(target.DestinationId)];
        if (swordsmen > 0) commands.Add(new SpawnWarriorsCommand(Swordsman, swordsmen, default));
        if (archers > 0) commands.Add(new SpawnWarriorsCommand(Archer, archers, default));
        return new(intent, commands, advancesCycle);
    }

    private static bool Fits(long resources, long swordsmenCost, long archersCost) =>
        swordsmenCost != BotUnitSnapshot.Unaffordable
        && archersCost != BotUnitSnapshot.Unaffordable
        && resources >= swordsmenCost
        && resources - swordsmenCost >= archersCost;

    private static int LargestAffordable(BotUnitSnapshot unit, int requested, long budget)
    {
        var count = Math.Min(requested, unit.AffordableCount);
        while (count > 0 && unit.CostFor(count) > budget) count--;
        return count;
    }

    private static BotUnitSnapshot? FindUnit(BotParticipantSnapshot snapshot, CatalogId unitId) =>
        snapshot.Units.FirstOrDefault(unit => unit.UnitId == unitId);
}
