namespace Varrow.Interface;

/// <summary>The motifs. Points are given as shares of the rectangle's sides, from its lower left corner.</summary>
public sealed partial class StoneBronzeOrnament
{
    /// <summary>Half the vessel's width at each height, from its foot to its lip.</summary>
    private static readonly Vector2[] Vessel =
    [
        new(.2f, .06f), new(.23f, .09f), new(.17f, .14f), new(.1f, .2f), new(.065f, .25f), new(.11f, .29f),
        new(.19f, .33f), new(.25f, .39f), new(.27f, .46f), new(.235f, .53f), new(.17f, .6f), new(.085f, .65f),
        new(.06f, .69f), new(.06f, .79f), new(.08f, .85f), new(.13f, .91f), new(.16f, .95f),
    ];

    private void DrawDiamonds()
    {
        const float reach = .18f, thickness = .043f;
        foreach (var centre in (ReadOnlySpan<Vector2>)[new(.5f, .79f), new(.21f, .5f), new(.79f, .5f), new(.5f, .21f)])
        {
            Vector2 up = centre + new Vector2(0, reach), right = centre + new Vector2(reach, 0);
            Vector2 down = centre - new Vector2(0, reach), left = centre - new Vector2(reach, 0);
            Line(up, right, thickness);
            Line(right, down, thickness);
            Line(down, left, thickness);
            Line(left, up, thickness);
        }
    }

    private void DrawMountains()
    {
        Triangle(new(.26f, .54f), new(.14f, .08f), new(.39f, .29f));
        Triangle(new(.51f, .91f), new(.47f, .46f), new(.34f, .43f));
        Triangle(new(.34f, .43f), new(.48f, .3f), new(.52f, .1f));
        Triangle(new(.48f, .3f), new(.51f, .91f), new(.52f, .1f));
        Triangle(new(.51f, .91f), new(.52f, .1f), new(.73f, .43f));
        Line(new(.02f, .08f), new(.26f, .58f), .045f);
        Line(new(.26f, .58f), new(.57f, .08f), .045f);
        Line(new(.3f, .48f), new(.51f, .94f), .045f);
        Line(new(.51f, .94f), new(.73f, .42f), .045f);
        Line(new(.54f, .08f), new(.78f, .6f), .045f);
        Line(new(.78f, .6f), new(.98f, .08f), .045f);
        Triangle(new(.78f, .56f), new(.78f, .14f), new(.96f, .08f));
        Line(new(.02f, .08f), new(.2f, .08f), .035f);
        Line(new(.46f, .08f), new(.59f, .08f), .035f);
    }

    private void DrawMedallion()
    {
        const int segments = 64;
        const float rim = .5f, band = .455f, face = .42f; // Radii, from the outside in
        Colour ink = StoneBronzeUiTheme.Ink, edge = Colour.Mix(Colour, ink, .18f);
        Vector2 middle = new(.5f);
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (MathF.SinCos(MathF.Tau * i / segments), MathF.SinCos(MathF.Tau * (i + 1) / segments));
            Vector2 a = new(from.Cos, from.Sin), b = new(to.Cos, to.Sin);
            Ring(a, b, rim, band, ink, ink);
            Ring(a, b, band, face, Metal(from.Sin), Metal(to.Sin));
            Facet((middle, Colour), (middle + a * face, edge), (middle + b * face, edge));
        }

        void Ring(Vector2 a, Vector2 b, float outer, float inner, Colour first, Colour second) => Quad(
            (Point(middle + a * outer), first), (Point(middle + b * outer), second),
            (Point(middle + b * inner), second), (Point(middle + a * inner), first));

        // Light falls from above.
        static Colour Metal(float height) => Colour.Mix(StoneBronzeUiTheme.Bronze, StoneBronzeUiTheme.Chalk, (height + 1) * .22f);
    }

    private void DrawPrizeVessel()
    {
        const float middle = .55f;
        const int steps = 20;
        for (var i = 1; i < Vessel.Length; i++)
        {
            var (low, high) = (Vessel[i - 1], Vessel[i]);
            Triangle(new(middle - low.X, low.Y), new(middle + low.X, low.Y), new(middle + high.X, high.Y));
            Triangle(new(middle - low.X, low.Y), new(middle + high.X, high.Y), new(middle - high.X, high.Y));
        }
        // The handle is a cubic Bézier curve.
        Vector2 start = new(.41f, .93f), firstControl = new(.02f, 1), secondControl = new(.23f, .57f), end = new(.28f, .43f), previous = start;
        for (var i = 1; i <= steps; i++)
        {
            float t = i / (float)steps, remaining = 1 - t;
            var next =
                start * remaining * remaining * remaining
                + firstControl * 3 * remaining * remaining * t
                + secondControl * 3 * remaining * t * t
                + end * t * t * t;
            Line(previous, next, .06f);
            previous = next;
        }
        var dark = Colour.Mix(Colour, StoneBronzeUiTheme.Ink, .65f);
        Line(new(.41f, .94f), new(.69f, .94f), .025f, dark);
        Line(new(.49f, .69f), new(.61f, .69f), .025f, dark);
        Line(new(.3f, .43f), new(.8f, .43f), .03f, dark);
    }
}
