using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Match.Rewards;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>
/// Plays to win. He decides which place matters now, and leaves it to the rules of the bots in matches between players whom to
/// send there. Besides he strikes crowds of foes, mends walls, buys buffs and takes what bosses leave.
/// </summary>
internal sealed class CommanderHarnessBot(double progressionMultiplier, IBotParticipantSnapshotSource survey) : IHarnessBotPolicy
{
    /// <summary>Towers earn more together, up to so many.</summary>
    private const int WorthwhileTowers = 3;

    /// <summary>How far a low tower shoots: nearer to the road is no better.</summary>
    private const long Bowshot = 15;

    /// <summary>How near foes stand who are struck together, in metres, and how many are worth it.</summary>
    private const double CrowdReach = 8;
    private const int WorthwhileCrowd = 5;

    /// <summary>What is bought against many foes, and the share of his gold that he spends on one purchase.</summary>
    private static readonly string[] Buffs = ["buff.slot.8", "buff.slot.10"];
    private const int FoesForBuffs = 12, BuffShare = 4;

    private readonly BotDecisionPolicy policy = new(new(WorthwhileTowers, 5, 20, 10, 0));

    private bool hasBegun;

    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot)
    {
        var field = survey.Capture();
        List<ICommand> orders = hasBegun ? [] : [new ApplyHarnessProgressionCommand(progressionMultiplier)];
        hasBegun = true;
        if (snapshot.Loot is [var loot, ..]) orders.AddRange([new RequestRewardOfferCommand(loot), new SelectRewardCommand(loot, 0)]);
        orders.AddRange(Strike(snapshot));
        orders.AddRange(Mend(field) ?? (Focus(field) is { } focus ? policy.Decide(new([focus], field.Units, field.Resources)) : []));
        orders.AddRange(Encourage(snapshot));
        return orders;
    }

    private static IEnumerable<ICommand> Strike(HarnessBotSnapshot snapshot)
    {
        if (snapshot.Enemies.Count < WorthwhileCrowd) return [];
        var (middle, size) = snapshot.Enemies
            .Select(foe => (Foe: foe, Size: snapshot.Enemies.Count(other => AreNear(foe, other))))
            .MaxBy(static crowd => crowd.Size);
        return size < WorthwhileCrowd
            ? []
            : snapshot.Abilities.Select(ability => new ActivateAbilityCommand(ability.AbilityId, middle.Position));
    }

    private static bool AreNear(HarnessEnemyTarget one, HarnessEnemyTarget other)
    {
        var (x, z) = (one.Position.X - other.Position.X, one.Position.Z - other.Position.Z);
        return x * x + z * z < CrowdReach * CrowdReach;
    }

    private static IEnumerable<ICommand> Encourage(HarnessBotSnapshot snapshot) => snapshot.Enemies.Count < FoesForBuffs
        ? []
        : snapshot.Buffs.Where(buff => Buffs.Contains(buff.BuffId.Value) && buff.Cost * BuffShare < snapshot.Resources).Take(1)
            .Select(static buff => new ActivateBuffCommand(buff.BuffId));

    /// <summary>Sends a builder to walls that won't stand much longer; null when all do.</summary>
    private static ICommand[]? Mend(BotParticipantSnapshot field) => field.Targets
        .Where(static tower => tower is { Kind: BotTargetKind.OwnedTower, HealthFraction: < .6f, FriendlyInbound: < 3 })
        .OrderBy(static tower => tower.HealthFraction)
        .Select(static tower => (ICommand[])
            [new SelectDeploymentDestinationCommand(tower.DestinationId), new SpawnWarriorsCommand(BotDecisionPolicy.Builder, 1, default)])
        .FirstOrDefault();

    /// <summary>
    /// A tower for each road by which armies come, then archers for all of them, then more towers. Builders who meet foes are lost,
    /// so he begins only where the way is quiet. What is left raises the tower that guards the weakest of these roads.
    /// </summary>
    private BotTargetSnapshot? Focus(BotParticipantSnapshot field)
    {
        var towers = field.Targets.Where(static place => place.Kind == BotTargetKind.OwnedTower)
            .OrderBy(static tower => tower.DistanceSquared).ToArray();
        var ruins = field.Targets.Where(static place => place.Kind == BotTargetKind.NeutralTower).ToArray();
        var site = ruins.Where(ruin => ruin.RemainingContributions > 0 && (ruin.HostileInbound == 0 || towers.Length == 0))
            .OrderBy(static ruin => Math.Max(ruin.EnemyDistanceSquared, Bowshot * Bowshot))
            .ThenBy(static ruin => ruin.RemainingContributions).ThenBy(static ruin => ruin.DistanceSquared).FirstOrDefault();
        var isGuarded = towers.Concat(ruins.Where(static ruin => ruin.RemainingContributions == 0))
            .Any(static tower => tower.EnemyDistanceSquared < CommanderSurvey.GuardReach * CommanderSurvey.GuardReach);
        if (!isGuarded && site is not null) return site;
        return towers.FirstOrDefault(static tower => tower.RequirementFor(BotDecisionPolicy.Archer) > 0)
            ?? (towers.Length < WorthwhileTowers ? site : null)
            ?? towers.Where(static tower => tower.RemainingContributions > 0)
                .OrderBy(static tower => Math.Max(tower.EnemyDistanceSquared, CommanderSurvey.GuardReach * CommanderSurvey.GuardReach))
                .ThenByDescending(static tower => tower.Level).FirstOrDefault();
    }
}
