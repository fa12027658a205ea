namespace Roguelike.Maps;

/// <summary>
/// The shapes that are carved into a road sign for each kind of place. All numbers are shares of the sign's size, from its lower left
/// corner.
/// </summary>
internal static class SignShapes
{
    public static SignShape[] Of(RouteNode node) => node switch
    {
        RouteNode.UlmarCamp => [.. Giant()],
        RouteNode.Boss => [.. Giant(), .. Crown()],
        RouteNode.Watchtower => [.. Tower()],
        RouteNode.Village => [.. Villager()],
        _ => [.. SignShape.Sword(new(.26f, .26f), new(.84f, .84f)), .. SignShape.Sword(new(.74f, .26f), new(.16f, .84f))],
    };

    private static IEnumerable<SignShape> Giant()
    {
        // Head and trunk.
        yield return SignShape.Disc(.5f, .79f, .085f);
        yield return SignShape.Polygon(new(.2f, .71f), new(.8f, .71f), new(.71f, .39f), new(.29f, .39f));
        // Arms, fists and legs.
        foreach (var side in (float[])[-1, 1])
        {
            yield return SignShape.Bar(new(.5f + .27f * side, .69f), new(.5f + .33f * side, .4f), .11f);
            yield return SignShape.Disc(.5f + .335f * side, .37f, .065f);
            yield return SignShape.Polygon(
                new(.5f + .02f * side, .4f), new(.5f + .2f * side, .4f), new(.5f + .19f * side, .04f), new(.5f + .035f * side, .04f));
        }
        // A club in the right hand, and a belt.
        yield return SignShape.Bar(new(.83f, .33f), new(.93f, .8f), .055f);
        yield return SignShape.Disc(.93f, .81f, .07f);
        yield return SignShape.Box(.3f, .39f, .7f, .415f, erases: true);
    }

    private static IEnumerable<SignShape> Crown() =>
        from spike in (float[])[-1, 0, 1]
        select SignShape.Polygon(
            new(.465f + .065f * spike, .86f), new(.535f + .065f * spike, .86f), new(.5f + .065f * spike, spike == 0 ? .99f : .955f));

    private static IEnumerable<SignShape> Tower()
    {
        // The shaft, and a bay that juts out at each side.
        yield return SignShape.Polygon(new(.36f, .03f), new(.64f, .03f), new(.607f, .64f), new(.393f, .64f));
        foreach (var side in (float[])[-1, 1])
        {
            var wall = .5f + .105f * side;
            yield return SignShape.Box(MathF.Min(wall, wall + .055f * side), .545f, MathF.Max(wall, wall + .055f * side), .615f);
            yield return SignShape.Polygon(new(wall, .505f), new(wall + .05f * side, .545f), new(wall, .545f));
        }
        // The stepped roof, and its point.
        for (var step = 0; step < 9; step++)
        {
            float half = .125f - .095f * MathF.Min(.125f * step, 1), foot = .64f + .026f * step;
            yield return SignShape.Box(.5f - half, foot, .5f + half, foot + .027f);
        }
        yield return SignShape.Polygon(new(.47f, .87f), new(.53f, .87f), new(.5f, .975f));
        // A door with a round arch, and two windows.
        yield return SignShape.Box(.477f, .2f, .523f, .27f, erases: true);
        yield return SignShape.Disc(.5f, .27f, .023f, erases: true);
        yield return SignShape.Box(.443f, .36f, .465f, .43f, erases: true);
        yield return SignShape.Box(.535f, .47f, .557f, .54f, erases: true);
    }

    private static IEnumerable<SignShape> Villager()
    {
        // A tall hat, the head, and a long coat.
        yield return SignShape.Box(.415f, .82f, .585f, .94f);
        yield return SignShape.Disc(.5f, .77f, .065f);
        yield return SignShape.Polygon(new(.35f, .71f), new(.65f, .71f), new(.615f, .46f), new(.69f, .1f), new(.31f, .1f), new(.385f, .46f));
        // Arms, hands, feet, and four cartridge loops at each side of the chest.
        foreach (var side in (float[])[-1, 1])
        {
            yield return SignShape.Bar(new(.5f + .15f * side, .69f), new(.5f + .2f * side, .4f), .07f);
            yield return SignShape.Disc(.5f + .2f * side, .385f, .04f);
            yield return SignShape.Box(.47f + .12f * side, .02f, .53f + .12f * side, .11f);
            for (var loop = 0; loop < 4; loop++)
            {
                var x = .5f + (.045f + .017f * loop) * side;
                yield return SignShape.Box(x - .006f, .56f, x + .006f, .64f, erases: true);
            }
        }
        // The belt.
        yield return SignShape.Box(.38f, .445f, .62f, .47f, erases: true);
    }
}
