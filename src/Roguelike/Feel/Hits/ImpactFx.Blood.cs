namespace Roguelike.Feel;

public static partial class ImpactFx
{
    private static readonly Colour Arterial = new(.78f, .03f, .05f), Clotted = new(.42f, .02f, .04f);

    /// <summary>Throws a small puff of blood. Returns false if there are no particles for it.</summary>
    public static bool Blood(Vector3 at)
    {
        if (droplets == null) return false;
        for (var i = 0; i < 6; i++)
            Drop(
                at + Rng.InCube() * .1f, Rng.InCube() * 2 + Vector3.UnitY * Range(1, 2.6f),
                size: Range(.07f, .12f), lifetime: Range(.3f, .5f), new(.5f, .05f, .07f, .95f));
        return true;
    }

    /// <summary>Sprays blood in the direction of the blow and to one side. Returns false if there are no particles for it.</summary>
    /// <param name="bodyHeight">Height of the hit in units of 1.2 m, since tall bodies also bleed down their side.</param>
    public static bool BloodSpray(Vector3 at, Vector3 forward, bool heavy, bool crit, float bodyHeight)
    {
        if (droplets == null) return false;
        var ahead = FlatDirection(forward);
        var side = Vector3.Cross(Vector3.UnitY, ahead) * Sign();
        var from = at + ahead * .2f;
        var strength = heavy ? 1.25f : 1;
        var count = (heavy ? 16 : 9) + (crit ? 6 : 0);
        for (var i = 0; i < count; i++)
            Drop(
                from + Rng.InCube() * .08f,
                (ahead * Range(2.2f, 6) + side * (Range(-.6f, 1.6f) * 2.2f) + Vector3.UnitY * Range(.4f, 3.2f)) * strength,
                size: Range(.1f, .19f) * strength, lifetime: Range(.45f, .75f), BloodColour(.4f));
        if (bodyHeight <= 1.3f) return true;
        var more = Rounded(MathF.Min(bodyHeight, 2.5f) * count * .8f);
        for (var i = 0; i < more; i++)
            Drop(
                at + Rng.InCube() * .12f,
                (side * Range(1.2f, 3.2f) + ahead * Range(0, .8f) + Vector3.UnitY * Range(1.8f, 4)) * strength,
                size: Range(.1f, .2f) * strength, lifetime: Range(.5f, .8f), BloodColour(.4f));
        return true;
    }

    public static void BloodBurst(Vector3 at, Vector3 forward, float scale)
    {
        if (droplets == null) return;
        var ahead = FlatDirection(forward);
        var sizeFactor = MathF.Sqrt(scale);
        var count = Rounded(MathF.Min(scale, 2.5f) * 24);
        for (var i = 0; i < count; i++)
        {
            var velocity = i % 3 == 0
                ? Rng.InCube() * 3 + Vector3.UnitY * Range(2, 5)
                : ahead * Range(2.5f, 7) + Rng.InCube() * 2.2f + Vector3.UnitY * Range(1, 4);
            Drop(at + Rng.InCube() * (.15f * scale), velocity * sizeFactor, Range(.13f, .28f) * sizeFactor, Range(.55f, .9f), BloodColour(.5f));
        }
    }

    /// <summary>The blood that gushes up from a falling giant.</summary>
    public static void Fountain(Vector3 at, float size)
    {
        if (droplets == null) return;
        var sizeFactor = MathF.Sqrt(size);
        var count = Rounded(MathF.Min(size, 3) * 36);
        for (var i = 0; i < count; i++)
        {
            var heading = Rng.Heading();
            var outward = Range(.2f, 2.4f);
            Drop(
                at + Rng.InCube() * (.2f * size), new Vector3(heading.X * outward, Range(4.5f, 8), heading.Z * outward) * sizeFactor,
                size: Range(.16f, .3f) * sizeFactor, lifetime: Range(1, 1.5f), BloodColour(.5f));
        }
    }

    /// <summary>Throws a single drop of a pulsing wound.</summary>
    public static void Spurt(Vector3 at, Vector3 outward, float strength, float size)
    {
        if (droplets == null) return;
        outward = outward.LengthSquared() > .0001f ? Vector3.Normalize(outward) : Vector3.UnitY;
        var sizeFactor = MathF.Sqrt(size);
        Drop(
            at, (outward * Range(2, 3.6f) + Vector3.UnitY * 1.2f + Rng.InCube() * .5f) * ((.5f * strength + .5f) * sizeFactor),
            size: Range(.09f, .15f) * sizeFactor, lifetime: Range(.4f, .6f) * sizeFactor, Arterial);
    }

    /// <summary>Returns the colour of blood that has darkened by up to this share.</summary>
    private static Colour BloodColour(float maxShare) => Colour.Mix(Arterial, Clotted, Range(0, maxShare));
}
