using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Compiles shaders in only those variants that are needed.</summary>
internal sealed class ShaderVariants(GL gl)
{
    /// <summary>The keyword of forms that read placements as vertex attributes.</summary>
    public const string Instanced = "INSTANCED";

    /// <summary>Bit in the keys of <see cref="Choices.Known"/>: the program draws many copies at once.</summary>
    private const int ManyBit = 1;

    /// <summary>Bit in the keys of <see cref="Choices.Known"/>: the program draws things that take shadows.</summary>
    private const int ShadowBit = 2;

    /// <summary>Number of the bits above. Those after them stand for the keywords that follow a value, in their order.</summary>
    private const int ConditionShift = 2;

    private readonly string head = BuiltInShaders.Text("head.glsl");
    private readonly List<(int Cascades, int ShadowSize, bool Soft, bool Misty, string? Air)> settings = [default];
    private readonly HashSet<string> forms = [];
    private int currentSetting;

    /// <summary>Number of programs compiled for materials so far.</summary>
    public int Compiled { get; private set; }

    /// <summary>Whether everything that the scene needs later is compiled.</summary>
    public bool IsPrepared { get; set; }

    /// <summary>
    /// Sets what holds for all shaders from now on: the number and size of shadow maps, soft shadow edges, mist. Returns true if no program
    /// has been compiled for it yet.
    /// </summary>
    public bool Use(int cascades, int shadowSize, bool soft, bool misty)
    {
        currentSetting = settings.IndexOf((cascades, shadowSize, soft, misty, Shader.AirSource));
        if (currentSetting >= 0) return false;
        currentSetting = settings.Count;
        settings.Add((cascades, shadowSize, soft, misty, Shader.AirSource));
        return true;
    }

    /// <summary>Compiles a program of the renderer itself, without the switches of materials.</summary>
    public ShaderProgram CompileOwn(string file, params ReadOnlySpan<string> switches)
    {
        var defines = "#define CASCADES 0\n";
        foreach (var name in switches) defines += $"#define {name}\n";
        return new(gl, file, null, defines, $"{head}\n{BuiltInShaders.Text(file)}");
    }

    /// <summary>Returns the program that draws a material; null when its shader is missing or faulty.</summary>
    public ShaderProgram? Of(Material material, ValueBlock? overrides, bool instanced, bool takesShadows) =>
        Request(material, overrides, instanced, takesShadows) is { IsUsable: true } program ? program : null;

    /// <summary>
    /// Begins to compile the program that draws a material, without waiting for it. Returns null when the material's shader is missing.
    /// </summary>
    public ShaderProgram? Request(Material material, ValueBlock? overrides, bool instanced, bool takesShadows)
    {
        if (material.Shader is not { } shader) return null;
        if (material.DeviceData is not Choices choices) material.DeviceData = choices = new();
        var version = (material.KeywordVersion, ShaderGlobals.KeywordVersion, currentSetting);
        if (choices.Version != version)
        {
            choices.Version = version;
            choices.Known.Clear();
        }
        var key = ActiveConditions(shader, material, overrides) << ConditionShift
            | (instanced ? ManyBit : 0) | (takesShadows && shader.ReadsShadows ? ShadowBit : 0);
        if (!choices.Known.TryGetValue(key, out var program)) choices.Known[key] = program = Find(material, shader, key);
        return program;
    }

    /// <summary>Returns a bit for each keyword that follows a value: whether it is on.</summary>
    private static int ActiveConditions(Shader shader, Material material, ValueBlock? overrides)
    {
        var (active, bit) = (0, 1);
        foreach (var (_, id, part) in shader.Conditions)
        {
            ref readonly var value = ref (overrides ?? material.Values).Find(id, out var found);
            if (!found && overrides is not null) value = ref material.Values.Find(id, out found);
            if (!found) value = ref ShaderGlobals.Values.Find(id, out found);
            if (found ? value.Texture is not null || value.Numbers[part] != 0 : shader.Default(id)[part] != 0) active |= bit;
            bit <<= 1;
        }
        return active;
    }

    /// <summary>Begins to compile a form of a shader before anything is drawn with it. Returns null when it is known already.</summary>
    /// <param name="form">As in <see cref="Shader.DeferredVariants"/>.</param>
    public ShaderProgram? Prepare(Shader shader, string form)
    {
        var before = Compiled;
        HashSet<string> keywords = [.. form.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        var program = Find(shader, keywords, takesShadows: shader.ReadsShadows && !keywords.Contains(Shader.Unshaded));
        return Compiled > before ? program : null;
    }

    private ShaderProgram Find(Material material, Shader shader, int key)
    {
        HashSet<string> keywords = [];
        if ((key & ManyBit) != 0) keywords.Add(Instanced);
        foreach (var keyword in shader.Keywords)
            if (material.HasKeyword(keyword) || ShaderGlobals.HasKeyword(keyword)) keywords.Add(keyword);
        for (var i = 0; i < shader.Conditions.Count; i++)
            if ((key >> ConditionShift + i & 1) != 0) keywords.Add(shader.Conditions[i].Keyword);
        return Find(shader, keywords, takesShadows: (key & ShadowBit) != 0);
    }

    private ShaderProgram Find(Shader shader, HashSet<string> keywords, bool takesShadows)
    {
        var known = (Dictionary<(string, string?), ShaderProgram>)(shader.DeviceData ??= new Dictionary<(string, string?), ShaderProgram>());
        var (cascades, size, soft, misty, air) = settings[currentSetting];
        var defines = takesShadows ? $"#define CASCADES {cascades}\n#define SHADOW_SIZE {size}.\n" : "#define CASCADES 0\n";
        if (takesShadows && soft) defines += "#define SOFT_SHADOWS\n";
        if (misty && shader.ReadsAir) defines += "#define MISTY\n";
        var form = $"{shader.Name}:";
        foreach (var keyword in shader.Keywords.Prepend(Instanced).Concat(shader.Conditions.Select(static condition => condition.Keyword)).Distinct())
        {
            if (!keywords.Contains(keyword)) continue;
            defines += $"#define {keyword}\n";
            form += " " + keyword;
        }
        if (known.TryGetValue((defines, air), out var program)) return program;
        var (veil, hasVeil) = air is { } text ? (text + "\n", "#define GAME_VEIL\n") : ("", "");
        Compiled++;
        if (shader.ReadsShadows && !takesShadows) form += " " + Shader.Unshaded;
        // Other shadows or another air make all forms new, for which no scene can ask.
        if (forms.Add(form) && IsPrepared) Shader.RaiseCompiled(form);
        return known[(defines, air)] = new(gl, shader.Name, shader, defines + hasVeil, $"{head}\n{veil}{shader.Source}");
    }

    /// <summary>The programs found for a material so far, one for each way in which it was drawn.</summary>
    private sealed class Choices
    {
        public (int, int, int) Version { get; set; } = (-1, -1, -1);

        public Dictionary<int, ShaderProgram> Known { get; } = [];
    }
}
