using Domain.Economy.Loot;
using SharedKernel.Identifiers;

namespace Application.Match.Rewards;

public interface IRewardApplicationPort
{
    /// <summary>Gives a player the reward, which must have been drawn for him.</summary>
    void Apply(PlayerId playerId, RewardOption option);
}
