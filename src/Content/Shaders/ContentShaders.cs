using System.Reflection;
using Engine.Graphics;

namespace Content.Shaders;

/// <summary>The game's shaders, as texts for the renderer. Code that several of them share comes in with "#include".</summary>
public static class ContentShaders
{
    private static readonly Assembly Own = typeof(ContentShaders).Assembly;
    private static readonly Lock Loading = new();
    private static bool known;

    /// <summary>Returns the shader of that name, or null. The first call loads all of them.</summary>
    public static Shader? Find(string name)
    {
        Load();
        return Shader.Find(name);
    }

    /// <summary>Registers this assembly's shaders by their names.</summary>
    public static void Load()
    {
        // Several threads prepare a scene, and each has to wait until all shaders are there.
        lock (Loading)
        {
            if (known) return;
            known = true;
            UseAir("veil.glsl");
            LoadFrom(Own);
        }
    }

    /// <summary>Sets the shader text for the air, through which everything is drawn from now on.</summary>
    public static void UseAir(string file) => Shader.AirSource = ShaderText.Read(file, Own);

    /// <summary>Registers another assembly's shaders, which may include texts of this one.</summary>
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
