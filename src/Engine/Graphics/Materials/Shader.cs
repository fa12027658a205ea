using System.Globalization;
using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// GLSL source that draws a surface, with a VERTEX and a FRAGMENT half. The renderer puts the shared head (Shaders/head.glsl)
/// before it. Lines that start with "#pragma" say the rest:
/// <code>
/// #pragma name Roguelike/FlameCard
/// #pragma blend additive            solid, alpha, premultiplied, additive, multiply
/// #pragma faces both                front, back, both
/// #pragma queue 3000                2000 for solid things and 3000 for blended ones when left out
/// #pragma depth test                write, test or none: solid things write, blended ones test when left out
/// #pragma keywords _EMISSION TEXTURED RL_NO_DITHER      TEXTURED is on while there is a main texture
/// #pragma when SNOWY _Season.x      a keyword that is on while a value isn't 0
/// </code>
/// Each set of keywords is compiled by itself, since an <c>if</c> over values costs a software renderer both its sides.
/// Uniforms may have a plain starting value: <c>uniform vec4 _Color = vec4(1);</c>
/// </summary>
public sealed class Shader
{
    private const string Textured = "TEXTURED";
    private static readonly Dictionary<string, Shader> Known = [];
    private readonly Dictionary<int, Vector4> properties = [];

    /// <summary>Registers a source under its name, in place of an earlier one of the same name.</summary>
    public Shader(string source)
    {
        var lines = source.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i].Trim();
            if (line.StartsWith("#pragma ", StringComparison.Ordinal)) lines[i] = ApplyPragma(line[8..].Trim());
            else if (line.StartsWith("uniform ", StringComparison.Ordinal)) lines[i] = Declare(line);
        }
        if (Name.Length == 0) throw new ArgumentException("A shader text needs a line \"#pragma name …\".");
        Source = string.Join('\n', lines);
        if (Queue == 0) Queue = Blend == BlendMode.Solid ? Solid : Blended;
        Depth ??= Blend == BlendMode.Solid ? DepthUse.Write : DepthUse.Test;
        ReadsShadows = Source.Contains("sunReaches");
        ReadsAir = Source.Contains("outdoors");
        lock (Known)
        {
            Known[Name] = this;
            All.Add(this);
        }
    }

    /// <summary>Place of solid things in the order of drawing, unless their shader or material names another.</summary>
    public const int Solid = 2000;

    /// <summary>Last place at which solid things are drawn from near to far. Later ones are drawn as blended things are, from far to near.</summary>
    public const int LastSolid = 2500;

    /// <summary>Place of blended things in the order of drawing, unless their shader or material names another.</summary>
    public const int Blended = 3000;

    /// <summary>Blended things up to this place are scenery, painted behind all that is solid.</summary>
    public const int LastScenery = 2509;

    /// <summary>The word for a form of a shader that reads shadows, on things that take none.</summary>
    public const string Unshaded = "UNSHADED";

    /// <summary>
    /// Forms of shaders that a scene needs only later on: each a name, a colon and the keywords that are on, as in
    /// "Valley/Tree: INSTANCED THINNED". The renderer compiles one a frame as soon as the scene stands, since compiling in the middle
    /// of play would show as a hitch.
    /// </summary>
    public static IReadOnlyList<string> DeferredVariants { get; set; } = [];

    /// <summary>
    /// Raised when a form of a shader was compiled in the middle of play, after all of <see cref="DeferredVariants"/>, where it is missing.
    /// </summary>
    public static event Action<string>? Compiled;

    /// <summary>
    /// GLSL that gives every shader a game's own air: a function <c>vec4 veil(vec3 at)</c> with the colour of the air between a place
    /// and the eye, and how much of it there is. Each scene may have its own.
    /// </summary>
    public static string? AirSource { get; set; }

    public string Name { get; private set; } = "";

    public int Queue { get; private set; }

    public BlendMode Blend { get; private set; }

    public Facing Faces { get; private set; }

    /// <summary>The keywords that the source knows; others have no effect on it.</summary>
    public IReadOnlyList<string> Keywords { get; private set; } = [];

    /// <summary>All shaders so far, in the order in which they were created.</summary>
    internal static List<Shader> All { get; } = [];

    internal string Source { get; }

    /// <summary>Whether the source uses the sun's shadows. If not, it isn't compiled anew when their settings change.</summary>
    internal bool ReadsShadows { get; }

    /// <summary>Whether the source uses the air between a place and the eye. If not, it isn't compiled anew when mist comes or goes.</summary>
    internal bool ReadsAir { get; }

    /// <summary>The keywords that follow a value.</summary>
    internal List<(string Keyword, PropertyId Value, int Part)> Conditions { get; } = [];

    internal DepthUse? Depth { get; private set; }

    /// <summary>The renderer's own data for this shader.</summary>
    internal object? DeviceData { get; set; }

    /// <summary>Returns the shader of that name, or null with a line in the log.</summary>
    public static Shader? Find(string name)
    {
        BuiltInShaders.Load();
        lock (Known)
            if (Known.TryGetValue(name, out var shader)) return shader;
        Log.Warning($"There is no shader \"{name}\".");
        return null;
    }

    /// <summary>Whether the source has a value of that name.</summary>
    public bool Has(PropertyId id) => properties.ContainsKey(id.Index);

    /// <summary>Returns the value that counts until another is set.</summary>
    public Vector4 Default(PropertyId id) => properties.GetValueOrDefault(id.Index);

    internal static void RaiseCompiled(string form) => Compiled?.Invoke(form);

    private static Vector4 Numbers(string text)
    {
        var open = text.IndexOf('(');
        var parts = (open < 0 ? text : text[(open + 1)..text.LastIndexOf(')')]).Split(',')
            .Select(part => float.Parse(part.Trim(), CultureInfo.InvariantCulture)).ToArray();
        return parts is [var all] ? new(all) : new(parts[0], parts[1], parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3));
    }

    private string ApplyPragma(string pragma)
    {
        var (word, rest) = pragma.Split(' ', 2) is [var first, var second] ? (first, second.Trim()) : (pragma, "");
        switch (word)
        {
            case "name": Name = rest; break;
            case "blend": Blend = Enum.Parse<BlendMode>(rest, ignoreCase: true); break;
            case "faces": Faces = Enum.Parse<Facing>(rest, ignoreCase: true); break;
            case "depth": Depth = Enum.Parse<DepthUse>(rest, ignoreCase: true); break;
            case "queue": Queue = int.Parse(rest, CultureInfo.InvariantCulture); break;
            case "keywords":
                Keywords = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (Keywords.Contains(Textured)) Conditions.Add((Textured, "_MainTexture", 0));
                break;
            case "when" when rest.Split((char[])[' ', '.'], StringSplitOptions.RemoveEmptyEntries) is [var keyword, var value, ..] parts:
                Conditions.Add((keyword, value, parts.Length > 2 ? "xyzw".IndexOf(parts[2][0]) : 0));
                break;
            default: throw new ArgumentException($"A shader text can't say \"#pragma {pragma}\".");
        }
        return "";
    }

    /// <summary>
    /// Notes a uniform's starting value and takes it out of the source, since GLSL would forget it once another material was drawn.
    /// </summary>
    private string Declare(string line)
    {
        var end = line.IndexOf(';');
        var words = line[..end].Split((char[])[' ', ',', '='], StringSplitOptions.RemoveEmptyEntries);
        var equals = line.IndexOf('=');
        var value = equals < 0 || equals > end ? default : Numbers(line[(equals + 1)..end]);
        foreach (var name in (equals < 0 ? words[2..] : [words[2]]))
            properties[((PropertyId)name.Split('[')[0]).Index] = value;
        return equals < 0 || equals > end ? line : line[..equals] + line[end..];
    }
}
