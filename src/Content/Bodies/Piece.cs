using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies;

/// <summary>The colour of a surface as a screen shows it, from 0 to 1.</summary>
/// <param name="Brush">Returns the colour for the place and the normal of a point.</param>
/// <param name="Livery">Share of the colour that is dyed for the wearer's side.</param>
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
public sealed record Piece(Func<Solid> Shape, Paint Paint, Binding Binding, float Crease = 40);
