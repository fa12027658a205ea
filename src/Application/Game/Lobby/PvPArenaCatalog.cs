namespace Application.Game.Lobby;

/// <summary>The arenas for matches between players. An unknown scene counts as the duel.</summary>
public static class PvPArenaCatalog
{
    public const string Duel = "PvPArena";
    public const string FreeForAll = "PvPCrossroads";
    public const string TwoVsTwo = "PvPCrossroadsTeams";
    public const string OneVsTwoVsOne = "PvPCrossroadsMixed";

    private static readonly Arena[] Arenas =
    [
        new(Duel, "DUEL  1v1", [1, 2]),
        new(FreeForAll, "CROSSROADS  1v1v1v1", [1, 2, 3, 4]),
        new(TwoVsTwo, "CROSSROADS  2v2", [1, 1, 2, 2]),
        new(OneVsTwoVsOne, "CROSSROADS  1v2v1", [1, 2, 3, 2]),
    ];

    /// <summary>Number of players in the arena.</summary>
    public static int Seats(string? scene) => Find(scene).Teams.Length;

    public static bool IsFourSlot(string? scene) => Seats(scene) == 4;

    public static string Caption(string? scene) => Find(scene).Caption;

    /// <summary>Returns the arena that follows this one; after the last comes the first.</summary>
    public static string Next(string? scene) => Arenas[(IndexOf(scene) + 1) % Arenas.Length].Scene;

    public static int TeamForSlot(string? scene, int slot)
    {
        var teams = Find(scene).Teams;
        return slot >= 0 && slot < teams.Length
            ? teams[slot]
            : throw new ArgumentOutOfRangeException(nameof(slot), slot, "The arena has no such slot.");
    }

    private static Arena Find(string? scene) => Arenas[Math.Max(IndexOf(scene), 0)];

    private static int IndexOf(string? scene) => Array.FindIndex(Arenas, arena => arena.Scene == scene);

    private sealed record Arena(string Scene, string Caption, int[] Teams);
}
