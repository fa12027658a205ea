/*
 * Defines the debug commands for a running match, the policies that admit them and the port that
 * carries them out. Each command has a handler that makes one call on
 * IDebugMatchAdministrationPort and returns its result unchanged, so effects and failures are
 * decided behind the port. A new command needs a record, a handler, a port method, an entry in
 * Create and a registration in DebugMatchScope.
 */
using Application.Commands;
using Application.Policies;

namespace Application.Match.Debugging;

/// <summary>Which commands a developer may give to a running match.</summary>
public static class DebugMatchCommandPolicies
{
    /// <summary>
    /// Only the resource command carries a value, so it alone has a check: an amount of 0 or less
    /// fails it and 1 passes.
    /// </summary>
    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable("Debug command values are invalid.", "Debug authority is required.")
            .Debug<AddMatchResourcesDebugCommand>(command => command.Amount >= 1)
            .Debug<TriggerNextWaveDebugCommand>()
            .Debug<KillAllEnemiesDebugCommand>()
            .Debug<HealVillageDebugCommand>()
            .Debug<CompleteMatchVictoryDebugCommand>()
            .Build();
}

public sealed record AddMatchResourcesDebugCommand(int Amount) : MatchCommand, ITransactionalCommand;

/// <summary>
/// Passes the amount on as it stands, so the lower bound of 1 rests on the policy and not on this
/// handler.
/// </summary>
internal sealed class AddMatchResourcesDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<AddMatchResourcesDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(AddMatchResourcesDebugCommand command, CommandContext context) =>
        administration.AddResources(command.Amount);
}

/// <summary>
/// Names no village or player, so the port decides what is healed.
/// </summary>
public sealed record HealVillageDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class HealVillageDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<HealVillageDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(HealVillageDebugCommand command, CommandContext context) =>
        administration.HealVillage();
}

public sealed record TriggerNextWaveDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class TriggerNextWaveDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<TriggerNextWaveDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(TriggerNextWaveDebugCommand command, CommandContext context) =>
        administration.TriggerNextWave();
}

public sealed record KillAllEnemiesDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class KillAllEnemiesDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<KillAllEnemiesDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(KillAllEnemiesDebugCommand command, CommandContext context) =>
        administration.KillAllEnemies();
}

public sealed record CompleteMatchVictoryDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class CompleteMatchVictoryDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<CompleteMatchVictoryDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(CompleteMatchVictoryDebugCommand command, CommandContext context) =>
        administration.CompleteVictory();
}

/// <summary>Changes to a running match that are only for developers.</summary>
public interface IDebugMatchAdministrationPort
{
    /// <summary>
    /// Through the command bus the amount comes from a command that the policy holds to 1 or more;
    /// a direct call has no such check before it.
    /// </summary>
    CommandResult AddResources(int amount);

    CommandResult TriggerNextWave();

    CommandResult KillAllEnemies();

    CommandResult HealVillage();

    CommandResult CompleteVictory();

    /// <summary>
    /// Reports state instead of the CommandResult that the other members return.
    /// GetDebugMatchStateHandler calls it for a query, so it should change nothing.
    /// </summary>
    DebugMatchReadModel ReadDebugState();
}
