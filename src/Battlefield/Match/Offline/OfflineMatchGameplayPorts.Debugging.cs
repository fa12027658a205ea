using Application.Commands;
using Application.Match.Debugging;

namespace Battlefield.Match.Offline;

// Commands for developers, which also work after the end of the match.
public sealed partial class OfflineMatchGameplayPorts : IDebugMatchAdministrationPort
{
    public CommandResult AddResources(int amount) => IfPresent(Village.OrNull()?.Purse, purse => purse.AddResources(amount));

    public CommandResult TriggerNextWave() => IfPresent(controller.BattleWaves, static spawns => spawns.TriggerWave());

    public CommandResult KillAllEnemies() =>
        IfPresent(controller.BattleWaves, static spawns => spawns.ForceKillAllEnemiesAdministrative());

    public CommandResult HealVillage() => IfPresent(Village.OrNull()?.Get<HealthComponent>(), static health => health.Heal(health.MaxHealth));

    public CommandResult CompleteVictory() => Complete(true);

    public DebugMatchReadModel ReadDebugState()
    {
        var (spawns, purse) = (controller.BattleWaves, Village.OrNull()?.Purse);
        return new(
            spawns != null ? spawns.CurrentWave : 0, purse != null ? purse.CurrentResources : 0,
            spawns != null ? spawns.LivingEnemyCount : 0);
    }

    private static CommandResult IfPresent<T>(T? thing, Action<T> act)
        where T : EngineObject
    {
        if (thing == null) return Refuse(CommandResultCode.Unavailable, "");
        act(thing);
        return CommandResult.Success();
    }
}
