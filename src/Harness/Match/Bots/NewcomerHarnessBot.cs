using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>
/// Plays like a person who sees a village for the first time. He reads before he begins, presses one card at a time, fills the tower
/// that lacks the fewest, and raises another only after foes have burnt houses. He ignores camps, abilities, buffs and repairs.
/// </summary>
internal sealed class NewcomerHarnessBot(IBotParticipantSnapshotSource survey) : IHarnessBotPolicy
{
    /// <summary>Number of decisions that pass while he reads, between two presses, and before he doubts that his towers suffice.</summary>
    private const int Reading = 60, Pause = 10, Patience = 240;

    /// <summary>Number of warriors in the larger of the two batches that cards offer.</summary>
    private const int Batch = 5;

    private static readonly CatalogId[] Cards = [BotDecisionPolicy.Builder, BotDecisionPolicy.Archer, BotDecisionPolicy.Swordsman];

    private int decisionCount, lastDoubtAt = -Patience, wantedTowers = 1;
    private float lastVillageHealth = 1;

    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot)
    {
        decisionCount++;
        DoubtDefences(snapshot.VillageHealth);
        if (decisionCount < Reading || decisionCount % Pause > 0) return [];
        var battle = survey.Capture();
        var unfilled = battle.Targets.Where(static place => place.RemainingContributions > 0).ToLookup(static place => place.Kind);
        var towers = battle.Targets.Count(static place => place.Kind == BotTargetKind.OwnedTower || IsSupplied(place));
        var ruin = towers < wantedTowers ? unfilled[BotTargetKind.NeutralTower].MinBy(static ruin => ruin.DistanceSquared) : null;
        return Press(battle, ruin ?? unfilled[BotTargetKind.OwnedTower].MinBy(static tower => tower.RemainingContributions));
    }

    /// <summary>Whether all builders and warriors that a ruin needs are on their way.</summary>
    private static bool IsSupplied(BotTargetSnapshot place) => place is { Kind: BotTargetKind.NeutralTower, RemainingContributions: 0 };

    private void DoubtDefences(float villageHealth)
    {
        if (villageHealth < lastVillageHealth && decisionCount - lastDoubtAt >= Patience)
            (lastDoubtAt, wantedTowers) = (decisionCount, wantedTowers + 1);
        lastVillageHealth = villageHealth;
    }

    /// <summary>Recruits by the first card whose warriors the place lacks and the gold can pay.</summary>
    private static ICommand[] Press(BotParticipantSnapshot battle, BotTargetSnapshot? place)
    {
        if (place is null) return [];
        foreach (var card in Cards)
        {
            var count = Math.Min(Math.Min(place.RequirementFor(card), Batch), battle.Units.First(unit => unit.UnitId == card).AffordableCount);
            if (count > 0) return [new SelectDeploymentDestinationCommand(place.DestinationId), new SpawnWarriorsCommand(card, count, default)];
        }
        return [];
    }
}
