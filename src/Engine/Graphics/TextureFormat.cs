namespace Engine.Graphics;

public enum TextureFormat
{
    /// <summary>Red, green, blue and alpha, a byte each.</summary>
    Colour,

    /// <summary>One byte, which shaders read as red.</summary>
    Grey,
}
