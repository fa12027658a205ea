using Application.Game.Lobby;
using Battlefield.Battles;
using Battlefield.Land;
using Battlefield.Land.Maps;
using Content.Armies;
using Content.Strongholds.Village;

namespace Battlefield.Scenes;

/// <summary>The battles that can be opened by name.</summary>
public static class BattleScenes
{
    /// <summary>The first battle, which teaches the game and doesn't count in the campaign.</summary>
    public const string Tutorial = "Tutorial";

    /// <summary>Villages of the campaign, in the order in which they are won.</summary>
    public static IReadOnlyList<string> Campaign { get; } = [.. BattleTable.Campaign.Select(static battle => battle.Scene)];

    public static IReadOnlyList<string> Names { get; } = [Tutorial, .. Campaign];

    /// <summary>
    /// Matches of villages against each other. A player who opens one alone can only look around, since the other villages have no
    /// leader.
    /// </summary>
    public static IReadOnlyList<string> Arenas { get; } =
        [PvPArenaCatalog.Duel, PvPArenaCatalog.FreeForAll, PvPArenaCatalog.TwoVsTwo, PvPArenaCatalog.OneVsTwoVsOne];

    /// <summary>Tells the game how to build each of these battles.</summary>
    public static void Register()
    {
        foreach (var name in Names) RegisterCampaign(name);
        foreach (var name in Arenas) Game.Register(name, scene => new BattleBuilder(scene, LandOf(name)).BuildArena());
    }

    /// <summary>Adds a battle on a map from a text file, and names it after the file. Returns what is wrong with the map, or null.</summary>
    public static string? Add(string file)
    {
        if (Directory.Exists(file)) return $"{file} is a folder; a map must be a text file.";
        try
        {
            var land = BattleMap.Get(file);
            // A fault quotes the file, and a terminal would obey control characters in it.
            foreach (var fault in land.Faults) Log.Warning(SafeText.Line(fault));
            if (land.Villages.Length != 1 || land.Camps.Length == 0)
                return $"{file}: a map needs exactly one village, such as 0V, and at least one camp, such as 0E.";
            if (land.Villages[0].Z == 0) return $"{file}: the village can't be in the last row, because its gate opens to the south.";
            if (land.Towers.Length == 0) return $"{file}: there is no level ground for a tower beside its roads.";
            if (Battleground.FindUnreachableCamp(file) is { } camp)
                return $"{file}: no way leads from the village's gate, which opens to the south, to the camp in line "
                    + $"{land.Terrain.Depth - camp.Z}, place {camp.X + 1}.";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return SafeText.Line(error.Message);
        }
        RegisterCampaign(file);
        return null;
    }

    /// <summary>
    /// Begins to bake the poses of the battle's people and to build its village and its land on other threads, so that all are ready when it
    /// opens.
    /// </summary>
    public static void Prepare(string name)
    {
        // The scene begins to be built once the form of its land is known.
        Battleground.Prepare(LandOf(name));
        if (!Platform.Current.HasGraphics) return;
        Task.Run(VillageLook.Prepare);
        ArmyView.BakePoses();
    }

    private static void RegisterCampaign(string name) => Game.Register(name, scene => new BattleBuilder(scene, name).BuildCampaign());

    /// <summary>Returns the land of a battle. All matches of four villages share one, with different alliances.</summary>
    private static string LandOf(string battle) => PvPArenaCatalog.IsFourSlot(battle) ? PvPArenaCatalog.FreeForAll : battle;

    /// <summary>
    /// Returns the exact name of a battle, or null if there is none. It may be typed in upper or lower case, and as on the map: with hyphens or
    /// spaces.
    /// </summary>
    public static string? Match(string typed) => BattleMap.IsFile(typed) && Game.HasScene(typed) ? typed
        : Names.Concat(Arenas).FirstOrDefault(name => name.Equals(string.Concat(typed.Split('-', ' ')), StringComparison.OrdinalIgnoreCase));
}
