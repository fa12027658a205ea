using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Campaign.Story;

/// <summary>Reads the state of a battle for the narrator, and remembers events that are over in a moment.</summary>
public sealed class CampaignNarrativeObserver
{
    private readonly Commander controller;
    private readonly IReadOnlyList<EnemyCamp> camps;
    private readonly EnemyCamp? flank;
    private readonly List<Tower> towers = [];
    private bool listening, troopsDispatched, bossSeen, towerLost;

    /// <param name="flank">The camp whose foes come by a road of their own, or null.</param>
    public CampaignNarrativeObserver(Commander controller, IReadOnlyList<EnemyCamp> camps, EnemyCamp? flank)
    {
        (this.controller, this.camps, this.flank) = (controller, camps, flank);
        controller.Owner.Scene.Find(towers);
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
        var (village, spawns) = (controller.LocalVillage!, controller.BattleWaves!);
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
        var selected = controller.SelectedEntity;
        var ruin = selected.OrNull()?.Get<Tower>();
        var health = village.Get<HealthComponent>();
        return ReadFlank(new()
        {
            SelectedTower = ruin != null,
            SelectedRuin = ruin != null && ruin.IsRuin,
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

    private void HandleFeedback(GameplayFeedbackEvent told)
    {
        if (told.Target == null || told.Target.Owner.Scene != controller.Owner.Scene) return;
        switch (told.Type)
        {
            case GameplayFeedbackEventType.WarriorSpawned:
                troopsDispatched |= told.Target.Owner.Get<Warrior>() is { } warrior && warrior.OwnerVillage == controller.LocalVillage;
                break;
            case GameplayFeedbackEventType.WaveSpawned:
                bossSeen |= told.IsBoss;
                break;
            case GameplayFeedbackEventType.TowerDestroyed:
                towerLost = true;
                break;
        }
    }
}
