using System.Runtime.CompilerServices;

/// <summary>
/// Gives tests a data folder of their own where none was chosen, as when an editor starts them. They would otherwise overwrite the saved
/// game of whoever runs them.
/// </summary>
internal static class OwnData
{
    [ModuleInitializer]
    internal static void Choose()
    {
        if (Environment.GetEnvironmentVariable("ORVANE_DATA") is { Length: > 0 }) return;
        var folder = Directory.CreateTempSubdirectory("orvane-tests-").FullName;
        Environment.SetEnvironmentVariable("ORVANE_DATA", folder);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Delete(folder);
    }

    private static void Delete(string folder)
    {
        // Other threads may still write to the cache, and then the folder isn't empty at once.
        for (var tries = 0; Directory.Exists(folder) && tries < 100; tries++)
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException)
            {
                Thread.Sleep(10);
            }
    }
}
