namespace Roguelike.Feel;

public static partial class ImpactFx
{
    /// <summary>Shows a blow that lands: a slash of light across its direction, a flash, and sparks that fly on with it.</summary>
    /// <param name="enemyVictim">Whether a foe was struck, which shows in cream and gold. A hit on the player's side is red.</param>
    public static void HitSpark(Vector3 at, Vector3 forward, bool heavy, bool crit, bool enemyVictim, bool overhead)
    {
        if (sparks == null) return;
        var ahead = FlatDirection(forward);
        var side = Vector3.Cross(Vector3.UnitY, ahead);
        var tint = enemyVictim
            ? crit ? new Colour(1, .78f, .28f) : new(1, .93f, .7f)
            : new(1, .42f, .3f);
        // Degrees of the slash from the horizontal: steep for a blow from above.
        var tilt = (overhead ? Range(65, 85) : Range(10, 35)) * Sign();
        var slash = Vector3.Transform(side, Rotations.About(ahead, tilt));
        var scale = crit ? 1.2f : 1;
        var length = (heavy ? 1.9f : 1.4f) * scale;
        Streak(at, slash, length, width: heavy ? .26f : .18f, tint, lifetime: heavy ? .16f : .11f);
        Streak(at, slash, .55f * length, width: .07f, Colour.White, lifetime: heavy ? .12f : .08f);
        Flash(at, size: (heavy ? 1.2f : .9f) * scale, lifetime: .09f, tint);
        var count = (heavy ? 12 : 7) + (crit ? 4 : 0);
        for (var i = 0; i < count; i++)
            Spark(
                at, ahead * Range(3, 8) + side * Range(-4, 4) + Vector3.UnitY * Range(.5f, 4.5f),
                size: Range(.09f, .14f), lifetime: Range(.15f, .32f), Colour.Mix(tint, Colour.White, Range(0, .6f)));
        if (heavy) Ring(OnFloor(at), size: 1.4f, new(1, .85f, .6f, .5f), lifetime: .2f);
    }

    /// <summary>The burst of light when an arrow leaves the string. It grows from half draw on.</summary>
    public static void BowRelease(Vector3 at, Vector3 forward, float drawT)
    {
        if (sparks == null) return;
        var ahead = FlatDirection(forward);
        var power = Math.Clamp((drawT - .5f) * 2, 0, 1);
        Colour colour = new(1, .74f + .21f * power, .36f + .44f * power);
        Flash(at + ahead * .9f, size: 1 + 1.2f * power, lifetime: .12f, colour);
        Streak(at + ahead * 1.6f, ahead, length: 2 + 2 * power, width: .16f + .14f * power, colour, lifetime: .14f);
        Streak(at + ahead * 1.2f, ahead, length: 1.2f + 1.2f * power, width: .09f, Colour.White, lifetime: .1f);
        var count = Rounded(6 + 10 * power);
        for (var i = 0; i < count; i++)
            Spark(
                at, ahead * Range(6, 14) + Rng.InCube() * 2.5f + Vector3.UnitY * Range(0, 1.5f),
                size: Range(.09f, .15f), lifetime: Range(.14f, .3f), Colour.Mix(colour, Colour.White, Range(0, .6f)));
        if (drawT >= 1) Ring(OnFloor(at + ahead * .6f), size: 4, new(1, .92f, .7f), lifetime: .3f);
    }

    /// <summary>The glint on an arrow's tip when the bow is fully drawn.</summary>
    public static void BowFullDraw(Vector3 at)
    {
        if (sparks == null) return;
        Flash(at, size: 1.1f, lifetime: .18f, new(1, .92f, .7f));
        for (var i = 0; i < 5; i++)
            Spark(at, Rng.InCube() * 2 + Vector3.UnitY * Range(.5f, 1.5f), Range(.05f, .08f), Range(.15f, .3f), new(1, .88f, .55f));
    }
}
