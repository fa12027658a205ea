using System.Numerics;

namespace Content.Bodies;

/// <summary>Adds light and age to a colour: cool in the creases, worn on the edges, muddy at the feet.</summary>
public static class BakedShading
{
    private static readonly Vector3 Crease = new(.34f, .33f, .42f);
    private static readonly Vector3 Open = new(1.03f, 1.01f, .98f);
    private static readonly Vector3 Dust = new(.10f, .09f, .07f);

    /// <param name="ridge">How much the surface stands out here; see <see cref="FacetPoint"/>.</param>
    /// <param name="openness">Share of the sky that can be seen from the point.</param>
    /// <param name="rise">Height above the mud, from 0 to 1.</param>
    public static Vector3 Bake(Paint paint, Vector3 place, Vector3 normal, float ridge, float openness, float rise)
    {
        var colour = paint.Brush?.Invoke(place, normal) ?? paint.Colour;
        // A place that sees less than 18 % of the sky is as dark as the deepest crease, and one that sees 90 % as bright as a free one.
        var open = Math.Clamp((openness - .18f) / .72f, 0, 1);
        // Ridges are worn pale, and grooves a little darker.
        var worn = Math.Clamp((ridge - .12f) * 1.6f, -.12f, .30f) * open;
        var painted = colour * Vector3.Lerp(Crease, Open, open) * float.Lerp(.76f, 1.04f, rise);
        return Vector3.Clamp(painted + (painted * .7f + Dust) * worn, Vector3.Zero, Vector3.One);
    }
}
