namespace Varrow.EngineRuntime;

/// <summary>The numbers by which templates and older records refer to teams.</summary>
public enum CombatTeam
{
    Team1 = 0,
    Team2 = 1,
    Neutral = 2,
    Enemy = 3,
    Team3 = 4,
    Team4 = 5,
}
