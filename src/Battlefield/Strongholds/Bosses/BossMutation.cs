using Battlefield.Forces;
using Domain.Forces;

namespace Battlefield.Strongholds;

/// <summary>What befell a boss. Nobody knows before he sets out.</summary>
[OnlyOne]
public sealed class BossMutation : Component, IForceMutationDescriptor
{
    /// <summary>Told when he has changed.</summary>
    public event Action<BossMutationKind>? Mutated;

    public BossMutationKind? Current { get; private set; }

    public string MutationName => Current?.Definition.Name ?? "Unknown Mutation";

    public string MutationDescription => Current?.Definition.Description ?? "No description available";

    /// <summary>Takes over what has befallen him where he is simulated. His figures come from there as well.</summary>
    public void ApplyReplicatedMutation(BossMutationKind kind) => Mutated?.Invoke(Current = kind);

    /// <summary>Changes him by one of these, each equally likely.</summary>
    public void ApplyRandomMutation(IReadOnlyList<BossMutationKind> possible)
    {
        Current = possible[Chance.Whole(0, possible.Count)];
        Add<ForceMutationComponent>().Apply(Current.Definition);
        Mutated?.Invoke(Current);
    }
}
