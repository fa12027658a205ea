using Application.Game.Lobby;
using Battlefield.Land;
using Content.Armies;

namespace Battlefield.Casting;

/// <summary>The battles that can be opened by name.</summary>
public static class BattleScenes
{
    /// <summary>Where one learns; it doesn't count in the campaign.</summary>
    public const string Tutorial = "Tutorial";

    /// <summary>The villages that are won one after the other.</summary>
    public static IReadOnlyList<string> Campaign { get; } = ["Shatoy", "Veduchi", "ItumKali", "NohchKeloy", "KezenoyAm"];

    public static IReadOnlyList<string> Names { get; } = [Tutorial, .. Campaign];

    /// <summary>Where villages meet each other. Alone one looks around there: nobody leads the others.</summary>
    public static IReadOnlyList<string> Arenas { get; } =
        [PvPArenaCatalog.Duel, PvPArenaCatalog.FreeForAll, PvPArenaCatalog.TwoVsTwo, PvPArenaCatalog.OneVsTwoVsOne];

    /// <summary>Makes them known to the game.</summary>
    public static void Register()
    {
        foreach (var name in Names) Game.Register(name, scene => new BattleBuilder(scene, name).BuildCampaign());
        foreach (var name in Arenas) Game.Register(name, scene => new BattleBuilder(scene, LandOf(name)).BuildArena());
    }

    /// <summary>Begins to film its people and to make its land on other threads, so that the battle finds both ready.</summary>
    public static void Prepare(string name)
    {
        if (Platform.Current.HasGraphics) Army.Film();
        Battleground.Prepare(LandOf(name));
    }

    /// <summary>All matches of four meet on one land, each time with other allies.</summary>
    private static string LandOf(string battle) => PvPArenaCatalog.IsFourSlot(battle) ? PvPArenaCatalog.FreeForAll : battle;

    /// <summary>The proper spelling of a battle that somebody typed; null when there is none.</summary>
    public static string? Match(string typed) =>
        Names.Concat(Arenas).FirstOrDefault(name => name.Equals(typed, StringComparison.OrdinalIgnoreCase));

    /// <summary>Counted from 0; below that for whatever isn't a village of the campaign.</summary>
    public static int PlaceInCampaign(string scene)
    {
        for (var place = 0; place < Campaign.Count; place++)
            if (Campaign[place] == scene) return place;
        return -1;
    }
}
