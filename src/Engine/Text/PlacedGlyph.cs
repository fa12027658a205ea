using Engine.Numerics;

namespace Engine.Text;

/// <summary>A letter in its place.</summary>
/// <param name="X">Start of its baseline, from the box's lower left.</param>
/// <param name="Baseline">Height of its baseline.</param>
/// <param name="Tint">The colour that a tag gave the letter; null for the text's own.</param>
/// <param name="Heavy">Whether its strokes grow, because it is bold and the font has no bold sister.</param>
public readonly record struct PlacedGlyph(Font Font, Glyph Glyph, float X, float Baseline, float Size, Colour? Tint, bool Heavy);
