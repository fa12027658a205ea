using System.Numerics;

namespace Engine.Text;

/// <summary>A letter on its font's sheet.</summary>
/// <param name="Advance">Distance to the start of the next letter, in ems.</param>
/// <param name="Box">Left, low, right and top of its cell around the start of its baseline, in ems. Empty for a space.</param>
/// <param name="Cell">The cell's edges on the sheet, from 0 to 1.</param>
public readonly record struct Glyph(float Advance, Vector4 Box, Vector4 Cell)
{
    public bool HasInk => Cell.Z > Cell.X;
}
