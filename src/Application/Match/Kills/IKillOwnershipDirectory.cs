using Domain.Combat.Identity;

namespace Application.Match.Kills;

public interface IKillOwnershipDirectory
{
    /// <summary>Finds who is to be paid for this death. False while nobody is.</summary>
    bool TryResolve(CombatDeathFact fact, out KillRewardDestination destination);
}
