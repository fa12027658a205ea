using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Match.Rewards;

namespace Harness.Match;

/// <summary>
/// Plays to win. This bot decides which place matters now, and lets <see cref="BotDecisionPolicy"/>, the bots of matches between
/// players, choose whom to send there. It also strikes crowds of foes, repairs walls, buys buffs and takes the loot of bosses.
/// </summary>
internal sealed class CommanderHarnessBot(double progressionMultiplier, IBotParticipantSnapshotSource survey) : IHarnessBotPolicy
{
    /// <summary>Number of towers up to which each further one makes all others earn more.</summary>
    private const int WorthwhileTowers = 3;

    /// <summary>Metres that a low tower shoots. One that stands nearer to the road is no better.</summary>
    private const long Bowshot = 15;

    /// <summary>Metres within which foes are struck together, and the number of them that is worth it.</summary>
    private const double CrowdReach = 8;
    private const int WorthwhileCrowd = 5;

    /// <summary>
    /// Buffs to buy against many foes, the number of foes that is worth one, and the part of the gold that it may cost: one in
    /// <see cref="BuffShare"/>.
    /// </summary>
    private static readonly string[] Buffs = ["buff.slot.8", "buff.slot.10"];
    private const int FoesForBuffs = 12, BuffShare = 4;

    /// <summary>
    /// Largest group to save for, in order to take a camp before a tower wakes it. Saving for more would cost a tower and the battle.
    /// </summary>
    private const int WorthwhileHost = 12;

    /// <summary>Numbers of people of each trade that a conqueror sends together: few are lost on the way, many cost too much.</summary>
    private const int SmallestParty = 5, LargestParty = 20;

    private readonly BotDecisionPolicy policy = new(new(
        desiredTowerCount: WorthwhileTowers, infrastructureBatchSize: 5, attackSwordsmen: 20, attackArchers: 10, villageFinishHealthFraction: 0));

    private bool hasBegun;

    /// <summary>
    /// Whether the bot storms one camp after the other, each from the one before, instead of only small ones that sleep.
    /// </summary>
    public bool IsConqueror { get; init; }

    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot)
    {
        var battle = survey.Capture();
        List<ICommand> orders = hasBegun ? [] : [new ApplyHarnessProgressionCommand(progressionMultiplier)];
        hasBegun = true;
        if (snapshot.Loot is [var loot, ..]) orders.AddRange([new RequestRewardOfferCommand(loot), new SelectRewardCommand(loot, 0)]);
        orders.AddRange(Strike(snapshot));
        if (!IsConqueror) orders.AddRange(SpawnAtHome(battle));
        orders.AddRange(RepairTower(battle) ?? SendSupplies(battle, FindPlaceToGuard(battle)) ?? AttackCamp(battle)
            ?? SendSupplies(battle, FindTowerToRaise(battle)) ?? []);
        orders.AddRange(BuyBuffs(snapshot));
        return orders;
    }

    /// <summary>
    /// Strikes crowds of foes, and stragglers, since the last foes of a wave may besiege a tower from where it can't reach them.
    /// </summary>
    private static IEnumerable<ICommand> Strike(HarnessBotSnapshot snapshot)
    {
        if (snapshot.Enemies.Count == 0) return [];
        var (centreFoe, crowdSize) = snapshot.Enemies
            .Select(foe => (Foe: foe, Size: snapshot.Enemies.Count(other => AreNear(foe, other))))
            .MaxBy(static crowd => crowd.Size);
        return crowdSize < Math.Min(WorthwhileCrowd, snapshot.Enemies.Count)
            ? []
            : AbilityCatalog.All.Select(ability => new ActivateAbilityCommand(ability.Id, centreFoe.Position));
    }

    private static bool AreNear(HarnessEnemyTarget one, HarnessEnemyTarget other)
    {
        var (x, z) = (one.Position.X - other.Position.X, one.Position.Z - other.Position.Z);
        return x * x + z * z < CrowdReach * CrowdReach;
    }

    private static IEnumerable<ICommand> BuyBuffs(HarnessBotSnapshot snapshot) => snapshot.Enemies.Count < FoesForBuffs
        ? []
        : snapshot.Buffs.Where(buff => Buffs.Contains(buff.BuffId.Value) && buff.Cost * BuffShare < snapshot.Resources).Take(1)
            .Select(static buff => new ActivateBuffCommand(buff.BuffId));

    /// <summary>Sends a builder to the tower that is damaged most, or returns null if none needs one.</summary>
    private static ICommand[]? RepairTower(BotParticipantSnapshot battle) => battle.Targets
        .Where(static tower => tower is { Kind: BotTargetKind.OwnedTower, HealthFraction: < .6f, FriendlyInbound: < 3 })
        .OrderBy(static tower => tower.HealthFraction)
        .Select(static tower => (ICommand[])
            [new SelectDeploymentDestinationCommand(tower.DestinationId), new SpawnWarriorsCommand(BotDecisionPolicy.Builder, 1, default)])
        .FirstOrDefault();

    /// <summary>Lets recruits start at home. After a camp is taken they start there, far from most towers.</summary>
    private static IEnumerable<ICommand> SpawnAtHome(BotParticipantSnapshot battle) => battle.Targets
        .Where(static place => place.Kind == BotTargetKind.OwnedVillage)
        .Select(static home => new SelectDeploymentDestinationCommand(home.DestinationId));

    /// <summary>
    /// Sends a whole garrison at once to a camp, and more warriors if too few came through, since a camp that is woken and not taken
    /// sends endless waves. Returns null if no camp is worth it, and no orders while the bot saves for one.
    /// </summary>
    private ICommand[]? AttackCamp(BotParticipantSnapshot battle)
    {
        var camp = battle.Targets
            .Where(place => place is { Kind: BotTargetKind.HostileTower, RemainingContributions: > 0 }
                && (IsConqueror || place is { FriendlyInbound: 0, RemainingContributions: <= WorthwhileHost }
                    and ({ Level: 0 } or { GarrisonedCombatUnits: > 0 })))
            .MinBy(static camp => camp.DistanceSquared);
        if (camp is null) return null;
        SpawnWarriorsCommand[] host =
        [
            .. camp.RequiredUnits
                .Select(wanted => new SpawnWarriorsCommand(
                    wanted.UnitId, IsConqueror ? Math.Clamp(wanted.RemainingCount, SmallestParty, LargestParty) : wanted.RemainingCount, default))
                .Where(static party => party.Count > 0),
        ];
        var price = host.Sum(party => battle.Units.First(unit => unit.UnitId == party.UnitId).CostFor(party.Count));
        return price > battle.Resources ? [] : [new SelectDeploymentDestinationCommand(camp.DestinationId), .. host];
    }

    /// <summary>
    /// Returns the place to strengthen next: a tower for each road by which armies come, then archers for all towers, then more towers.
    /// Builders who meet foes are lost, so building begins only where the way is quiet.
    /// </summary>
    private static BotTargetSnapshot? FindPlaceToGuard(BotParticipantSnapshot battle)
    {
        var towers = Towers(battle);
        var isGuarded = towers.Concat(battle.Targets.Where(static place => place is { Kind: BotTargetKind.NeutralTower, RemainingContributions: 0 }))
            .Any(static tower => tower.EnemyDistanceSquared < CommanderSurvey.GuardReach * CommanderSurvey.GuardReach);
        return (isGuarded ? null : FindTowerSite(battle))
            ?? towers.FirstOrDefault(static tower => tower.RequirementFor(BotDecisionPolicy.Archer) > 0)
            ?? (towers.Length < WorthwhileTowers ? FindTowerSite(battle) : null);
    }

    /// <summary>Returns the tower to raise next: one that guards the weakest road, and among these the highest.</summary>
    private static BotTargetSnapshot? FindTowerToRaise(BotParticipantSnapshot battle) => Towers(battle)
        .Where(static tower => tower.RemainingContributions > 0)
        .OrderBy(static tower => Math.Max(tower.EnemyDistanceSquared, CommanderSurvey.GuardReach * CommanderSurvey.GuardReach))
        .ThenByDescending(static tower => tower.Level).FirstOrDefault();

    private static BotTargetSnapshot[] Towers(BotParticipantSnapshot battle) =>
        [.. battle.Targets.Where(static place => place.Kind == BotTargetKind.OwnedTower).OrderBy(static tower => tower.DistanceSquared)];

    private static BotTargetSnapshot? FindTowerSite(BotParticipantSnapshot battle)
    {
        var isFirst = battle.Targets.All(static place => place.Kind != BotTargetKind.OwnedTower);
        return battle.Targets
            .Where(place => place is { Kind: BotTargetKind.NeutralTower, RemainingContributions: > 0 } && (isFirst || place.HostileInbound == 0))
            .OrderBy(static ruin => Math.Max(ruin.EnemyDistanceSquared, Bowshot * Bowshot))
            .ThenBy(static ruin => ruin.RemainingContributions).ThenBy(static ruin => ruin.DistanceSquared).FirstOrDefault();
    }

    private IReadOnlyList<ICommand>? SendSupplies(BotParticipantSnapshot battle, BotTargetSnapshot? place) =>
        place is null ? null : policy.Decide(new([place], battle.Units, battle.Resources));
}
