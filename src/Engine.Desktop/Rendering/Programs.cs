using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Compiles shader texts in just the ways that are needed.</summary>
internal sealed class Programs(GL gl)
{
    private static readonly PropertyId MainTexture = "_MainTexture";
    private readonly string head = BuiltIn.Text("head.glsl");
    private readonly List<(int Cascades, int ShadowSize, bool Soft)> settings = [];
    private int setting = -1;

    /// <summary>What holds for all shaders from now on: how many shadow maps there are, and how softly they end.</summary>
    public void Use(int cascades, int shadowSize, bool soft)
    {
        setting = settings.IndexOf((cascades, shadowSize, soft));
        if (setting >= 0) return;
        setting = settings.Count;
        settings.Add((cascades, shadowSize, soft));
    }

    /// <summary>An own program of the renderer, without the switches of materials.</summary>
    public ShaderProgram Own(string file, params ReadOnlySpan<string> switches)
    {
        var defines = "#define CASCADES 0\n";
        foreach (var name in switches) defines += $"#define {name}\n";
        return new(gl, file, null, defines, $"{head}\n{BuiltIn.Text(file)}");
    }

    /// <summary>The program that draws a material; none when it has no shader or a faulty one.</summary>
    public ShaderProgram? Of(Material material, ValueBlock? own, bool many, bool shaded)
    {
        if (material.Shader is not { } shader) return null;
        if (material.OnDevice is not Choice choice) material.OnDevice = choice = new();
        var textured = material.Texture is not null || own?.Texture(MainTexture) is not null;
        var key = (material.KeywordVersion, ShaderGlobals.KeywordVersion, setting, textured);
        if (choice.Key != key)
        {
            choice.Key = key;
            Array.Clear(choice.Known);
            Array.Clear(choice.Found);
        }
        var kind = (many ? 1 : 0) + (shaded ? 2 : 0);
        if (!choice.Known[kind])
        {
            choice.Known[kind] = true;
            choice.Found[kind] = Find(material, shader, textured, many, shaded);
        }
        return choice.Found[kind];
    }

    private ShaderProgram? Find(Material material, Shader shader, bool textured, bool many, bool shaded)
    {
        var known = (Dictionary<string, ShaderProgram?>)(shader.OnDevice ??= new Dictionary<string, ShaderProgram?>());
        var (cascades, size, soft) = shaded ? settings[setting] : default;
        var defines = $"#define CASCADES {cascades}\n#define SHADOW_SIZE {size}.\n{(soft ? "#define SOFT_SHADOWS\n" : "")}";
        if (many) defines += "#define INSTANCED\n";
        foreach (var keyword in shader.Keywords)
            if (keyword == "TEXTURED" ? textured : material.IsOn(keyword) || ShaderGlobals.IsOn(keyword))
                defines += $"#define {keyword}\n";
        if (known.TryGetValue(defines, out var program)) return program;
        var (veil, hasVeil) = Shader.Veil is { } text ? (text + "\n", "#define GAME_VEIL\n") : ("", "");
        try
        {
            program = new(gl, shader.Name, shader, defines + hasVeil, $"{head}\n{veil}{shader.Source}");
        }
        catch (InvalidOperationException fault)
        {
            Log.Error(fault.Message);
        }
        return known[defines] = program;
    }

    /// <summary>What was last found for a material, drawn once or many times, with shadows on it or without.</summary>
    private sealed class Choice
    {
        public (int, int, int, bool) Key { get; set; } = (-1, -1, -1, false);

        public bool[] Known { get; } = new bool[4];

        public ShaderProgram?[] Found { get; } = new ShaderProgram?[4];
    }
}
