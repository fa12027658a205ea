using Content.Armies;

namespace Battlefield.Casting;

/// <summary>Which colours each side wears.</summary>
internal static class Banners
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

    /// <summary>What a side is called whose leader has no name.</summary>
    public static string NameOf(CombatTeam team) => team switch
    {
        CombatTeam.Team1 => "Blue",
        CombatTeam.Team2 => "Red",
        CombatTeam.Team3 => "Green",
        _ => "Violet",
    };
}
