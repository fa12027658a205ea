using System.Numerics;
using Application.Abilities;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>Reads the state of a battle for the runner and for bots, and counts what happens.</summary>
public sealed class MatchHarnessGameplaySnapshotSource : IDisposable
{
    /// <summary>Number of builders to recruit together, since they are cheap and several are needed.</summary>
    private const int BuildersAtOnce = 3;

    /// <summary>Number of warriors' deaths, and of hits on the village, that are noted with their places.</summary>
    private const int WarriorPlaces = 6, VillagePlaces = 3;

    private readonly Commander controller;
    private readonly Village village;
    private readonly BattleWaves battleWaves;
    private readonly HealthComponent health;
    private (int Wave, float Health, long Resources, int Captured, int Level)? lastProgress;
    private double realSeconds, simSeconds, progressAt;
    private bool completed, victory;

    public MatchHarnessGameplaySnapshotSource(Commander controller)
    {
        this.controller = controller;
        village = controller.LocalVillage.OrNull() ?? throw new InvalidOperationException("Harness snapshots require a village of the player.");
        battleWaves = controller.BattleWaves.OrNull() ?? throw new InvalidOperationException("Harness snapshots require the battle's waves.");
        health = village.Get<HealthComponent>()!;
        Telemetry.TotalWaves = HarnessWaveProgressPolicy.Maximum([.. battleWaves.Spawners.Select(static camp => camp.TotalWaves)]);
        Telemetry.VillageHealthStart = health.NormalizedHealth;
        Telemetry.ResourcesStart = village.Purse!.CurrentResources;
        battleWaves.OnGameCompleted += Complete;
        village.VillageBuffs!.OnBuffActivated += CountBuff;
        GameplayFeedbackEvents.Raised += Count;
    }

    public HarnessTelemetry Telemetry { get; } = new();

    public HarnessFrame CaptureFrame(double realTime, double simTime)
    {
        (realSeconds, simSeconds) = (realTime, simTime);
        Refresh();
        return new(realTime, simTime, Math.Max(realTime - progressAt, 0), completed, victory, Telemetry);
    }

    public HarnessBotSnapshot CaptureBotSnapshot()
    {
        controller.EnsureMatchCommands();
        var (match, villagePosition) = (controller.OfflineMatch!, village.Transform.Position);
        HarnessEnemyTarget[] foes =
        [
            .. Find.All<Enemy>().Where(static foe => !foe.IsDead).Select(foe => new HarnessEnemyTarget(
                CombatIdentityComponent.FromObject(foe), PointOf(foe.Transform.Position),
                Vector3.DistanceSquared(foe.Transform.Position, villagePosition))),
        ];
        return new()
        {
            Resources = village.Purse!.CurrentResources,
            VillageHealth = health.NormalizedHealth,
            Destinations = [.. Find.All<WarriorDestination>().Select(Describe)],
            Units = [.. village.WarriorTypes.Select(data => Offer(data.Type, data.Type == WarriorType.Builder ? BuildersAtOnce : 1))],
            Buffs = [.. village.VillageBuffs!.AvailableBuffs.Select(Offer)],
            Abilities = foes.Length > 0 ? [new(AbilityCatalog.Artillery.Id, true)] : [],
            Enemies = foes,
            Loot = [.. Find.All<LootDrop>().Where(static drop => !drop.IsCollected).Select(match.RegisterLoot)],
        };

        HarnessDestinationOption Describe(WarriorDestination place)
        {
            match.RegisterDestination(place);
            return new(place.SceneId, Vector3.DistanceSquared(place.Position, villagePosition), Missing(place));
        }
    }

    public void RecordLootCollected()
    {
        Telemetry.LootCollected++;
        progressAt = realSeconds;
    }

    public void Dispose()
    {
        GameplayFeedbackEvents.Raised -= Count;
        if (battleWaves != null) battleWaves.OnGameCompleted -= Complete;
        if (village != null) village.VillageBuffs!.OnBuffActivated -= CountBuff;
    }

    private static GroundTargetPoint PointOf(Vector3 place) => new(place.X, place.Y, place.Z);

    private static HarnessUnitRequirement[] Missing(WarriorDestination place) => place.Get<Garrison>() is { } inside
        ? [.. CountsOf(inside).Select(static trade => new HarnessUnitRequirement(CatalogId.Parse(trade.UnitId), trade.Required - trade.Accepted))]
        : [];

    private static HarnessContributionCount[] CountsOf(Garrison inside) =>
        [.. Trades.All.Select(trade => new HarnessContributionCount(trade.UnitId().Value, inside.Inside[trade], inside.Room[trade]))];

    private HarnessUnitOption Offer(WarriorType type, int batch) =>
        new(type.UnitId(), village.GetTotalWarriorCost(type, 1), batch, village.GetTotalWarriorCost(type, batch));

    private HarnessBuffOption Offer(BuffData buff) =>
        new(BuffCatalog.TryGetId(village.VillageBuffs, buff, out var id) ? id : default, village.VillageBuffs!.GetCurrentCost(buff));

    private void Refresh()
    {
        var (owned, level, ownedLevel) = (0, 0, 0);
        foreach (var tower in Find.All<Tower>())
        {
            var towerLevel = tower.Level.CurrentLevel;
            level = Math.Max(level, towerLevel);
            if (tower.OwnerVillage != village) continue;
            owned++;
            ownedLevel = Math.Max(ownedLevel, towerLevel);
            Telemetry.RecordStrongholdOccupancy(new(
                tower.Get<WarriorDestination>()!.SceneId.ToString(), towerLevel, CountsOf(tower.Get<Garrison>()!)));
        }
        foreach (var boss in Find.All<BossMutation>())
            if (boss.Current is not null)
                Telemetry.RecordBossMutation(new(
                    CombatIdentityComponent.FromObject(boss).ToString(), boss.MutationName, boss.MutationDescription));

        var wave = HarnessWaveProgressPolicy.Maximum([.. battleWaves.Spawners.Select(static camp => camp.CurrentWave)]);
        var (resources, captured) = (village.Purse!.CurrentResources, Find.All<EnemyCamp>().Count(static camp => camp.IsCaptured));
        (Telemetry.FinalWave, Telemetry.VillageHealthEnd, Telemetry.ResourcesFinal) = (wave, health.NormalizedHealth, resources);
        Telemetry.ResourcesPeak = Math.Max(Telemetry.ResourcesPeak, resources);
        Telemetry.CampCaptures = Math.Max(Telemetry.CampCaptures, captured);
        Telemetry.TowersOwnedPeak = Math.Max(Telemetry.TowersOwnedPeak, owned);
        Telemetry.MaxTowerLevel = Math.Max(Telemetry.MaxTowerLevel, level);
        Telemetry.MaxOwnedTowerLevel = Math.Max(Telemetry.MaxOwnedTowerLevel, ownedLevel);
        Telemetry.PeakActiveBuffs = Math.Max(Telemetry.PeakActiveBuffs, village.VillageBuffs!.GetActiveBuffCount());
        var progress = (wave, health.NormalizedHealth, resources, captured, level);
        if (progress == lastProgress) return;
        (lastProgress, progressAt) = (progress, realSeconds);
    }

    private void Complete(bool success, int points) => (completed, victory) = (true, success);

    private void CountBuff(BuffData buff)
    {
        Telemetry.BuffsActivated++;
        progressAt = realSeconds;
    }

    private void Count(GameplayFeedbackEvent feedback)
    {
        Telemetry.TotalFeedbackEvents++;
        progressAt = realSeconds;
        switch (feedback.Type)
        {
            case GameplayFeedbackEventType.EnemySpawned:
                Telemetry.EnemiesSpawned++;
                break;
            case GameplayFeedbackEventType.EnemyDied:
                Telemetry.EnemiesKilled++;
                break;
            case GameplayFeedbackEventType.WarriorSpawned:
                Telemetry.UnitsSpawned++;
                break;
            case GameplayFeedbackEventType.WarriorDied:
                Remember(feedback, "warrior-died", ++Telemetry.UnitsKilled, WarriorPlaces);
                break;
            case GameplayFeedbackEventType.WaveSpawned:
                Telemetry.Waves++;
                if (feedback.IsBoss) Telemetry.BossWaves++;
                break;
            case GameplayFeedbackEventType.TowerDestroyed:
                Telemetry.TowersDestroyed++;
                break;
            case GameplayFeedbackEventType.VillageDamaged:
                Remember(feedback, "village-damaged", ++Telemetry.VillageDamageEvents, VillagePlaces);
                break;
            case GameplayFeedbackEventType.VillageDestroyed:
                Telemetry.VillageDied = true;
                break;
        }
    }

    private void Remember(GameplayFeedbackEvent feedback, string kind, int occurrence, int maxPlaces)
    {
        if (occurrence > maxPlaces) return;
        var position = feedback.Target != null ? feedback.Target.Position : feedback.Position;
        Telemetry.RecordSpatialEvent(new(kind, position.X, position.Y, position.Z, occurrence, simSeconds));
    }
}
