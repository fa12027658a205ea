using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>A shader with its values. Changing a material changes everything that is drawn with it.</summary>
public sealed class Material
{
    private static readonly PropertyId MainColour = "_Color", MainTexture = "_MainTexture", MainTiling = "_MainTiling";
    private static readonly PropertyId WritesDepth = "_ZWrite";
    private static readonly ValueBlock Scratch = new();
    private readonly HashSet<string> keywords = [];
    private Shader? shader;
    private int? queue;
    private BlendMode? blend;
    private Facing? faces;

    public Material(Shader? shader, string? name = null) => (this.shader, Name) = (shader, name ?? shader?.Name ?? "");

    /// <summary>Creates a copy with values of its own.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        CopyFrom(original);
    }

    public string Name { get; set; }

    /// <summary>Null draws nothing.</summary>
    public Shader? Shader
    {
        get => shader;
        set => (shader, KeywordVersion) = (value, KeywordVersion + 1);
    }

    public Colour Colour
    {
        get => Vector(MainColour);
        set => Set(MainColour, value);
    }

    public Texture? Texture
    {
        get => GetTexture(MainTexture);
        set => Set(MainTexture, value);
    }

    /// <summary>Repetitions of the main texture across and up, and its shift.</summary>
    public Vector4 Tiling
    {
        get => Vector(MainTiling);
        set => Set(MainTiling, value);
    }

    /// <summary>Blending of the surface; the shader's own until it is set.</summary>
    public BlendMode Blend
    {
        get => blend ?? shader?.Blend ?? BlendMode.Solid;
        set => blend = value;
    }

    /// <summary>Sides that are drawn; the shader's own until they are set.</summary>
    public Facing Faces
    {
        get => faces ?? shader?.Faces ?? default;
        set => faces = value;
    }

    /// <summary>Place in the order of drawing; smaller numbers are drawn first.</summary>
    public int Queue
    {
        get => queue ?? (blend is null ? shader?.Queue : null) ?? (Blend == BlendMode.Solid ? Shader.Solid : Shader.Blended);
        set => queue = value;
    }

    /// <summary>Whether equal meshes with this material may be drawn in one call.</summary>
    public bool Instancing { get; set; }

    /// <summary>Whether the material is seen through everything that stands before it.</summary>
    public bool ShowsThrough { get; set; }

    internal ValueBlock Values { get; } = new();

    /// <summary>Use of depth; the value "_ZWrite" overrides the shader's own setting.</summary>
    internal DepthUse DepthUse
    {
        get
        {
            if (ShowsThrough) return DepthUse.None;
            if (Values.Has(WritesDepth)) return Values.Float(WritesDepth) > 0 ? DepthUse.Write : DepthUse.Test;
            // The shader's setting suits the shader's own blending, and no other.
            if (blend is null && shader is not null) return shader.Depth!.Value;
            return Blend == BlendMode.Solid ? DepthUse.Write : DepthUse.Test;
        }
    }

    internal int KeywordVersion { get; private set; }

    /// <summary>The renderer's own data for this material.</summary>
    internal object? DeviceData { get; set; }

    public void Set(PropertyId id, float value) => Values.Set(id, value);

    public void Set(PropertyId id, Vector4 value) => Values.Set(id, value);

    public void Set(PropertyId id, Texture? texture) => Values.Set(id, texture);

    public void Set(PropertyId id, in Matrix4x4 matrix) => Values.Set(id, matrix);

    public void Set(PropertyId id, ReadOnlySpan<Vector4> row) => Values.Set(id, row);

    public float Float(PropertyId id) => Vector(id).X;

    public Vector4 Vector(PropertyId id) => Values.Has(id) ? Values.Vector(id) : shader?.Default(id) ?? default;

    public Texture? GetTexture(PropertyId id) => Values.Texture(id);

    /// <summary>Whether the material's shader has a value of that name.</summary>
    public bool Has(PropertyId id) => shader?.Has(id) ?? false;

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) KeywordVersion++;
    }

    /// <summary>Copies shader, values, keywords and order, but not the name.</summary>
    public void CopyFrom(Material original)
    {
        Shader = original.shader;
        (queue, blend, faces, Instancing) = (original.queue, original.blend, original.faces, original.Instancing);
        Values.CopyFrom(original.Values);
        keywords.Clear();
        keywords.UnionWith(original.keywords);
    }

    /// <summary>Turns into a mixture of two materials of one shader, with the textures of the nearer.</summary>
    public void Mix(Material from, Material to, float share)
    {
        Scratch.Clear();
        var nearer = share < .5f ? from : to;
        foreach (var values in (ReadOnlySpan<ValueBlock>)[from.Values, to.Values])
            for (var i = 0; i < values.Count; i++)
            {
                var id = values.IdAt(i);
                Scratch.Set(id, Vector4.Lerp(from.Vector(id), to.Vector(id), Math.Clamp(share, 0, 1)));
                Scratch.Set(id, nearer.GetTexture(id));
                if (nearer.Values.Row(id) is { Length: > 0 } row) Scratch.Set(id, row);
            }
        if (!ReferenceEquals(this, nearer)) CopyFrom(nearer);
        Values.CopyFrom(Scratch);
    }
}
