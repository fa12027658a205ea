using Application.Commands;
using Application.Match.Debugging;

namespace Battlefield.Match.Offline;

// Commands for developers, which also work after the end of the match.
public sealed partial class OfflineMatchGameplayPorts : IDebugMatchAdministrationPort
{
    public CommandResult AddResources(int amount) => IfPresent(Village.OrNull()?.Purse, purse => purse.AddResources(amount));

    public CommandResult TriggerNextWave() => IfPresent(controller.BattleWaves, static waves => waves.TriggerWave());

    public CommandResult KillAllEnemies() =>
        IfPresent(controller.BattleWaves, static waves => waves.ForceKillAllEnemiesAdministrative());

    public CommandResult HealVillage() => IfPresent(Village.OrNull()?.Get<HealthComponent>(), static health => health.Heal(health.MaxHealth));

    public CommandResult CompleteVictory() => Complete(true);

    public DebugMatchReadModel ReadDebugState()
    {
        var (waves, purse) = (controller.BattleWaves, Village.OrNull()?.Purse);
        return new(
            waves != null ? waves.CurrentWave : 0, purse != null ? purse.CurrentResources : 0,
            waves != null ? waves.LivingEnemyCount : 0);
    }

    private static CommandResult IfPresent<T>(T? thing, Action<T> act)
        where T : EngineObject
    {
        if (thing == null) return Refuse(CommandResultCode.Unavailable, "");
        act(thing);
        return CommandResult.Success();
    }
}
