using Battlefield.Campaign.Story;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of camps. The player builds elsewhere while they wake, and should know where further raids come from.
public sealed partial class BattleInterface
{
    private const string WayHome = "Choose the village to send them from home again";
    private const string EndlessRaids = "A roused camp keeps raiding until you take it";

    private readonly HashSet<EnemySpawner> awakeCamps = [];
    private readonly HashSet<EnemyCamp> heldCamps = [];
    private OffscreenAttentionIndicator offscreenMarks = null!;

    private void WatchCamps()
    {
        WatchOwnCamps();
        if (match == null) WatchAlarms();
        var spawners = Commander.BattleWaves!.Spawners;
        for (var i = 0; i < spawners.Count; i++)
        {
            var spawner = spawners[i];
            if (spawner == null) continue;
            var camp = spawner.Get<EnemyCamp>()!;
            // Schedules only run where the battle is simulated; an alarm is known on every machine.
            var isAwake = !camp.IsCaptured && (spawner.IsScheduleBegun || camp.IsAlarmed);
            // A camp sleeps again when the village that provoked it falls, and others may wake it anew.
            if (!isAwake) awakeCamps.Remove(spawner);
            if (!isAwake || !awakeCamps.Add(spawner)) continue;
            // A player who has just sent people there sees them turn back.
            if (Commander.SelectedEntity.OrNull()?.Owner == camp.Owner && IsForeignCamp(Commander.SelectedEntity)) hud.Answer(NoWay);
            // Some camps never slept, and some march on other villages.
            if (camp.AggroTowerLevels < 1 || camp.AggroVillage != Village) continue;
            offscreenMarks.Show(spawner.Transform, AttentionIndicatorStyle.WokenCamp);
            // The narrator himself tells of the camp at the flank.
            if (camp == Get<CampaignNarrativePresenter>().OrNull()?.FlankCamp) continue;
            // In a match between villages, every camp that wakes has been alarmed.
            if (match != null) hud.Tell(EndlessRaids);
            Sound("waveSpawnSounds");
        }
    }

    /// <summary>Tells the player which camp sends more raids than were announced, and how to end them.</summary>
    private void WatchAlarms()
    {
        foreach (var spawner in Commander.BattleWaves!.Spawners)
        {
            if (!IsEndless(spawner) || !hinted.Add(EndlessRaids)) continue;
            offscreenMarks.Show(spawner.Transform, AttentionIndicatorStyle.WokenCamp);
            hud.Tell(EndlessRaids);
        }
    }

    private bool IsEndless(EnemySpawner spawner) =>
        spawner != null && spawner.IsEndless && spawner.IsLastWave && spawner.Get<EnemyCamp>()!.AggroVillage == Village;

    /// <summary>
    /// Tells the player of camps that he has taken or lost. Recruits set out from a taken camp until he chooses his village again.
    /// </summary>
    private void WatchOwnCamps()
    {
        foreach (var spawner in Commander.BattleWaves!.Spawners)
        {
            if (spawner == null) continue;
            var camp = spawner.Get<EnemyCamp>()!;
            if (!camp.IsCaptured || camp.OwnerVillage != Village)
            {
                if (!heldCamps.Remove(camp)) continue;
                hud.RemoveNotice(WayHome);
                hud.Warn("You have lost the camp");
            }
            else if (heldCamps.Add(camp))
            {
                hud.Tell("The camp is yours. Recruits now set out from it");
                TellOnce(WayHome);
            }
        }
        hud.Recruits.SetOutFromCamp = Village.OrNull() is { } ownVillage && !ownVillage.IsWarriorSpawnPoint(ownVillage.RecallDestination);
    }
}
