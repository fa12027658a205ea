using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.Match.DayNight;

namespace Battlefield.Hud;

// Hints at what players wouldn't find out by themselves. In villages for beginners each is given once, when it can first help.
public sealed partial class BattleInterface
{
    private const string StormHint = "You have the gold to take a camp. Choose one",
        StormTogether = "Send them all at once: the first one rouses the camp",
        NightHint = "At night raids come faster, and towers see less far",
        ThicketHint = "Use THICKET on their road to slow the raiders",
        PadHint = "RB: next place. D-pad and A: send people",
        SpeedHint = "Hold the Speed button to go four times as fast";

    /// <summary>Number of raiders that are worth a thicket.</summary>
    private const int ThicketCrowd = 4;

    /// <summary>Real seconds between two checks whether a hint could help.</summary>
    private const float HintInterval = .5f;

    /// <summary>Hints that the player has been given.</summary>
    private readonly HashSet<string> hinted = [];

    /// <summary>Number of raids that had come by the last frame.</summary>
    private int countedRaids;

    private double nextHint;
    private string placeNotice = "";

    private void GiveHints(Village ownVillage)
    {
        var waves = Commander.BattleWaves!;
        var newRaids = waves.CurrentWave - countedRaids;
        countedRaids = waves.CurrentWave;
        if (newRaids > 1 && hinted.Add("raids")) hud.Report($"{newRaids} raids at once, one from each camp");
        // A pad can't tap the ruin at which the arrow points.
        if (tapHint.OrNull() is { Place: not null } && GamepadMap.ActiveThisFrame) Hint(PadHint);
        // The player has found out by himself.
        if (speed.IsBoosted) hinted.Add(SpeedHint);
        if (Clock.RealNow < nextHint) return;
        nextHint = Clock.RealNow + HintInterval;
        if (match == null)
        {
            WatchStorms(ownVillage);
            WatchGate(ownVillage);
        }
        if (!hinted.Contains(SpeedHint) && IsWaiting(ownVillage, waves) && hinted.Add(SpeedHint)) hud.Report(SpeedHint);
        if (!HelpStartsExpanded) return;
        if (Commander.Get<MatchDayNightRuntime>().OrNull()?.TimeOfDay.Read().Stage == DayNightStage.Night) Hint(NightHint);
        var thicket = abilities.StateOf(AbilityCatalog.Thicket.Id);
        if (thicket.Seconds > 0)
        {
            // The player has found out by himself.
            hinted.Add(ThicketHint);
            hud.RemoveNotice(ThicketHint);
        }
        else if (thicket.Ready && waves.LivingEnemyCount >= ThicketCrowd) Hint(ThicketHint);
        if (HasStormed(ownVillage))
        {
            // The player has found out by himself, and spent the gold.
            hinted.Add(StormHint);
            hud.RemoveNotice(StormHint);
        }
        else if (!CanStorm(ownVillage))
        {
            // A hint that he hasn't read yet is given again when he has the gold.
            if (hud.RemoveNotice(StormHint)) hinted.Remove(StormHint);
        }
        // A player without a tower has other worries, and one who has chosen a camp sees on its cards that he can afford it.
        else if (ownVillage.EconomyCoordinator.OrNull()?.GetTotalTowerLevels() > 0
            && Commander.SelectedEntity.OrNull()?.Get<EnemyCamp>().OrNull() is not { IsCaptured: false }) Hint(StormHint);
    }

    /// <summary>
    /// Whether a player who is alone has beaten half of the raids, sees no foe, and has more gold than he spends, so that he only waits
    /// for the others.
    /// </summary>
    private bool IsWaiting(Village ownVillage, BattleWaves waves) =>
        ownsTime && 2 * waves.CurrentWave > waves.TotalWaves - waves.WavesCalledOff
        && ownVillage.CountAffordable(WarriorType.Archer) >= DefeatReason.HoardedWarriors && waves.LivingEnemyCount == 0;

    private void Hint(string words)
    {
        if (HelpStartsExpanded && hinted.Add(words)) hud.Report(words);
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
        if (Commander.SelectedDestination.OrNull()?.Get<Tower>().OrNull() is { } tower)
        {
            if (recruits.Any(static other => other.Need is { Open: > 0 }))
            {
                hud.Answer("They'll wait outside. Send the others it needs");
                return;
            }
            if (!tower.Level.IsMaxLevel)
            {
                hud.Answer("They'll go in when the tower has grown");
                return;
            }
        }
        hud.Answer("No room inside: they'll stand guard at the gate");
        Hint("Use RECALL to bring home those left outside");
    }

    /// <summary>Shows what the player should know of the place that he has selected, and removes the notice on the one before.</summary>
    private void TellOfPlace(EntitySelectionTarget? chosen)
    {
        hud.RemoveNotice(placeNotice);
        TellOfWalls(chosen);
        if (match == null) TellOfStorming(chosen);
        TellOfDetour(chosen);
    }

    /// <summary>Shows a notice that is removed as soon as another place is selected.</summary>
    private void ShowPlaceNotice(string words) => hud.Answer(placeNotice = words);

    private void TellOfStorming(EntitySelectionTarget? chosen)
    {
        if (chosen.OrNull()?.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp)
            ShowPlaceNotice(camp.IsAlarmed && !camp.Get<EnemySpawner>()!.Settings!.StopsAfterLastWave ? DefeatReason.Endless : StormTogether);
    }
}
