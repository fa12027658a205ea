using Application.Abilities;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Policies;

namespace Application.Match;

/// <summary>Which commands may be given to a running match, and with which values.</summary>
public static class MatchCommandPolicies
{
    public const int MaximumWarriorSpawnBatch = 20;

    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable("Command values are invalid.", "Command authority is not permitted.")
            .Player<SelectDeploymentDestinationCommand>(command => !command.DestinationId.IsEmpty)
            .Player<SpawnWarriorsCommand>(command =>
                !command.UnitId.IsEmpty && command.Count is >= 1 and <= MaximumWarriorSpawnBatch)
            .Player<RecallWarriorsCommand>()
            .Player<ActivateBuffCommand>(command => !command.BuffId.IsEmpty)
            .Player<RequestRewardOfferCommand>(command => !command.LootId.IsEmpty)
            .Player<SelectRewardCommand>(command => !command.LootId.IsEmpty && command.OptionIndex >= 0)
            .Player<ApplyPlayerProgressionCommand>()
            .System<CompleteMatchCommand>()
            .Player<ActivateAbilityCommand>(command => !command.AbilityId.IsEmpty && command.Target.IsFinite)
            .Build();
}
