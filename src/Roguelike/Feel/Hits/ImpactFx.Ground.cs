namespace Roguelike.Feel;

public static partial class ImpactFx
{
    /// <summary>Leaves dust behind a thrown stone. Called along its flight.</summary>
    public static void RockTrail(Vector3 at, Vector3 velocity, float size)
    {
        if (dust == null) return;
        Puff(
            at + Rng.InCube() * (.25f * size), Rng.InCube() * .35f - velocity * .04f,
            size: Range(.45f, .7f) * size, lifetime: Range(.22f, .38f), DustColour with { A = .6f });
        if (size > .6f && chunks != null && Rng.Next() < .3f)
            Chunk(at, velocity * .4f + Rng.InCube() * 1.5f, Range(.08f, .14f) * size, Range(.8f, 1.2f));
    }

    public static void RockImpact(Vector3 position, float size)
    {
        if (dust == null) return;
        var scale = Math.Clamp(size / .85f, .25f, 2);
        var ground = OnFloor(position);
        Flash(position, size: 2 * scale, lifetime: .12f, new(1, .88f, .65f, .85f));
        DustRing(ground, scale, Math.Clamp(Rounded(14 * scale), 4, 16));
        for (var i = Rounded(5 * scale); i > 0; i--)
            DustPuff(
                position, ground, spread: .3f * scale, scale, outward: new(1, 2.2f), rise: new(3.5f, 6), size: new(.8f, 1.2f),
                life: new(.5f, .75f));
        for (var i = Math.Max(Rounded(9 * scale), 3); i > 0; i--)
        {
            var outward = Rng.Heading() * Range(2, 5);
            Chunk(
                position + new Vector3(0, .2f, 0), (outward + Vector3.UnitY * Range(3, 6.5f)) * MathF.Sqrt(scale),
                size: Range(.1f, .26f) * scale, lifetime: Range(1.2f, 1.8f));
        }
        if (scale <= .7f) return;
        Crack(ground, size: 3.2f * scale, lifetime: 3.5f, CrackColour);
        Ring(ground, size: 4.6f * scale, new(1, .82f, .55f, .55f), lifetime: .32f);
    }

    /// <summary>Throws up dust from the ground. Returns false if there are no particles for it.</summary>
    public static bool GroundDust(Vector3 at, float scale)
    {
        if (dust == null) return false;
        scale = Math.Clamp(scale, .25f, 2);
        var ground = OnFloor(at);
        DustRing(ground, .8f * scale, Math.Clamp(Rounded(6 * scale + 4), 4, 14));
        for (var i = Rounded(2 * scale + 1); i > 0; i--)
            DustPuff(
                at, ground, spread: .3f * scale, scale, outward: 1, rise: new(3, 4.5f), size: new(.6f, .9f), life: new(.45f, .7f));
        return true;
    }

    /// <summary>Throws up dust under a rolling millstone.</summary>
    /// <param name="travel">Direction in which it rolls.</param>
    public static void RollingDust(Vector3 contact, Vector3 travel, float size)
    {
        if (dust == null) return;
        var side = Vector3.Cross(Vector3.UnitY, travel);
        for (var i = 0; i < 2; i++)
            Puff(
                OnFloor(contact) + side * Range(-.4f, .4f) + new Vector3(0, .15f, 0),
                side * Range(-1.5f, 1.5f) - travel * Range(1, 2.5f) + Vector3.UnitY * Range(.6f, 1.6f),
                size: Range(.45f, .7f) * size * .5f, lifetime: Range(.35f, .55f));
        if (chunks != null && Rng.Next() < .4f)
            Chunk(
                contact + new Vector3(0, .1f, 0), side * Range(-2.5f, 2.5f) - travel * Range(1, 3) + Vector3.UnitY * Range(2, 4),
                size: Range(.05f, .1f), lifetime: Range(.7f, 1.1f));
    }

    /// <summary>Leaves a faint mark on the ground for a few seconds.</summary>
    public static void Scuff(Vector3 at, float size)
    {
        if (cracks != null) Crack(at, size, 2.5f, new(.22f, .18f, .13f, .45f));
    }

    public static void GroundSlam(Vector3 position, float radius)
    {
        if (dust == null) return;
        var scale = Math.Clamp(radius / 3, .5f, 2.5f);
        var ground = OnFloor(position);
        Crack(ground, size: 1.3f * radius, lifetime: 3, CrackColour);
        Ring(ground, size: 2.1f * radius, new(1, .85f, .6f, .5f), lifetime: .3f);
        DustRing(ground, scale, Math.Clamp(Rounded(12 * scale), 6, 18));
        for (var i = Rounded(5 * scale); i > 0; i--)
        {
            var outward = Rng.Heading() * Range(1.5f, 3.5f);
            Chunk(ground + new Vector3(0, .2f, 0), outward + Vector3.UnitY * Range(2.5f, 5), Range(.12f, .22f) * scale, Range(1, 1.5f));
        }
    }

    public static void Footfall(Vector3 at, float size)
    {
        if (dust == null) return;
        for (var i = 0; i < 4; i++)
        {
            var heading = Rng.Heading();
            Puff(
                OnFloor(at + heading * (.15f * size)), (heading + new Vector3(0, .2f, 0)) * (size * Range(.6f, 1.2f)),
                size: Range(.35f, .55f) * size, lifetime: Range(.5f, .8f));
        }
    }

    /// <summary>The dust that stays in the air when a body sinks away.</summary>
    public static void DeathPuff(Vector3 at, float size)
    {
        if (dust == null) return;
        for (var i = 0; i < 9; i++)
        {
            var offset = Rng.InCube();
            offset.Y = .6f * MathF.Abs(offset.Y);
            Puff(
                at + offset * (.35f * size), offset * (Range(1, 2.2f) * size) + new Vector3(0, .4f, 0),
                size: Range(.6f, .95f) * size, lifetime: Range(.5f, .85f), new(.88f, .84f, .76f, .75f));
        }
    }

    /// <summary>Throws up a single puff of dust. All of its values are drawn from intervals.</summary>
    /// <param name="spread">Metres from the place at which it begins, in any direction.</param>
    /// <param name="outward">Metres a second away from the place. Like those upwards and its size, they grow with the scale.</param>
    private static void DustPuff(
        Vector3 at, Vector3 ground, float spread, float scale, Interval outward, Interval rise, Interval size, Interval life)
    {
        var heading = Rng.Heading();
        Puff(
            at with { Y = ground.Y + .3f * spread } + heading * spread,
            new Vector3(heading.X * One(outward), One(rise), heading.Z * One(outward)) * scale, One(size) * scale, One(life));

        static float One(Interval range) => range.At(Rng.Next());
    }
}
