namespace Engine.Graphics;

/// <summary>The engine's own shader sources, which are embedded in its assembly.</summary>
internal static class BuiltInShaders
{
    private static readonly Lock Loading = new();
    private static bool loaded;

    /// <summary>Registers all of them, once.</summary>
    public static void Load()
    {
        // Another thread that asks meanwhile has to wait until all of them are there.
        lock (Loading)
        {
            if (loaded) return;
            loaded = true;
            foreach (var name in typeof(BuiltInShaders).Assembly.GetManifestResourceNames())
            {
                if (!name.StartsWith(ShaderText.Folder, StringComparison.Ordinal)) continue;
                var text = Text(name[ShaderText.Folder.Length..]);
                if (text.Contains("#pragma name")) _ = new Shader(text);
            }
        }
    }

    public static string Text(string file) => ShaderText.Read(file, typeof(BuiltInShaders).Assembly);
}
