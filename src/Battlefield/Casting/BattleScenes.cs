using Application.Game.Lobby;
using Battlefield.Battles;
using Battlefield.Land;
using Battlefield.Land.Maps;
using Content.Armies;

namespace Battlefield.Casting;

/// <summary>The battles that can be opened by name.</summary>
public static class BattleScenes
{
    /// <summary>Where one learns; it doesn't count in the campaign.</summary>
    public const string Tutorial = "Tutorial";

    /// <summary>The villages that are won one after the other.</summary>
    public static IReadOnlyList<string> Campaign { get; } = [.. BattleTable.Campaign.Select(static battle => battle.Scene)];

    public static IReadOnlyList<string> Names { get; } = [Tutorial, .. Campaign];

    /// <summary>Where villages meet each other. Alone one looks around there: nobody leads the others.</summary>
    public static IReadOnlyList<string> Arenas { get; } =
        [PvPArenaCatalog.Duel, PvPArenaCatalog.FreeForAll, PvPArenaCatalog.TwoVsTwo, PvPArenaCatalog.OneVsTwoVsOne];

    /// <summary>Makes them known to the game.</summary>
    public static void Register()
    {
        foreach (var name in Names) RegisterCampaign(name);
        foreach (var name in Arenas) Game.Register(name, scene => new BattleBuilder(scene, LandOf(name)).BuildArena());
    }

    /// <summary>Makes a map's text that somebody has written a battle, by the name of its file; or tells what it lacks.</summary>
    public static string? Add(string file)
    {
        if (Directory.Exists(file)) return $"{file} is a folder; a map must be a text file.";
        try
        {
            var land = BattleMap.Get(file);
            if (land.Villages.Length != 1 || land.Camps.Length == 0)
                return $"{file}: a map needs exactly one village, such as 0V, and at least one camp, such as 0E.";
            if (land.Villages[0].Z == 0) return $"{file}: the village can't be in the last row, because its gate opens to the south.";
            if (land.Towers.Length == 0) return $"{file}: there is no level ground for a tower beside its roads.";
            if (Battleground.CutOffCamp(file) is { } camp)
                return $"{file}: no way leads from the village's gate, which opens to the south, to the camp in line "
                    + $"{land.Terrain.Depth - camp.Z}, place {camp.X + 1}.";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // It quotes the file, and a terminal would obey what stands in there.
            return PlainText.Line(error.Message);
        }
        RegisterCampaign(file);
        return null;
    }

    /// <summary>Begins to film its people and to make its land on other threads, so that the battle finds both ready.</summary>
    public static void Prepare(string name)
    {
        if (Platform.Current.HasGraphics) Army.Film();
        Battleground.Prepare(LandOf(name));
    }

    private static void RegisterCampaign(string name) => Game.Register(name, scene => new BattleBuilder(scene, name).BuildCampaign());

    /// <summary>All matches of four meet on one land, each time with other allies.</summary>
    private static string LandOf(string battle) => PvPArenaCatalog.IsFourSlot(battle) ? PvPArenaCatalog.FreeForAll : battle;

    /// <summary>The proper spelling of a battle that somebody typed; null when there is none.</summary>
    public static string? Match(string typed) => BattleMap.IsFile(typed) && Game.Knows(typed) ? typed
        : Names.Concat(Arenas).FirstOrDefault(name => name.Equals(typed, StringComparison.OrdinalIgnoreCase));
}
