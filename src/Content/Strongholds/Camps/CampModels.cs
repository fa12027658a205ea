using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Camps;

/// <summary>Builds a foes' camp inside a ring of stakes, 10 m across. Its entrance faces -z.</summary>
internal static partial class CampModels
{
    /// <summary>Where the camp's fire burns, in its bowl.</summary>
    public static readonly Vector3 Hearth = new(0, .5f, -.9f), CapturedHearth = new(0, .5f, -2.2f);

    /// <summary>The middle of the foes' larger tent. Its door faces the entrance, and the way to it leads past the fire.</summary>
    public static readonly Vector3 Tent = new(-2.1f, 0, 1.5f);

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

    /// <summary>Adds the iron bowl in which a camp's fire burns, half a metre above the ground.</summary>
    private static void Bowl(Shape shape, Vector3 at) =>
        shape.Lathe(Matrix4x4.CreateTranslation(at), 8, new(Height: 0, Radius: .35f, Iron * .6f), new(.28f, .62f, Iron),
        new(.5f, .74f, Iron * 1.4f), new(.46f, .62f, Iron * .5f), new(.3f, .5f, Char * .7f), new(.34f, .4f, new(.3f, .07f, .03f)),
        new(.4f, .22f, new(1, .28f, .07f)), new(.43f, .01f, new(1.5f, .55f, .15f)));
}
