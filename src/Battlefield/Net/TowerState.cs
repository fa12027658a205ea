namespace Battlefield.Net;

internal readonly record struct TowerState(
    CombatTeam Team, int Level, int Builders, int Archers, int Swordsmen, float Health, float MaxHealth, float Range);
