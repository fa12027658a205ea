using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;

namespace Application.Match.Bots;

/// <summary>How a bot helps its warriors with abilities and buffs.</summary>
public sealed partial class BotDecisionPolicy
{
    /// <summary>How many times the price of a buff its warriors must cost, for the bot to buy it.</summary>
    private const int MinWarriorCostPerBuffCost = 4;

    /// <summary>
    /// Adds abilities and buffs to a decision. Buffs come first, since warriors keep the strength that they had when they set out.
    /// </summary>
    private BotDecision AddSupport(BotParticipantSnapshot snapshot, BotDecision decision)
    {
        ICommand[] support = [.. Strike(snapshot), .. ChooseBuffs(snapshot, decision)];
        return support.Length == 0 ? decision : new(decision.Intent, [.. support, .. decision.Commands], decision.AdvancesStrategicCycle);
    }

    private IEnumerable<ICommand> Strike(BotParticipantSnapshot snapshot) =>
        settings.MinCrowdForAbility < 1 || snapshot.Crowd.Size < settings.MinCrowdForAbility
            ? []
            : snapshot.Abilities.Select(ability => new ActivateAbilityCommand(ability, snapshot.Crowd.Middle));

    private IEnumerable<ICommand> ChooseBuffs(BotParticipantSnapshot snapshot, BotDecision decision)
    {
        if (!settings.BuysBuffs) yield break;
        var warriorsCost = decision.Commands.OfType<SpawnWarriorsCommand>().Sum(order => FindUnit(snapshot, order.UnitId)!.CostFor(order.Count));
        foreach (var buff in snapshot.Buffs)
            if (buff.SuitedIntent == decision.Intent
                && buff.Cost * MinWarriorCostPerBuffCost <= warriorsCost
                && warriorsCost + buff.Cost <= snapshot.Resources)
            {
                yield return new ActivateBuffCommand(buff.BuffId);
                yield break;
            }
    }
}
