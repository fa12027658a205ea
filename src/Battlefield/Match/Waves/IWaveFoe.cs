using Battlefield.Forces;
using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>Somebody whom a camp can send.</summary>
public interface IWaveFoe
{
    event Action<IWaveFoe>? Fell;

    float AttackDamage { get; }

    void SetTargetVillage(Village? village);

    void SetAttributes(ForceStats stats);
}
