namespace Varrow.EngineRuntime;

/// <summary>The teams as templates and older records number them.</summary>
public enum CombatTeam
{
    Team1 = 0,
    Team2 = 1,
    Neutral = 2,
    Enemy = 3,
    Team3 = 4,
    Team4 = 5,
}
