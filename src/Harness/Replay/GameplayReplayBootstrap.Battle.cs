using Battlefield.Campaign;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Sky;
using Battlefield.Strongholds;
using Harness.Battlefield;

namespace Harness.Replay;

/// <content>Commands for battles.</content>
public sealed partial class GameplayReplayBootstrap
{
    private const float LongestLifetime = 25;

    private IEnumerator<Wait>? ExecuteInBattle(ReplayCommand command) => command.Op switch
    {
        "wait-tower-level" => AwaitLevel(command),
        "setup-lighting-phase" => Arrange(() =>
        {
            foreach (var sky in Find.All<DayNightPresentation>()) sky.SetPhase(command.Value);
        }),
        "wait-modifier-remaining" => AwaitRegions(MathF.Max(0, command.Value)),
        "setup-situation" => Arrange(() => BattleStage.Play(command.Text ?? "")),
        "setup-focus-village" => Look(ReplaySurvey.Single<Village>(command.Target)),
        "setup-focus-tower" => Look(ReplaySurvey.Single<Tower>(command.Target)),
        "setup-focus-camp" => Look(ReplaySurvey.Single<EnemyCamp>(command.Target)),
        "setup-tower-level" => Arrange(() => Raise(command)),
        "setup-owned-tower-level" => Arrange(() => Raise(command).SetOwnerVillage(Find.All<Village>().Single())),
        "setup-stronghold-health" => Arrange(() => SetHealthShare(command)),
        "setup-focus-enemy" => Linger(() => ModifierRegionGameplayProbe.FocusEnemy(command.Target)),
        "setup-meta-points" => Arrange(() => AddPoints(command.Value)),
        // The interface takes a moment to fade in.
        "setup-ui-presentation" => Linger(() => ReplayUiPresentation.Apply(command.Target)),
        "setup-camp-one-builder" => Arrange(() => MapRewardGameplayProbe.PrepareCamp(command.Target)),
        "setup-captured-camp" => Arrange(() => MapRewardGameplayProbe.CaptureCamp(command.Target)),
        "setup-loot-boss-kill" => Linger(MapRewardGameplayProbe.KillBoss),
        "setup-modifier-camp" => Arrange(ModifierRegionGameplayProbe.ProvokeCamp),
        "setup-modifier-opponents" => Arrange(ModifierRegionGameplayProbe.SpawnOpponents),
        "setup-projectile-boss" or "setup-projectile-cannons" or "setup-projectile-ballista" =>
            ProjectileGameplayProbe.Observe(command.Op["setup-projectile-".Length..], command.Target, directory),
        "capture-arena-overview" => Arrange(() => PvPArenaOverviewCapture.Capture(directory)),
        _ => null,
    };

    private static IEnumerator<Wait> Arrange(Action action)
    {
        action();
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> Linger(Action action)
    {
        action();
        yield return Wait.RealSeconds(.5f);
    }

    private static IEnumerator<Wait> Look(Component target) => Linger(() => ReplaySurvey.Rig.FocusOn(target.Transform.Position));

    private static IEnumerator<Wait> AwaitLevel(ReplayCommand command)
    {
        var levels = ReplaySurvey.Single<Tower>(command.Target).Level;
        var deadline = Clock.RealNow + Math.Clamp(command.Seconds, 1, 60);
        while (levels.CurrentLevel < command.Value)
        {
            if (Clock.RealNow > deadline) throw new TimeoutException("Tower did not reach the awaited level.");
            yield return Wait.Frame;
        }
        yield return Wait.Frames(2);
    }

    /// <summary>Waits until no region has more than this many seconds left, or with 0 until all are gone, and stops the game then.</summary>
    private static IEnumerator<Wait> AwaitRegions(float threshold)
    {
        for (var deadline = Clock.RealNow + LongestLifetime;;)
        {
            var regions = ModifierRegionGameplayProbe.Regions();
            if (regions.Length == 0 && threshold > 0) throw new InvalidOperationException("Modifier region expired before the checkpoint.");
            if (regions.Length == 0 || threshold > 0 && regions.All(region => region.Remaining <= threshold)) break;
            if (Clock.RealNow > deadline) throw new TimeoutException("Modifier lifetime checkpoint did not arrive.");
            yield return Wait.Frame;
        }
        GameTime.Base = 0;
    }

    private static void AddPoints(float points)
    {
        if (Game.Scene.Name != CampaignScenes.Upgrades) throw new InvalidOperationException("Meta balance diagnostics require the upgrade scene.");
        PlayerRecord.Instance.MetaPoints = MathF.Max(0, points);
        PlayerRecord.Instance.SaveProgress(scheduleCloud: true);
    }

    private static Tower Raise(ReplayCommand command)
    {
        var tower = ReplaySurvey.Single<Tower>(command.Target);
        tower.Level.SetLevel((int)command.Value);
        tower.Level.ApplyCurrentLevel();
        return tower;
    }

    /// <summary>Brings a stronghold's health to a share of its maximum, by damage and healing as in a fight.</summary>
    private static void SetHealthShare(ReplayCommand command)
    {
        var health = ReplaySurvey.Single<HealthComponent>(command.Target);
        if (health.Get<Garrison>() is null && health.Get<Village>() is null)
            throw new InvalidOperationException($"There is no stronghold at \"{command.Target}\".");
        var surplus = health.CurrentHealth - Math.Clamp(command.Value, 0, 1) * health.MaxHealth;
        if (surplus > 0) health.Get<DamageReceiverComponent>()!.ApplyDamage(new(surplus, canEvade: false));
        else health.Heal(-surplus);
    }
}
