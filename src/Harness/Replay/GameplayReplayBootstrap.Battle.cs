using Battlefield.Forces;
using Battlefield.Sky;
using Battlefield.Strongholds;
using Battlefield.View;


namespace Harness.Replay;

/// <content>What can be arranged in a battle.</content>
public sealed partial class GameplayReplayBootstrap
{
    private static IEnumerator<Wait>? ExecuteInBattle(ReplayCommand command) => command.Op switch
    {
        "wait-tower-level" => AwaitLevel(command),
        "setup-lighting-phase" => Arrange(() =>
        {
            foreach (var sky in Find.All<DayNightPresentation>()) sky.SetPhase(command.Value);
        }),
        "setup-focus-village" => Look(ReplaySurvey.Single<Village>(command.Target)),
        "setup-focus-tower" => Look(ReplaySurvey.Single<Tower>(command.Target)),
        "setup-focus-camp" => Look(ReplaySurvey.Single<EnemyCamp>(command.Target)),
        "setup-tower-level" => Arrange(() => Raise(command)),
        "setup-owned-tower-level" => Arrange(() => Raise(command).SetOwnerVillage(Find.All<Village>().Single())),
        "setup-stronghold-health" => Arrange(() => Hurt(command)),
        _ => null,
    };

    private static IEnumerator<Wait> Arrange(Action action)
    {
        action();
        yield return Wait.Frame;
    }

    private static IEnumerator<Wait> Look(Component at)
    {
        (Find.First<CameraMove>() ?? throw new InvalidOperationException("There is no battle camera here.")).FocusOn(at.Transform.Position);
        yield return Wait.RealSeconds(.5f);
    }

    private static IEnumerator<Wait> AwaitLevel(ReplayCommand command)
    {
        var levels = ReplaySurvey.Single<Tower>(command.Target).TowerLevelController;
        var deadline = Clock.RealNow + Math.Clamp(command.Seconds, 1, 60);
        while (levels.CurrentLevel < command.Value)
        {
            if (Clock.RealNow > deadline) throw new TimeoutException("Tower did not reach the awaited level.");
            yield return Wait.Frame;
        }
        yield return Wait.For(Frames(2));
    }

    private static Tower Raise(ReplayCommand command)
    {
        var tower = ReplaySurvey.Single<Tower>(command.Target);
        tower.TowerLevelController.SetLevel((int)command.Value);
        tower.TowerLevelController.ApplyCurrentLevel();
        return tower;
    }

    /// <summary>Brings a stronghold's health to a share of the most, by the same ways as a fight.</summary>
    private static void Hurt(ReplayCommand command)
    {
        var health = ReplaySurvey.Single<HealthComponent>(command.Target);
        if (health.Get<UnitContributionLedgerComponent>() is null)
            throw new InvalidOperationException($"There is no stronghold at \"{command.Target}\".");
        var surplus = health.CurrentHealth - Math.Clamp(command.Value, 0, 1) * health.MaxHealth;
        if (surplus > 0) health.Get<DamageReceiverComponent>()!.ApplyDamage(new(surplus, canEvade: false));
        else health.Heal(-surplus);
    }
}
