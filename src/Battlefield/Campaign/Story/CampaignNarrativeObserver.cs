using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Campaign.Story;

/// <summary>Reads the state of a battle for the narrator, and remembers events that are over in a moment.</summary>
public sealed class CampaignNarrativeObserver
{
    private readonly Commander commander;
    private readonly IReadOnlyList<EnemyCamp> camps;
    private readonly EnemyCamp? flank;
    private readonly List<Tower> towers = [];
    private bool listening, troopsDispatched, bossSeen, towerLost;

    /// <param name="flank">The camp whose foes come by a road of their own, or null.</param>
    public CampaignNarrativeObserver(Commander commander, IReadOnlyList<EnemyCamp> camps, EnemyCamp? flank)
    {
        (this.commander, this.camps, this.flank) = (commander, camps, flank);
        commander.Owner.Scene.Find(towers);
    }

    public void Resume()
    {
        if (!listening) GameplayFeedbackEvents.Raised += HandleFeedback;
        listening = true;
    }

    public void Suspend()
    {
        GameplayFeedbackEvents.Raised -= HandleFeedback;
        listening = false;
    }

    public CampaignNarrativeSnapshot Read()
    {
        var (village, spawns) = (commander.LocalVillage!, commander.BattleWaves!);
        var (owned, highest, archers) = (0, 0, 0);
        foreach (var tower in towers)
        {
            if (tower == null || !tower.IsActiveAndEnabled || tower.IsRuin || tower.OwnerVillage != village) continue;
            owned++;
            highest = Math.Max(highest, tower.Level.CurrentLevel);
            archers += tower.Inside.Archers;
        }
        var (captured, clear) = (0, true);
        foreach (var camp in camps)
        {
            if (camp == null) continue;
            if (camp.IsCaptured) captured++;
            clear &= camp.Get<EnemySpawner>() is not { IsIdle: false };
        }
        var selected = commander.SelectedEntity;
        var selectedTower = selected.OrNull()?.Get<Tower>();
        var health = village.Get<HealthComponent>();
        return ReadFlank(new()
        {
            SelectedTower = selectedTower != null,
            SelectedRuin = selectedTower != null && selectedTower.IsRuin,
            SelectedFlank = flank != null && selected != null && selected.Owner == flank.Owner,
            TroopsDispatched = troopsDispatched,
            BossSeen = bossSeen,
            TowerLost = towerLost,
            Ended = spawns.HasEnded,
            OwnedTowers = owned,
            HighestLevel = highest,
            GarrisonedArchers = archers,
            Wave = spawns.CurrentWave,
            CapturedCamps = captured,
            RoadClear = clear,
            VillageHealthFraction = health != null && health.MaxHealth > 0 ? health.CurrentHealth / health.MaxHealth : 1,
        });
    }

    private CampaignNarrativeSnapshot ReadFlank(CampaignNarrativeSnapshot seen)
    {
        if (flank == null) return seen;
        var spawner = flank.Get<EnemySpawner>()!;
        return seen with
        {
            Flank = flank.IsCaptured ? FlankNarrativeState.Captured
                : !spawner.IsScheduleBegun ? FlankNarrativeState.Dormant
                : spawner.CurrentWave == 0 ? FlankNarrativeState.Mobilizing : FlankNarrativeState.Active,
            FlankLevels = flank.AvailableTowerLevels,
            FlankRequired = flank.AggroTowerLevels,
            FlankSeconds = (int)Math.Ceiling(spawner.TimeUntilNextWave),
        };
    }

    private void HandleFeedback(GameplayFeedbackEvent feedback)
    {
        if (feedback.Target == null || feedback.Target.Owner.Scene != commander.Owner.Scene) return;
        switch (feedback.Type)
        {
            case GameplayFeedbackEventType.WarriorSpawned:
                troopsDispatched |= feedback.Target.Owner.Get<Warrior>() is { } warrior && warrior.OwnerVillage == commander.LocalVillage;
                break;
            case GameplayFeedbackEventType.WaveSpawned:
                bossSeen |= feedback.IsBoss;
                break;
            case GameplayFeedbackEventType.TowerDestroyed:
                towerLost = true;
                break;
        }
    }
}
