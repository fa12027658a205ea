namespace Harness.Probes;

/// <summary>Helps the probes of test scenes to save what they saw.</summary>
internal static class ProbeOutput
{
    /// <summary>Returns the folder that the last argument with this beginning names, or else the usual one. Creates it if necessary.</summary>
    public static string Folder(string argument, string usual) => Directory.CreateDirectory(
        Platform.Current.Arguments.LastOrDefault(word => word.StartsWith(argument, StringComparison.Ordinal))?[argument.Length..] ?? usual).FullName;

    public static void AddLine(string file, string line) => File.AppendAllText(file, line + "\n");

    /// <summary>Saves the current frame once it is finished. Does nothing without graphics.</summary>
    public static void Photograph(this Component probe, string file)
    {
        if (Platform.Current.HasGraphics) probe.Run(Shoot(file));
    }

    private static IEnumerator<Wait> Shoot(string file)
    {
        yield return Wait.EndOfFrame;
        Replay.ReplayFrameCapture.Capture(file);
    }
}
