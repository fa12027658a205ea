using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.Combat.Identity;
using Domain.Strongholds.Contributions;

namespace Harness.Replay;

/// <summary>Lists camps and loot so that a script can aim at them, and takes short ways to what they give.</summary>
public static class MapRewardGameplayProbe
{
    private const float Deadly = 1e8f;

    public static CampView[] Camps(Camera camera) =>
    [
        .. Find.All<EnemyCamp>().Select(camp => new CampView(
            ReplaySurvey.PathOf(camp.Transform), camp.OwnerVillage.OrNull()?.Name ?? "", camp.IsCaptured, camp.AggroTowerLevels,
            camp.AvailableTowerLevels, camp.Get<EnemySpawner>()!.IsScheduleBegun, camp.Transform.Position,
            camera.WorldToScreen(camp.Transform.Position), camp.RecallDestination.OrNull()?.Position ?? default)),
    ];

    public static LootView[] Loot(Camera camera) =>
    [
        .. Find.All<LootDrop>().Select(drop => new LootView(
            ReplaySurvey.PathOf(drop.Transform), drop.NetworkOfferId, drop.Transform.Position, camera.WorldToScreen(drop.Transform.Position))),
    ];

    /// <summary>Changes a camp so that a single builder can capture it.</summary>
    public static void PrepareCamp(string path) =>
        ReplaySurvey.Single<EnemyCamp>(path).Get<Garrison>()!.SetRoom(new(1, 0, 0));

    /// <summary>Captures a camp for the player, as if his last missing builder had just arrived.</summary>
    public static void CaptureCamp(string path)
    {
        var camp = ReplaySurvey.Single<EnemyCamp>(path);
        if (camp.IsCaptured) return;
        var (village, garrison) = (ReplaySurvey.LocalVillage, camp.Get<Garrison>()!);
        garrison.SetRoom(new(garrison.Inside.Builders + 1, 0, 0));
        SceneObject builderObject = new("Camp presentation fixture builder");
        try
        {
            var builder = builderObject.Add<UnitContributionComponent>();
            builder.Configure(UnitRoleId.Builder);
            TeamMembership.Ensure(builderObject, village.Team).SetTeam(village.TeamId);
            builderObject.Add<UnitOriginComponent>().Configure(village.Owner, village.SceneId);
            if (!camp.Get<WarriorDestination>()!.AcceptUnit(builder) || !camp.IsCaptured)
                throw new InvalidOperationException("The capture contribution did not capture the camp.");
        }
        finally
        {
            builderObject.Destroy();
        }
    }

    /// <summary>Kills the nearest boss who guards a place, in the player's name.</summary>
    public static void KillBoss()
    {
        var village = ReplaySurvey.LocalVillage;
        var boss = ModifierRegionGameplayProbe.Nearest(
            village, Find.All<Boss>().Where(static boss => boss.Enemy.IsStationaryGuard && !boss.Enemy.IsDead), "boss who guards a place");
        ReplaySurvey.Rig.FocusOn(boss.Transform.Position);
        boss.Get<DamageReceiverComponent>()!.ApplyDamage(
            new(Deadly, source: CombatEntityReference.FromScene(village.SceneId), sourceTeam: village.TeamId));
    }

    /// <param name="Screen">Pixels from the lower left; z is the distance in front of the camera.</param>
    /// <param name="Rally">Where the warriors of its new owner gather.</param>
    public sealed record CampView(
        string Path, string Owner, bool Captured, int RequiredTowerLevels, int AvailableTowerLevels, bool WavesBegun, Vector3 Position,
        Vector3 Screen, Vector3 Rally);

    /// <param name="Offer">Number of the host's offer behind this loot, or 0 for loot of this machine.</param>
    public sealed record LootView(string Path, ulong Offer, Vector3 Position, Vector3 Screen);
}
