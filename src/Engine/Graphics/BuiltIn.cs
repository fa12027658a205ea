namespace Engine.Graphics;

/// <summary>The engine's own shader texts, which stand in its assembly.</summary>
internal static class BuiltIn
{
    private const string Folder = "Shaders/";
    private static bool loaded;

    /// <summary>Makes all of them known, once.</summary>
    public static void Load()
    {
        if (loaded) return;
        loaded = true;
        foreach (var name in typeof(BuiltIn).Assembly.GetManifestResourceNames())
        {
            if (!name.StartsWith(Folder, StringComparison.Ordinal)) continue;
            var text = Text(name[Folder.Length..]);
            if (text.Contains("#pragma name")) _ = new Shader(text);
        }
    }

    public static string Text(string file)
    {
        using var stream = typeof(BuiltIn).Assembly.GetManifestResourceStream(Folder + file)
            ?? throw new FileNotFoundException($"The engine has no shader text \"{file}\".");
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }
}
