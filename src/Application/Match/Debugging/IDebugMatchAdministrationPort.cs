using Application.Commands;

namespace Application.Match.Debugging;

/// <summary>What a developer may do to a running match.</summary>
public interface IDebugMatchAdministrationPort
{
    CommandResult AddResources(int amount);

    CommandResult TriggerNextWave();

    CommandResult KillAllEnemies();

    CommandResult HealVillage();

    CommandResult CompleteVictory();

    DebugMatchReadModel ReadDebugState();
}
