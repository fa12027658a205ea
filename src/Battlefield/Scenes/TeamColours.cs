using Content.Armies;

namespace Battlefield.Scenes;

/// <summary>The colours of each side, and its name if its leader has none.</summary>
internal static class TeamColours
{
    public static Banner Of(CombatTeam team) => team switch
    {
        CombatTeam.Team1 => Banner.First,
        CombatTeam.Team2 => Banner.Second,
        CombatTeam.Team3 => Banner.Third,
        CombatTeam.Team4 => Banner.Fourth,
        CombatTeam.Enemy => Banner.Foes,
        _ => Banner.Nobody,
    };

    /// <summary>Returns the name of a side whose leader has no name.</summary>
    public static string NameOf(CombatTeam team) => team switch
    {
        CombatTeam.Team1 => "Blue",
        CombatTeam.Team2 => "Red",
        CombatTeam.Team3 => "Green",
        _ => "Violet",
    };
}
