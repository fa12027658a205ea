namespace Harness.Replay;

/// <summary>Reads commands that another program writes.</summary>
public static class ReplayCommandFile
{
    public static ReplayCommand Read(string path)
    {
        var command = Json.Read<ReplayCommand>(ReadPublishedCommand(path)) ?? throw new FormatException("The file holds no command.");
        float[] numbers = [command.X, command.Y, command.EndX, command.EndY, command.Seconds, command.Value];
        return numbers.All(float.IsFinite) ? command : throw new FormatException("A command's numbers must be finite.");
    }

    /// <summary>Returns the whole text, even if its writer still has the file open.</summary>
    public static string ReadPublishedCommand(string path)
    {
        using FileStream file = new(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        using StreamReader reader = new(file);
        return reader.ReadToEnd();
    }
}
