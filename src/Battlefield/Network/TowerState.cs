using Battlefield.Forces;

namespace Battlefield.Network;

/// <param name="Owner">The place of its village in the match, below 0 for none.</param>
internal readonly record struct TowerState(
    int Owner, int Level, People Inside, float Health, float MaxHealth, float Range);
