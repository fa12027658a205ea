/*
 * Builds the registry of rules for the debug commands, each admitted under debug authority. Only
 * the resource command carries a value, so it alone has a check: 0 fails and 1 passes.
 */
using Application.Policies;

namespace Application.Match.Debugging;

/// <summary>What a developer may do to a running match.</summary>
public static class DebugMatchCommandPolicies
{
    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable("Debug command values are invalid.", "Debug authority is required.")
            .Debug<AddMatchResourcesDebugCommand>(command => command.Amount >= 1)
            .Debug<TriggerNextWaveDebugCommand>()
            .Debug<KillAllEnemiesDebugCommand>()
            .Debug<HealVillageDebugCommand>()
            .Debug<CompleteMatchVictoryDebugCommand>()
            .Build();
}
