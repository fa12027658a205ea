using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Hints at what players wouldn't find out by themselves. In villages for beginners each is given once, when it can first help.
public sealed partial class BattleInterface
{
    private const string StormHint = "You have the gold to take a camp. Choose one";

    /// <summary>Number of raiders that are worth a thicket.</summary>
    private const int ThicketCrowd = 4;

    /// <summary>Real seconds between two checks whether a hint could help.</summary>
    private const float HintInterval = .5f;

    /// <summary>Hints that the player has been given.</summary>
    private readonly HashSet<string> hinted = [];

    /// <summary>Number of raids that had come by the last frame.</summary>
    private int countedRaids;

    private double nextHint;

    private void GiveHints(Village ownVillage)
    {
        var waves = Commander.BattleWaves!;
        var newRaids = waves.CurrentWave - countedRaids;
        countedRaids = waves.CurrentWave;
        if (newRaids > 1 && hinted.Add("raids")) hud.Tell($"{newRaids} raids at once, one from each camp");
        // A pad can't tap the ruin at which the arrow points.
        if (tapHint.OrNull() is { Place: not null } && GamepadMap.ActiveThisFrame) Hint("RB: next place. D-pad and A: send people");
        if (!HelpStartsExpanded || Clock.RealNow < nextHint) return;
        nextHint = Clock.RealNow + HintInterval;
        if (waves.LivingEnemyCount >= ThicketCrowd && abilities.StateOf(AbilityCatalog.Thicket.Id).Ready)
            Hint("Use THICKET on their road to slow the raiders");
        // A player without a tower has other worries, and one who storms a camp or has chosen one has found out by himself.
        if (!hinted.Contains(StormHint) && ownVillage.EconomyCoordinator.OrNull()?.GetTotalTowerLevels() > 0 && !HasStormed(ownVillage)
            && Commander.SelectedEntity.OrNull()?.Get<EnemyCamp>().OrNull() is not { IsCaptured: false } && CanStorm(ownVillage)) Hint(StormHint);
    }

    /// <summary>Tells a beginner something once in a battle.</summary>
    private void Hint(string words)
    {
        if (HelpStartsExpanded) TellOnce(words);
    }

    /// <summary>Tells every player something once in a battle.</summary>
    private void TellOnce(string words, float seconds = BattleHud.NoticeSeconds)
    {
        if (hinted.Add(words)) hud.Tell(words, seconds);
    }

    /// <summary>Whether any of the player's people are in a camp or on their way to one.</summary>
    private bool HasStormed(Village ownVillage) => Commander.BattleWaves!.Spawners.Any(spawner =>
        spawner != null && spawner.Get<EnemyCamp>() is { } camp
        && (camp.OwnerVillage == ownVillage || ownVillage.GetAssignedWarriors(camp.Get<WarriorDestination>()).Total > 0));

    private bool CanStorm(Village ownVillage) => Commander.BattleWaves!.Spawners.Any(spawner =>
        spawner != null && spawner.Get<EnemyCamp>() is { IsCaptured: false } camp
        && Trades.All.Sum(trade => (long)ownVillage.GetTotalWarriorCost(trade, camp.Get<Garrison>()!.Missing[trade]))
            <= ownVillage.Purse!.CurrentResources);

    /// <summary>Says what becomes of people for whom there is no room.</summary>
    private void TellOfRoom(RecruitState sent)
    {
        if (sent.Need is not { Open: 0 }) return;
        if (Commander.SelectedDestination.OrNull()?.Get<Tower>() is not null && recruits.Any(static other => other.Need is { Open: > 0 }))
        {
            hud.Answer("They'll wait outside. Send the others it needs");
            return;
        }
        hud.Answer("No room inside: they'll stand guard at the gate");
        Hint("Use RECALL to bring home those left outside");
    }

    /// <summary>Shows what the player should know of the place that he has selected.</summary>
    private void TellOfPlace(EntitySelectionTarget? chosen)
    {
        hud.RemoveAnswer();
        TellOfWalls(chosen);
        if (match == null) TellOfStorming(chosen);
    }

    private void TellOfStorming(EntitySelectionTarget? chosen)
    {
        if (chosen.OrNull()?.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp)
            hud.Answer(camp.Get<EnemySpawner>()!.IsEndless ? DefeatReason.Endless : "Send them all at once: the first one rouses the camp");
    }
}
