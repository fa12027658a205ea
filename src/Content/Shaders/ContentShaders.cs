using System.Reflection;
using Engine.Graphics;

namespace Content.Shaders;

/// <summary>The surfaces of this world, as texts for the renderer. What several of them share they take in with
/// "#include".</summary>
public static class ContentShaders
{
    private static readonly Assembly Own = typeof(ContentShaders).Assembly;
    private static bool known;

    /// <summary>One of them, whoever asks first.</summary>
    public static Shader? Find(string name)
    {
        Load();
        return Shader.Find(name);
    }

    /// <summary>Makes them known by their names.</summary>
    public static void Load()
    {
        if (known) return;
        known = true;
        UseAir("veil.glsl");
        LoadFrom(Own);
    }

    /// <summary>Everything is drawn through the air of that text from now on.</summary>
    public static void UseAir(string file) => Shader.Veil = ShaderText.Read(file, Own);

    /// <summary>Makes another assembly's surfaces known too; they may include the texts from here.</summary>
    public static void LoadFrom(Assembly other)
    {
        Load();
        foreach (var name in other.GetManifestResourceNames())
            if (name.StartsWith(ShaderText.Folder, StringComparison.Ordinal)
                && ShaderText.Read(name[ShaderText.Folder.Length..], other, Own) is var text
                && text.Contains("#pragma name"))
                _ = new Shader(text);
    }
}
