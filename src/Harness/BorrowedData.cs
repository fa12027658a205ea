namespace Harness;

/// <summary>Lets a game that plays itself keep things until it ends, so that nothing it tries stays with the player.</summary>
internal static class BorrowedData
{
    /// <param name="copied">Whether it begins with what the player has.</param>
    public static void Use(bool copied)
    {
        var (players, folder) = (Preferences.File, Directory.CreateTempSubdirectory("orvane-data").FullName);
        Game.Quitting += () => Directory.Delete(folder, recursive: true);
        var own = Path.Combine(folder, "preferences.json");
        if (copied && File.Exists(players)) File.Copy(players, own);
        Preferences.File = own;
    }
}
