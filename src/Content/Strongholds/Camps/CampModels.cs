using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Camps;

/// <summary>Builds a foes' camp inside a ring of stakes, 10 m across. Its entrance faces -z.</summary>
internal static class CampModels
{
    /// <summary>Where the camp's fire burns, in its bowl.</summary>
    public static readonly Vector3 Hearth = new(0, .5f, -.9f), CapturedHearth = new(0, .5f, -2.2f);

    /// <summary>Where the lookouts stand, on either side of the entrance.</summary>
    public static readonly Vector3[] GuardPosts = [new(-2.75f, 2.75f, -2.9f), new(2.75f, 2.75f, -2.9f)];

    /// <summary>Metres from the middle to the stakes.</summary>
    private const float FenceRadius = 4.55f;

    /// <summary>Radians without stakes on each side of the entrance's middle.</summary>
    private const float EntranceAngle = .36f;

    private static readonly Vector3 Tar = new(.2f, .165f, .15f), Cut = new(.42f, .36f, .3f), Char = new(.1f, .09f, .09f),
        Ash = new(.27f, .26f, .265f), Bone = new(.66f, .65f, .6f),
        Hide = new(.175f, .175f, .205f), Iron = new(.22f, .22f, .25f);

    public static BuildingParts Build(CampFate fate)
    {
        BuildingParts building = new();
        Dice dice = new(90);
        Stakes(building, dice, fate);
        switch (fate)
        {
            case CampFate.Hostile: Den(building, dice); break;
            case CampFate.Captured: Outpost(building, dice); break;
            default: Embers(building, dice); break;
        }
        return building;
    }

    /// <summary>Adds the ring of stakes: leaning outwards, set upright again, or burnt down.</summary>
    private static void Stakes(BuildingParts building, Dice dice, CampFate fate)
    {
        const int count = 40;
        for (var stake = 0; stake < count; stake++)
        {
            var angle = MathF.PI + (stake + .5f) * MathF.Tau / count;
            // The same numbers are drawn for every stake and fate, so that a camp keeps its shape when its fate changes.
            float length = dice.Between(1.5f, 2.5f), lean = dice.Between(.12f, .42f), skew = dice.Around(.16f),
                radius = dice.Between(.15f, .21f), random = dice.Next();
            var fromEntrance = MathF.Abs(MathF.IEEERemainder(angle - MathF.PI, MathF.Tau));
            if (fromEntrance < EntranceAngle) continue;
            var (sin, cos) = MathF.SinCos(angle);
            Vector3 outward = new(sin, 0, cos), sideways = new(cos, 0, -sin);
            var foot = outward * (FenceRadius + dice.Around(.12f)) - new Vector3(0, .5f, 0);
            switch (fate)
            {
                case CampFate.Hostile:
                    building.Body.Stake(foot, Vector3.Normalize(Vector3.UnitY + outward * lean + sideways * skew), length + .5f, radius,
                        Tar * dice.Between(.85f, 1.3f), Cut);
                    break;
                case CampFate.Captured:
                    // The captors have set the stakes upright again, at one height.
                    building.Body.Stake(foot, Vector3.Normalize(Vector3.UnitY + outward * .05f), 2.15f, radius,
                        Timber * dice.Between(.8f, 1.15f), Timber * 1.6f);
                    break;
                default:
                    if (random < .3f) building.Body.Pole(foot + new Vector3(0, .55f, 0),
                        foot + new Vector3(0, .68f, 0) + (outward * dice.Around(1) + sideways) * length * .7f, radius, radius * .6f, Char);
                    else building.Body.Stake(foot, Vector3.Normalize(Vector3.UnitY + outward * lean * 1.4f + sideways * skew),
                        .5f + length * (random - .25f), radius, Char * dice.Between(.9f, 1.6f), Ash * .8f);
                    break;
            }
        }
    }

    /// <summary>Adds black tents under a mast with a giant's horns.</summary>
    private static void Den(BuildingParts building, Dice dice)
    {
        building.FeltTent(dice, new(-2.1f, 0, 1.5f), radius: 1.75f, height: 3.1f, Hide, facing: .5f);
        building.FeltTent(dice, new(2.3f, 0, 1), 1.5f, 2.6f, Hide * 1.15f, -.6f);
        Vector3 foot = new(.2f, 0, 2.7f);
        Cairn(building.Body, dice, foot, 9, Ash * .95f);
        var top = foot + new Vector3(.12f, 6.4f, 0);
        building.Body.Pole(foot, top, startRadius: .22f, endRadius: .15f, Tar * 1.2f);
        Skull(building, top, 1.25f);
        // A torn cloth under the skull, in a colder colour than any plant.
        foreach (var (side, drop) in (ReadOnlySpan<(float, float)>)[(-.5f, 2.4f), (.12f, 1.7f), (.55f, 2.9f)])
        {
            var hook = top + new Vector3(side, -.75f, -.2f);
            int a = Add(hook + new Vector3(-.3f, 0, 0), 0), b = Add(hook + new Vector3(.3f, 0, 0), 0),
                c = Add(hook + new Vector3(.22f, -drop * .7f, -.1f), .2f),
                d = Add(hook + new Vector3(-.26f, -drop, -.1f), .35f);
            building.Cloth.Face(a, b, c, d);

            int Add(Vector3 at, float sway) => building.Cloth.Add(new(at, -Vector3.UnitZ, new(.24f, .25f, .34f, 1), new(sway, 0)));
        }
        building.Body.Pole(top + new Vector3(-1, -.72f, -.15f), top + new Vector3(1, -.72f, -.15f), .07f, .07f, Tar);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            // Visitors pass between two ribs.
            Vector3 at = new(side * 1.75f, -.2f, -4.5f);
            building.Body.Horn([at, at + new Vector3(side * .55f, 1.5f, -.15f), at + new Vector3(side * .35f, 2.9f, -.25f),
                at + new Vector3(-side * .55f, 3.9f, -.2f)], startRadius: .24f, endRadius: .05f, Bone);
        }
        foreach (var post in GuardPosts) Perch(building.Body, dice, post, Tar * 1.15f, skew: .3f);
        Corners(building.Body, dice);
        Cage(building.Body, new(3.05f, 0, -1.15f));
        Bones(building.Body, dice, new(-3, 0, -1.2f));
        Bowl(building.Body, Hearth with { Y = 0 });
    }

    /// <summary>Adds what stands outside the stakes: heads on poles towards the road, hides on a rack, firewood.</summary>
    private static void Corners(Shape shape, Dice dice)
    {
        foreach (var (x, z, height) in (ReadOnlySpan<(float, float, float)>)[(-3.5f, -4.6f, 2.3f), (-4.5f, -3.7f, 1.8f), (3.6f, -4.5f, 1.9f),
            (4.6f, -3.8f, 2.5f)])
        {
            Vector3 foot = new(x, -.3f, z), top = new(x + dice.Around(.2f), height, z + dice.Around(.2f));
            shape.Pole(foot, top, .08f, .06f, Tar * 1.4f);
            var head = Matrix4x4.CreateFromYawPitchRoll(dice.Around(.6f), .2f, dice.Around(.2f)) * Matrix4x4.CreateTranslation(top);
            shape.Block(head, new(-.19f, -.12f, -.2f), new(.19f, .2f, .2f), Bone * dice.Between(.85f, 1.1f), bevel: 0, taper: .04f, foot: .7f);
            shape.Block(head, new(-.12f, -.24f, -.3f), new(.12f, .04f, -.1f), Bone * .8f, 0);
        }
        Vector3 rack = new(-4.1f, 0, 4.1f), along = new(1.1f, 0, 1.1f);
        foreach (var end in (ReadOnlySpan<float>)[-1, 1])
            shape.Pole(rack + along * end - new Vector3(0, .3f, 0), rack + along * end + new Vector3(0, 1.9f, 0), .08f, .06f, Tar * 1.4f);
        shape.Pole(rack - along * 1.15f + new Vector3(0, 1.75f, 0), rack + along * 1.15f + new Vector3(0, 1.75f, 0), .05f, .05f, Tar * 1.6f);
        foreach (var face in (ReadOnlySpan<float>)[-1, 1])
            for (var hide = -1; hide <= 1; hide++)
            {
                Vector3 at = rack + along * (hide * .62f) + new Vector3(0, 1.78f, 0), halfWidth = along * .26f,
                    drop = new(face * .16f, -1.05f - .2f * hide, -face * .16f);
                shape.Slab(at - halfWidth + drop, at + halfWidth + drop, at + halfWidth, at - halfWidth, new(face, .4f, -face),
                    Cut * (hide == 0 ? .95f : .7f), Cut * .5f);
            }
        for (var log = 0; log < 9; log++)
        {
            var frame = Matrix4x4.CreateRotationY(.75f + dice.Around(.12f))
                * Matrix4x4.CreateTranslation(3.9f + log % 4 * .2f, .14f + log / 4 * .24f, 3.7f + log % 4 * .2f);
            shape.Block(frame, new(-.85f, -.12f, -.12f), new(.85f, .12f, .12f), Tar * dice.Between(1.2f, 2), 0);
        }
    }

    /// <summary>Adds the captors' outpost: a stone base with a felt roof in place of the mast, and pale tents.</summary>
    private static void Outpost(BuildingParts building, Dice dice)
    {
        TowerWalls stump = new(new(.2f, 0, 1.3f), new(1.75f, 1.75f), new(1.55f, 1.55f), 3.1f);
        building.Raise(dice, stump, Stone);
        building.Door(stump, side: 0, across: 0, width: 1, height: 1.9f);
        building.Window(stump, side: 1, across: 0, up: 1.6f);
        building.Window(stump, 3, 0, 1.6f);
        building.Body.Block(Matrix4x4.CreateTranslation(stump.Crown), new(-1.95f, -.1f, -1.95f), new(1.95f, .55f, 1.95f),
            Timber * 1.1f, 0, -.05f, .7f);
        building.Tent(stump.Crown, new(2.15f, 2.15f), eaves: 1.5f, height: 2.9f, dyed: .45f);
        building.Flag(stump.Crown + new Vector3(1.8f, .3f, 1.8f), poleHeight: 4, width: 2.2f, height: 1.2f);
        building.FeltTent(dice, new(-3, 0, .2f), 1.15f, 2.1f, new(.62f, .55f, .43f), .7f);
        building.FeltTent(dice, new(3.1f, 0, -.4f), 1.1f, 2, new(.58f, .51f, .4f), -.7f);
        building.Stores(dice, new(-1.5f, 0, -1.2f), 4);
        Bowl(building.Body, CapturedHearth with { Y = 0 });
        foreach (var post in GuardPosts) Perch(building.Body, dice, post, Timber * 1.2f, skew: .06f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 post = new(side * 1.75f, 0, -4.45f);
            building.Body.Pole(post - new Vector3(0, .4f, 0), post + new Vector3(0, 3, 0), .18f, .16f, Timber * 1.1f);
            building.Flag(post + new Vector3(0, 2.4f, 0), 1.6f, 1.4f, .8f);
        }
        // Shields hang along the stakes, in the colour of the captors.
        for (var shield = 0; shield < 9; shield++)
        {
            var angle = MathF.PI + (shield - 4) * .62f + MathF.CopySign(.34f, shield - 3.5f);
            if (MathF.Abs(MathF.IEEERemainder(angle - MathF.PI, MathF.Tau)) < EntranceAngle + .1f) continue;
            Shield(building.Cloth, angle);
        }
    }

    /// <summary>Adds a platform on four legs, from which a lookout sees over the stakes.</summary>
    /// <param name="skew">How crooked it was built.</param>
    private static void Perch(Shape shape, Dice dice, Vector3 top, Vector3 wood, float skew)
    {
        const float half = .72f;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
        {
            var head = top + new Vector3(x * half, dice.Between(.2f, .75f), z * half);
            shape.Pole(new Vector3(top.X + x * (half + .22f) + dice.Around(skew), -.4f, top.Z + z * (half + .22f) + dice.Around(skew)),
                head, .1f, .08f, wood);
        }
        for (var plank = 0; plank < 4; plank++)
            shape.Block(Matrix4x4.CreateRotationY(dice.Around(skew * .25f)) * Matrix4x4.CreateTranslation(top),
                new((plank / 2f - 1) * half, -.12f, -half - dice.Next() * skew), new((plank / 2f - .52f) * half, 0, half + dice.Next() * skew),
                wood * dice.Between(1.1f, 1.5f), 0);
        // A rail towards the outside, and a ladder behind.
        var rail = new Vector3(half, .55f, -half);
        shape.Pole(top + rail * new Vector3(-1, 1, 1), top + rail, .06f, .06f, wood * 1.3f);
        foreach (var side in (ReadOnlySpan<float>)[-.24f, .24f])
            shape.Pole(top + new Vector3(side, -top.Y, half + .8f), top + new Vector3(side, .3f, half), .05f, .05f, wood * 1.2f);
        for (var rung = 1; rung < 5; rung++)
        {
            var at = top + new Vector3(0, -top.Y * (1 - rung / 5f), half + .8f * (1 - rung / 5f));
            shape.Pole(at - new Vector3(.26f, 0, 0), at + new Vector3(.26f, 0, 0), .04f, .04f, wood * 1.3f);
        }
    }

    private static void Shield(Shape cloth, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        Vector3 outward = new(sin, 0, cos), sideways = new(cos, 0, -sin), at = outward * (FenceRadius + .3f) + new Vector3(0, 1.15f, 0);
        var boss = cloth.Add(new(at + outward * .14f, outward, new(.9f, .82f, .62f, 1), new(0, 0)));
        var first = cloth.Vertices.Length;
        for (var corner = 0; corner < 7; corner++)
        {
            var (rimSin, rimCos) = MathF.SinCos(corner * MathF.Tau / 7);
            cloth.Add(new(at + sideways * (rimSin * .52f) + new Vector3(0, rimCos * .52f, 0), outward, new(1.05f, 1.05f, 1.05f, 1),
                new(0, 1)));
        }
        for (var corner = 0; corner < 7; corner++) cloth.Face(boss, first + corner, first + (corner + 1) % 7);
    }

    /// <summary>Adds what the fire has left: the mast on the ground with broken horns, and charred tents.</summary>
    private static void Embers(BuildingParts building, Dice dice)
    {
        Vector3 foot = new(.2f, 0, 2.7f), top = new(-2.2f, .55f, -2);
        Cairn(building.Body, dice, foot, 9, Ash * .6f);
        building.Body.Pole(foot + new Vector3(0, .9f, 0), top, .2f, .15f, Char * 1.3f);
        Skull(building, top, 1.1f, fallen: true);
        foreach (var (at, radius) in new[] { (new Vector3(-2.1f, 0, 1.5f), 1.7f), (new(2.3f, 0, 1), 1.5f) })
            for (var pole = 0; pole < 5; pole++)
            {
                var (sin, cos) = MathF.SinCos(pole * 1.26f + radius);
                Vector3 low = at + new Vector3(sin, 0, cos) * radius;
                building.Body.Pole(low, at + new Vector3(-sin * .3f, dice.Between(.4f, 1.9f), -cos * .3f), .08f, .05f, Char * 1.2f);
                building.Body.Facet(low, at + new Vector3(0, .45f, 0),
                    at + new Vector3(MathF.Sin(pole * 1.26f + 1.2f + radius), 0, MathF.Cos(pole * 1.26f + 1.2f + radius)) * radius,
                    Vector3.UnitY, Ash * dice.Between(.4f, .75f));
            }
        for (var heap = 0; heap < 12; heap++)
        {
            var (sin, cos) = MathF.SinCos(heap * Spiral.Step);
            var size = dice.Between(.2f, .42f);
            building.Body.Block(Matrix4x4.CreateFromYawPitchRoll(heap, dice.Around(.4f), dice.Around(.4f))
                * Matrix4x4.CreateTranslation(sin * (1 + heap * .25f), 0, cos * (1 + heap * .25f)),
                new(-size, -size * .4f, -size), new(size, size * .5f, size),
                    (heap % 3 == 0 ? Ash : Char * 1.4f) * dice.Between(.8f, 1.2f), 0, size * .2f);
        }
    }

    /// <summary>Adds a giant's skull. While it hangs, its eyes count as windows, so they glow at night.</summary>
    private static void Skull(BuildingParts building, Vector3 at, float size, bool fallen = false)
    {
        var shape = building.Body;
        var frame = Matrix4x4.CreateScale(size) * (fallen ? Matrix4x4.CreateFromYawPitchRoll(.9f, -.5f, .7f)
            : Matrix4x4.CreateRotationX(.28f)) * Matrix4x4.CreateTranslation(at);
        shape.Block(frame, new(-.42f, -.28f, -.45f), new(.42f, .4f, .42f), Bone * 1.1f, 0, .1f, .7f);
        shape.Block(frame, new(-.26f, -.62f, -.85f), new(.26f, .05f, -.2f), Bone, 0, .04f, .7f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Eye(side * .2f);
            ReadOnlySpan<Vector3> curve = [new(side * .36f, .2f, 0), new(side * 1.15f, .42f, .1f), new(side * 1.8f, 1, .05f),
                new(side * 1.85f, 1.75f, -.15f), new(side * 1.45f, 2.25f, -.4f)];
            var horn = new Vector3[fallen && side > 0 ? 3 : curve.Length];
            for (var i = 0; i < horn.Length; i++) horn[i] = Vector3.Transform(curve[i], frame);
            shape.Horn(horn, .24f * size, fallen && side > 0 ? .17f * size : .04f, Bone * .92f);
        }

        void Eye(float x)
        {
            var sockets = fallen ? shape : building.Openings;
            sockets.Slab(On(x - .13f, -.08f), On(x + .13f, -.08f), On(x + .11f, .15f), On(x - .11f, .15f),
                Vector3.TransformNormal(-Vector3.UnitZ, frame), Gloom);
        }

        Vector3 On(float x, float y) => Vector3.Transform(new(x, y, -.48f), frame);
    }

    private static void Cairn(Shape shape, Dice dice, Vector3 at, int stones, Vector3 colour)
    {
        for (var stone = 0; stone < stones; stone++)
        {
            var distance = stone < 6 ? .75f : .3f;
            var (sin, cos) = MathF.SinCos(stone * 1.05f);
            var size = dice.Between(.34f, .52f);
            shape.Block(Matrix4x4.CreateFromYawPitchRoll(dice.Next() * 6, dice.Around(.3f), dice.Around(.3f))
                * Matrix4x4.CreateTranslation(at + new Vector3(sin * distance, stone < 6 ? .1f : .6f, cos * distance)),
                new(-size, -size * .7f, -size * .8f), new(size, size * .7f, size * .8f), colour * dice.Between(.8f, 1.2f), 0,
                    size * .2f, .6f);
        }
    }

    private static void Cage(Shape shape, Vector3 at)
    {
        var frame = Matrix4x4.CreateRotationY(.5f) * Matrix4x4.CreateTranslation(at);
        shape.Block(frame, new(-.75f, 0, -.7f), new(.75f, .14f, .7f), Tar * 1.3f, 0);
        shape.Block(frame, new(-.8f, 1.35f, -.75f), new(.8f, 1.5f, .75f), Tar * 1.5f, 0);
        for (var bar = 0; bar < 12; bar++)
        {
            var (side, along) = (bar / 3, (bar % 3 - 1) * .66f);
            var place = side switch
            {
                0 => new Vector3(along, 0, -.66f),
                1 => new(.7f, 0, along),
                2 => new(-along, 0, .66f),
                _ => new(-.7f, 0, -along),
            };
            shape.Pole(Vector3.Transform(place + new Vector3(0, .1f, 0), frame),
                Vector3.Transform(place + new Vector3(0, 1.4f, 0), frame), .05f, .05f, Iron * 1.5f);
        }
    }

    private static void Bones(Shape shape, Dice dice, Vector3 at)
    {
        for (var bone = 0; bone < 9; bone++)
        {
            var (sin, cos) = MathF.SinCos(bone * Spiral.Step);
            var from = at + new Vector3(sin, 0, cos) * dice.Between(.1f, .6f);
            shape.Pole(from + new Vector3(0, dice.Next() * .3f, 0),
                from + new Vector3(cos, dice.Next() * .5f, -sin) * dice.Between(.6f, 1), .07f, .06f,
                Bone * dice.Between(.75f, 1.05f));
        }
    }

    /// <summary>Adds the iron bowl in which a camp's fire burns, half a metre above the ground.</summary>
    private static void Bowl(Shape shape, Vector3 at) =>
        shape.Lathe(Matrix4x4.CreateTranslation(at), 8, new(Height: 0, Radius: .35f, Iron * .6f), new(.28f, .62f, Iron),
        new(.5f, .74f, Iron * 1.4f), new(.46f, .62f, Iron * .5f), new(.3f, .5f, Char * .7f), new(.34f, .4f, new(.3f, .07f, .03f)),
        new(.4f, .22f, new(1, .28f, .07f)), new(.43f, .01f, new(1.5f, .55f, .15f)));
}
