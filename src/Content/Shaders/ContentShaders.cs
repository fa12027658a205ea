using Engine.Graphics;

namespace Content.Shaders;

/// <summary>The surfaces of this world, as texts for the renderer.</summary>
public static class ContentShaders
{
    private static bool known;

    /// <summary>Makes them known by their names.</summary>
    public static void Load()
    {
        if (known) return;
        known = true;
        var assembly = typeof(ContentShaders).Assembly;
        foreach (var name in assembly.GetManifestResourceNames().Where(name => name.StartsWith("Shaders/", StringComparison.Ordinal)))
        {
            using StreamReader text = new(assembly.GetManifestResourceStream(name)!);
            _ = new Shader(text.ReadToEnd());
        }
    }
}
