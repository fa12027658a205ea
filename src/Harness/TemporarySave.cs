namespace Harness;

/// <summary>Gives a game that plays itself a temporary save file, so that nothing it does changes the player's own.</summary>
internal static class TemporarySave
{
    /// <param name="copied">Whether the file starts as a copy of the player's.</param>
    public static void Use(bool copied)
    {
        var (playersFile, folder) = (Preferences.File, Directory.CreateTempSubdirectory("orvane-data").FullName);
        Game.Quitting += () => Directory.Delete(folder, recursive: true);
        var temporaryFile = Path.Combine(folder, "preferences.json");
        if (copied && File.Exists(playersFile)) File.Copy(playersFile, temporaryFile);
        Preferences.File = temporaryFile;
    }
}
