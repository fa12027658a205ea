using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;

namespace Application.Match.Bots;

/// <summary>What a bot does for those whom it has sent out.</summary>
public sealed partial class BotDecisionPolicy
{
    /// <summary>A buff may cost so many times less than the people whom it helps.</summary>
    private const int BuffShare = 4;

    /// <summary>Adds what helps to a decision. Buffs come before the people, who are as strong as on the day they set out.</summary>
    private BotDecision Help(BotParticipantSnapshot snapshot, BotDecision decision)
    {
        ICommand[] help = [.. Strike(snapshot), .. Encourage(snapshot, decision)];
        return help.Length == 0 ? decision : new(decision.Intent, [.. help, .. decision.Commands], decision.AdvancesStrategicCycle);
    }

    private IEnumerable<ICommand> Strike(BotParticipantSnapshot snapshot) =>
        settings.CrowdWorthStriking < 1 || snapshot.Crowd.Size < settings.CrowdWorthStriking
            ? []
            : snapshot.Abilities.Select(ability => new ActivateAbilityCommand(ability, snapshot.Crowd.Middle));

    private IEnumerable<ICommand> Encourage(BotParticipantSnapshot snapshot, BotDecision decision)
    {
        if (!settings.BuysBuffs) yield break;
        var people = decision.Commands.OfType<SpawnWarriorsCommand>().Sum(order => FindUnit(snapshot, order.UnitId)!.CostFor(order.Count));
        foreach (var buff in snapshot.Buffs)
            if (buff.HelpsTo == decision.Intent && buff.Cost * BuffShare <= people && people + buff.Cost <= snapshot.Resources)
            {
                yield return new ActivateBuffCommand(buff.BuffId);
                yield break;
            }
    }
}
