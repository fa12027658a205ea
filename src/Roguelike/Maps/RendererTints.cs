namespace Roguelike.Maps;

/// <summary>Gives single renderers colours of their own, over those of their material.</summary>
internal static class RendererTints
{
    private static readonly PropertyId Colour = "_Color";
    private static readonly ValueBlock Block = new();

    public static void Tint(this Renderer shown, Colour colour)
    {
        shown.Read(Block);
        Block.Set(Colour, colour);
        shown.Write(Block);
    }

    /// <summary>Multiplies the material's colour for this renderer. White changes nothing.</summary>
    public static void Multiply(this Renderer shown, Colour tint)
    {
        if (Vectors.Near((Vector4)tint, Vector4.One) || shown.Material is not { } worn || !worn.Has(Colour)) return;
        shown.Tint(worn.Colour * tint);
    }

    public static Vector4? OwnTint(this Renderer shown)
    {
        if (!shown.HasValues) return null;
        shown.Read(Block);
        return Block.Has(Colour) ? Block.Vector(Colour) : null;
    }
}
