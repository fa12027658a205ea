using System.Numerics;

namespace Engine.Graphics;

/// <summary>Values and keywords for every shader. Those of a material or renderer override them.</summary>
public static class ShaderGlobals
{
    private static readonly HashSet<string> Switched = [];

    internal static ValueBlock Values { get; } = new();

    /// <summary>Rises when a keyword is switched.</summary>
    internal static int KeywordVersion { get; private set; }

    public static void Set(PropertyId id, float value) => Values.Set(id, value);

    public static void Set(PropertyId id, Vector4 value) => Values.Set(id, value);

    public static void Set(PropertyId id, Texture? texture) => Values.Set(id, texture);

    public static void Set(PropertyId id, in Matrix4x4 matrix) => Values.Set(id, matrix);

    public static void Set(PropertyId id, ReadOnlySpan<Vector4> row) => Values.Set(id, row);

    public static float Float(PropertyId id) => Values.Float(id);

    public static Vector4 Vector(PropertyId id) => Values.Vector(id);

    public static Texture? Texture(PropertyId id) => Values.Texture(id);

    public static ReadOnlySpan<Vector4> Row(PropertyId id) => Values.Row(id);

    public static bool HasKeyword(string keyword) => Switched.Contains(keyword);

    public static void SetKeyword(string keyword, bool on)
    {
        if (on ? Switched.Add(keyword) : Switched.Remove(keyword)) KeywordVersion++;
    }
}
