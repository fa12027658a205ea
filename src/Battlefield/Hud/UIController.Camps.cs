using Battlefield.Campaign.Story;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Camps that wake while the player builds elsewhere: suddenly there are more raids to come, and he should know from where.
public sealed partial class UIController
{
    private readonly HashSet<EnemySpawner> awake = [];
    private OffscreenAttentionIndicator calls = null!;

    private void WatchCamps()
    {
        var spawners = Controller.SpawnController!.Spawners;
        for (var i = 0; i < spawners.Count; i++)
        {
            var spawner = spawners[i];
            if (spawner == null || !spawner.IsScheduleBegun || !awake.Add(spawner)) continue;
            var camp = spawner.Get<EnemyCamp>()!;
            // Some never slept, some march on others, and of the one at the flank the narrator tells himself.
            if (camp.RequiredTowerLevels < 1 || camp.AggroVillage != Village) continue;
            if (camp == Get<CampaignNarrativePresenter>().OrNull()?.FlankCamp) continue;
            calls.Show(spawner.Transform, AttentionIndicatorStyle.WokenCamp);
            hud.Tell($"Another camp wakes: {spawner.TotalWaves} raids, unless you take it");
            Sound("waveSpawnSounds");
        }
    }
}
