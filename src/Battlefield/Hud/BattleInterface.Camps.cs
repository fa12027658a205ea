using System.Runtime.InteropServices;
using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of camps. The player builds elsewhere while they wake, and should know where further raids come from.
public sealed partial class BattleInterface
{
    private const string WayHome = "Choose the village to send them from home again", CampLost = "You have lost the camp";

    /// <summary>Real seconds after which the player is told whom a storm lacks. Until then he may still send them.</summary>
    private const float StormPatience = 6;

    /// <summary>Camps that hold too few of the player's people, with the real time at which he is told; infinite once he has been.</summary>
    private readonly Dictionary<EnemyCamp, double> stalledStorms = [];

    private readonly HashSet<EnemySpawner> awakeCamps = [];

    /// <summary>The player's camps, with their wounds.</summary>
    private readonly Dictionary<EnemyCamp, WoundWatch> heldCamps = [];

    private OffscreenAttentionIndicator offscreenMarks = null!;

    /// <summary>The camp from which recruits set out, as the player was told; null for his village.</summary>
    private EnemyCamp? startCamp;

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
            // A player who storms a sleeping camp rouses it himself, so it is only news once it has sent a raid.
            if (!isAwake || match == null && camp.IsAlarmed && spawner.CurrentWave == 0 || !awakeCamps.Add(spawner)) continue;
            // A player who has just sent people there sees them turn back.
            if (Commander.SelectedEntity.OrNull()?.Owner == camp.Owner && IsForeignCamp(Commander.SelectedEntity)) ShowPlaceNotice(NoWay);
            // Some camps never slept, and some march on other villages.
            if (camp.AggroTowerLevels < 1 || camp.AggroVillage != Village) continue;
            offscreenMarks.Show(spawner.Transform, AttentionIndicatorStyle.WokenCamp);
            // The narrator himself tells of the camp at the flank.
            if (camp == Get<CampaignNarrativePresenter>().OrNull()?.FlankCamp) continue;
            // In a match between villages, every camp that wakes has been alarmed.
            if (match != null) hud.Tell(DefeatReason.Endless);
            // A camp that the player loses can wake at once. He should first read that it was his.
            else if (hud.CurrentNotice == CampLost) hud.Report(WakingOf(spawner));
            // Other news of the same moment must not hide why there are more raids than before.
            else ShowWarning(WakingOf(spawner));
            Sound("waveSpawnSounds");
        }
    }

    /// <summary>Tells the player which camp sends more raids than were announced, and how to end them.</summary>
    private void WatchAlarms()
    {
        foreach (var spawner in Commander.BattleWaves!.Spawners)
        {
            if (!IsEndless(spawner) || !hinted.Add(DefeatReason.Endless)) continue;
            offscreenMarks.Show(spawner.Transform, AttentionIndicatorStyle.WokenCamp);
            hud.Report(DefeatReason.Endless);
        }
    }

    /// <summary>
    /// Tells the player when a camp holds his people, but too few to take it, and no others are on the way. One who falls at the gate
    /// would otherwise stop a storm that he believes won.
    /// </summary>
    private void WatchStorms(Village ownVillage)
    {
        foreach (var spawner in Commander.BattleWaves!.Spawners)
        {
            if (spawner == null) continue;
            var camp = spawner.Get<EnemyCamp>()!;
            var onTheWay = ownVillage.GetAssignedWarriors(camp.Get<WarriorDestination>());
            var missing = (camp.Get<Garrison>()!.Missing - onTheWay).WithoutNegatives().Total;
            if (camp.IsCaptured || camp.OwnerVillage != ownVillage || camp.Inside.Total == 0 || missing == 0) stalledStorms.Remove(camp);
            else if (!stalledStorms.TryAdd(camp, Clock.RealNow + StormPatience) && Clock.RealNow >= stalledStorms[camp])
            {
                stalledStorms[camp] = double.PositiveInfinity;
                offscreenMarks.Show(camp.Transform, AttentionIndicatorStyle.WokenCamp);
                hud.Report($"People still needed to take the camp: {missing}");
            }
        }
    }

    private static string WakingOf(EnemySpawner camp) => $"A camp wakes. Take it, or face {camp.TotalWaves} raids";

    private bool IsEndless(EnemySpawner spawner) =>
        spawner != null && spawner.IsAlarmed && spawner.IsLastWave && spawner.HasUpcomingWave
        && spawner.Get<EnemyCamp>()!.AggroVillage == Village;

    /// <summary>
    /// Tells the player of camps that he has taken or lost, and where recruits set out: from a taken camp, until he chooses another one
    /// or his village.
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
                offscreenMarks.Show(camp.Transform, AttentionIndicatorStyle.DestroyedTower);
                // In a match between villages TellOfCamp says it.
                if (match == null) ShowWarning(CampLost);
                continue;
            }
            var health = camp.Get<HealthComponent>()!;
            if (heldCamps.TryAdd(camp, new(health)))
            {
                startCamp = camp;
                hud.RemoveNotice(WakingOf(spawner));
                hud.Tell("The camp is yours. Recruits now set out from it");
                // The raids of an optional camp don't count while it sleeps, so its capture then changes nothing.
                var calledOff = spawner.IsOptional && !awakeCamps.Contains(spawner) ? 0 : spawner.TotalWaves - spawner.FurthestWaveStarted;
                if (match == null && calledOff > 0) hud.Report($"Raids called off: {calledOff}");
                if (hinted.Add("home")) hud.Report(WayHome);
            }
            else if (camp != startCamp && Village!.IsWarriorSpawnPoint(camp.Get<WarriorDestination>()))
            {
                startCamp = camp;
                hud.Tell("Recruits now set out from this camp");
            }
            if (CollectionsMarshal.GetValueRefOrNullRef(heldCamps, camp).Look(health) > 0)
                offscreenMarks.Show(camp.Transform, AttentionIndicatorStyle.DamagedTower);
        }
        var isAway = Village.OrNull() is { } ownVillage && !ownVillage.IsWarriorSpawnPoint(ownVillage.RecallDestination);
        if (isAway == hud.Recruits.SetOutFromCamp) return;
        hud.Recruits.SetOutFromCamp = isAway;
        if (isAway) return;
        startCamp = null;
        hinted.Remove(WayHome);
        // The news that a camp is lost comes first.
        hud.Report("Recruits set out from the village again");
    }

    /// <summary>Reminds the player that recruits would walk from a camp to a tower beside his village.</summary>
    private void TellOfDetour(EntitySelectionTarget? chosen)
    {
        if (!hud.Recruits.SetOutFromCamp || !Commander.HasAvailableWarriorDestination || chosen!.Get<Tower>().OrNull() is not { } tower) return;
        var (home, place) = (Village!, tower.Transform.Position);
        var isNearHome = 2 * Vector3.Distance(place, home.Transform.Position) < Vector3.Distance(place, home.ActiveWarriorSpawnPosition);
        if (isNearHome && hinted.Add(WayHome)) ShowPlaceNotice(WayHome);
    }
}
