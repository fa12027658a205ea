using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies;

/// <summary>The paint of a surface: its colour, and how it answers light.</summary>
/// <param name="Colour">Red, green and blue as a screen shows them, from 0 to 1.</param>
/// <param name="Shine">How much the surface mirrors sky and sun, from 0 for cloth to 1 for polished steel.</param>
/// <param name="Glow">
/// How brightly it shines by itself: 0 not at all, 1 three and a half times as bright as its colour. A few things have still more.
/// </param>
/// <param name="Brush">Returns the colour for the place and the normal of a point, in place of the single one.</param>
/// <param name="Livery">Share of the colour that is dyed for the wearer's side, from 0 to 1. Only fighters of battles are dyed.</param>
public readonly record struct Paint(
    Vector3 Colour, float Shine = 0, float Glow = 0, Func<Vector3, Vector3, Vector3>? Brush = null, float Livery = 0)
{
    public static implicit operator Paint(Vector3 colour) => new(colour);
}

/// <summary>
/// One garment, limb or tool: a closed shape with a colour of its own. The line between two pieces is always sharp, however few
/// triangles they have.
/// </summary>
/// <param name="Crease">Degrees between two faces from which the edge between them stays hard.</param>
public sealed record Piece(Func<Solid> Shape, Paint Paint, Binding Binding, float Crease = 40)
{
    /// <summary>
    /// Whether it also keeps the triangles that other pieces hide while the body stands at rest, since they come into view when it bends.
    /// </summary>
    public bool IsWhole { get; init; }
}
