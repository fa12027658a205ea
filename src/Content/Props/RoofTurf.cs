/*
 * Adds a slab of turf to the caller's shape, then a fringe of single triangles along three of its
 * edges. Colour, spacing and blades come from the caller's dice, so a change in the number of
 * draws here also changes what the caller draws afterwards.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;

namespace Content.Props;

/// <summary>Turf on flat roofs, which keeps them dry.</summary>
internal static class RoofTurf
{
    /// <summary>Covers a roof with turf; grass hangs over its front and its ends.</summary>
    public static void Turf(this Shape shape, Dice dice, Vector3 at, float halfWidth, float halfDepth)
    {
        var turf = Vector3.Lerp(new(.45f, .43f, .22f), new(.52f, .44f, .28f), dice.Next());
        shape.Block(Moved(at), new(.1f - halfWidth, -.06f, .1f - halfDepth), new(halfWidth - .1f, .05f, halfDepth - .1f), turf, bevel: .05f);
        for (var side = 0; side < 3; side++)
        {
            // The front, then both ends.
            var (half, edgeDistance, angle) = side == 0 ? (halfWidth, halfDepth, MathF.PI)
                : (halfDepth, halfWidth, side == 1 ? MathF.PI / 2 : -MathF.PI / 2);
            // Blades are placed in the edge's own frame, x along it and z outwards. With half
            // sizes of 3 and 2, the front runs from -3 to 3 at 2 m out, and the ends from -2 to 2
            // at 3 m out.
            var edge = Turned(angle) * Moved(at);
            for (var along = -half; along < half; along += dice.Between(.09f, .2f))
            {
                // A negative tip height makes a blade hang, and its tip then reaches further out.
                float bladeHalfWidth = dice.Between(.03f, .055f), lean = dice.Around(.08f),
                    tipHeight = dice.Chance(.35f) ? dice.Between(.1f, .2f) : -dice.Between(.08f, .2f);
                shape.Facet(On(-bladeHalfWidth, .03f, .02f), On(bladeHalfWidth, .03f, .02f), On(lean, tipHeight, tipHeight > 0 ? .05f : .21f),
                    Vector3.TransformNormal(new(0, .4f, 1), edge), turf * dice.Between(.72f, .98f));

                Vector3 On(float aside, float up, float protrusion) => Vector3.Transform(new(along + aside, up, edgeDistance + protrusion), edge);
            }
        }
    }
}
