namespace Engine.Graphics;

public enum TextureFormat
{
    /// <summary>Red, green, blue and alpha, a byte each.</summary>
    Colour,

    /// <summary>One byte, which shaders read as red.</summary>
    Grey,

    /// <summary>Two whole numbers of four bytes each, for shaders that know what is packed in them (usampler2D).</summary>
    Packed,
}
