namespace Roguelike.Maps;

/// <summary>Gives single renderers colours of their own, over those of their material.</summary>
internal static class RendererTints
{
    private static readonly PropertyId Colour = "_Color";
    private static readonly ValueBlock Block = new();

    public static void Tint(this Renderer renderer, Colour colour)
    {
        renderer.Read(Block);
        Block.Set(Colour, colour);
        renderer.Write(Block);
    }

    /// <summary>Multiplies the material's colour for this renderer. White changes nothing.</summary>
    public static void Multiply(this Renderer renderer, Colour tint)
    {
        if (Vectors.Near((Vector4)tint, Vector4.One) || renderer.Material is not { } material || !material.Has(Colour)) return;
        renderer.Tint(material.Colour * tint);
    }

    /// <summary>Returns the colour that replaces the material's for this renderer, or null.</summary>
    public static Vector4? OwnTint(this Renderer renderer)
    {
        if (!renderer.HasValues) return null;
        renderer.Read(Block);
        return Block.Has(Colour) ? Block.Vector(Colour) : null;
    }
}
