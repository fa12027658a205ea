using Battlefield.Forces;

namespace Battlefield.Net;

internal readonly record struct TowerState(
    CombatTeam Team, int Level, People Inside, float Health, float MaxHealth, float Range);
