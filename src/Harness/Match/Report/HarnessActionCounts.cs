using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Rewards;

namespace Harness.Match;

/// <summary>Counts the orders of a bot that the match carried out.</summary>
public sealed record HarnessActionCounts
{
    public int ProgressionCommands { get; private set; }

    public int DestinationCommands { get; private set; }

    public int WarriorSpawnCommands { get; private set; }

    public int WarriorsRequested { get; private set; }

    public int BuffCommands { get; private set; }

    public int AbilityCommands { get; private set; }

    public int RecallCommands { get; private set; }

    public int LootCommands { get; private set; }

    public void Count(ICommand command)
    {
        switch (command)
        {
            case ApplyHarnessProgressionCommand or ApplyPlayerProgressionCommand:
                ProgressionCommands++;
                break;
            case SelectDeploymentDestinationCommand:
                DestinationCommands++;
                break;
            case SpawnWarriorsCommand spawn:
                WarriorSpawnCommands++;
                WarriorsRequested += spawn.Count;
                break;
            case ActivateBuffCommand:
                BuffCommands++;
                break;
            case ActivateAbilityCommand:
                AbilityCommands++;
                break;
            case RecallWarriorsCommand:
                RecallCommands++;
                break;
            case RequestRewardOfferCommand or SelectRewardCommand:
                LootCommands++;
                break;
        }
    }

    public HarnessActionCounts Copy() => this with { };
}
