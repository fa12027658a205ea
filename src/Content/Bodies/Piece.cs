using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies;

/// <summary>The colour of a surface as a screen shows it, 0 to 1.</summary>
/// <param name="Brush">Varies the colour with the place and the normal of a point.</param>
/// <param name="Livery">How much of it is dyed in the colour of whoever's side the wearer is on.</param>
public readonly record struct Paint(
    Vector3 Colour, float Shine = 0, float Glow = 0, Func<Vector3, Vector3, Vector3>? Brush = null, float Livery = 0)
{
    public static implicit operator Paint(Vector3 colour) => new(colour);
}

/// <summary>
/// One garment, limb or tool: its own closed shape in its own colour. Where pieces meet, the line between them is as
/// sharp as the screen, however few triangles they have.
/// </summary>
/// <param name="Crease">Faces that meet at a sharper angle than this many degrees keep a hard edge between them.</param>
public sealed record Piece(Func<Solid> Shape, Paint Paint, Binding Binding, float Crease = 40);
