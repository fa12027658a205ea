using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Towers;

internal static partial class TowerModels
{
    private static readonly Vector3 Old = new(.5f, .465f, .41f), Turf = new(.36f, .4f, .2f), Straw = new(.62f, .53f, .3f),
        Weathered = new(.33f, .285f, .24f);

    /// <summary>Thickness of the old walls, in metres.</summary>
    private const float WallThickness = .8f;

    /// <summary>Height of a course of stones in the old walls, in metres.</summary>
    private const float CourseHeight = .56f;

    /// <summary>Number of stretches into which each of the four old walls is divided. Each broke off at a height of its own.</summary>
    private const int Stretches = 6;

    /// <summary>Adds the ruin: one corner that still stands, and a ring of stumps around the rubble.</summary>
    public static void Ruin(BuildingParts building, Dice dice)
    {
        TowerWalls walls = new(default, new(2.95f, 2.95f), new(2.35f, 2.35f), 9);
        var tops = new float[TowerWalls.Sides * Stretches];
        for (var stretch = 0; stretch < tops.Length; stretch++)
        {
            // Both sides of a corner broke off at the same height.
            var isAfterCorner = stretch % Stretches == 0 && stretch > 0;
            if (isAfterCorner)
            {
                tops[stretch] = tops[stretch - 1];
                continue;
            }
            var courses = MathF.Round((Broken((stretch + .5f) / Stretches) + dice.Around(.3f)) / CourseHeight);
            tops[stretch] = MathF.Max(1, courses) * CourseHeight;
        }
        tops[0] = tops[^1];
        for (var stretch = 0; stretch < tops.Length; stretch++)
        {
            var (side, at) = (stretch / Stretches, stretch % Stretches);
            if (side == 0 && at is 2 or 3) continue;   // leaves the doorway open
            Stump(building.Body, dice, walls, side, at, tops[stretch], Between(stretch - 1, stretch), Between(stretch, stretch + 1));
        }

        // Fallen stones lie inside, overgrown with grass, and outside where the wall is lowest.
        for (var stone = 0; stone < 26; stone++)
        {
            var isInside = stone < 15;
            var (sin, cos) = MathF.SinCos(isInside ? dice.Next() * MathF.Tau : -2.2f + dice.Around(1.5f));
            float distance = isInside ? dice.Between(0, 1.9f) : dice.Between(3.2f, 5), size = dice.Between(.26f, .56f) * (isInside ? 1.15f : .9f);
            Vector3 at = new(sin * distance, isInside ? .75f - .3f * distance + dice.Around(.1f) : 0, cos * distance);
            building.Body.Block(Turned(dice, .45f) * Matrix4x4.CreateTranslation(at), new(-size, -size, -size * .7f),
                new(size, size * .62f, size * .7f), Old * dice.Between(.8f, 1.15f), bevel: 0, taper: .07f, foot: .55f);
        }
        for (var tuft = 0; tuft < 26; tuft++)
        {
            var inside = tuft < 14;
            Tuft(building.Body, dice, new(dice.Around(inside ? 1.7f : 4.4f), inside ? .45f : 0, dice.Around(inside ? 1.7f : 4.4f)),
                dice.Between(.25f, .5f));
        }

        // These beams carried a floor. One end of the longest still hangs in the wall.
        foreach (var along in (ReadOnlySpan<float>)[-.2f, 1.1f])
        {
            var socket = walls.On(side: 2, -along, up: 3.3f, -WallThickness);
            Beam(building.Body, socket + new Vector3(0, 0, .4f), socket - new Vector3(0, .02f, dice.Between(.7f, 1.2f)), .12f);
        }
        Beam(building.Body, walls.On(1, .9f, 3.1f, -WallThickness + .3f), new(-.9f, .5f, -.7f), .13f);

        // Returns the height at which two neighbouring stretches meet.
        float Between(int one, int other)
        {
            var (left, right) = (tops[(one + tops.Length) % tops.Length], tops[other % tops.Length]);
            // The jambs of the doorway, between stretches 1 and 4, stand upright.
            if (other is 4) return right;
            if (one is 1) return left;
            // No corner ends in a spike.
            if (other % Stretches == 0) return left - CourseHeight / 2;
            return left + (right - left) * (.5f + .3f * MathF.Sin(one * 5));
        }

        // Returns the metres of wall that still stand at a place, counted in sides from the front's left end. Most are left at 2, the
        // corner between the right wall and the back.
        static float Broken(float sidePosition) =>
            1.15f + .55f * MathF.Sin(sidePosition * 5) + 5.5f * MathF.Pow(MathF.Max(0, 1 - MathF.Abs(sidePosition - 2) / 1.05f), 1.15f);
    }

    /// <summary>Adds one stretch of an old wall, visible from both sides and from above.</summary>
    /// <param name="top">Height of the stretch; its broken edge runs from <paramref name="leftTop"/> to <paramref name="rightTop"/>.</param>
    private static void Stump(Shape shape, Dice dice, in TowerWalls wall, int side, int stretch, float top, float leftTop, float rightTop)
    {
        const float below = -1.4f, damp = 1.2f;
        var (left, right) = (Along(stretch), Along(stretch + 1));
        var tone = Old * dice.Between(.94f, 1.08f);
        var moss = Vector3.Lerp(tone * .6f, Moss, .4f);
        var (outward, shift) = (TowerWalls.Outward(side), new Vector2(side * .43f, 0));
        Face(wall, below, 0, tone * .5f, moss, 0);
        Face(wall, 0, MathF.Min(damp, top), moss, tone, 0);
        Face(wall, damp, top, tone, tone * 1.04f, 0);
        Face(wall, 0, top, tone * .42f, tone * .86f, WallThickness);

        // The wall's core is rubble and earth, in which grass grows. Some stones of the next course still lie on it.
        var core = Vector3.Lerp(Old * .8f, Turf, dice.Between(0, .5f));
        shape.Slab(On(wall, left, leftTop, 0), On(wall, right, rightTop, 0), On(wall, right, rightTop, WallThickness),
            On(wall, left, leftTop, WallThickness), Vector3.UnitY, core);
        foreach (var end in (ReadOnlySpan<float>)[left, right])
            shape.Slab(On(wall, end, 0, 0), On(wall, end, 0, WallThickness), On(wall, end, TopAt(end), WallThickness), On(wall, end, TopAt(end), 0),
                On(wall, end, 0, 0) - On(wall, (left + right) / 2, 0, 0), tone * .8f, tone * .5f);
        // The stones of the broken courses still lie level.
        const int stones = 2;
        for (var stone = 0; stone < stones; stone++)
        {
            if (dice.Chance(.2f)) continue;
            var along = float.Lerp(left, right, (stone + .5f) / stones);
            var (rise, half) = (float.Lerp(leftTop, rightTop, (stone + .5f) / stones), dice.Between(.2f, .27f));
            var frame = Turned(dice, .03f, MathF.Atan2(outward.X, outward.Z) + dice.Around(.05f))
                * Matrix4x4.CreateTranslation(On(wall, along, rise, WallThickness / 2));
            var head = (MathF.Floor(rise / CourseHeight * 2) + dice.Between(.6f, 2.3f)) * CourseHeight / 2 - rise;
            shape.Block(frame, new(-half, -.55f, -dice.Between(.36f, .46f)), new(half, head, dice.Between(.3f, .44f)),
                tone * dice.Between(.86f, 1.16f), 0, .05f, .7f);
        }
        if (dice.Chance(.25f)) Tuft(shape, dice, Vector3.Lerp(On(wall, left, top, 0), On(wall, right, top, WallThickness), .5f),
            dice.Between(.2f, .4f));

        static float Along(int stretch) => 2f * stretch / Stretches - 1;

        float TopAt(float along) => along == left ? leftTop : rightTop;

        // Returns a place on the wall or, with a depth, inside it. Both faces meet those of the neighbouring walls at the corners.
        Vector3 On(in TowerWalls shaft, float along, float rise, float depth) =>
            shaft.On(side, along * (shaft.HalfWidth(side, rise) - depth), rise, -depth);

        void Face(in TowerWalls shaft, float low, float high, Vector3 footColour, Vector3 headColour, float depth)
        {
            var (from, to) = depth > 0 ? (right, left) : (left, right);
            shape.Face(AddVertex(shaft, from, MathF.Min(low, Height(from)), footColour), AddVertex(shaft, from, Height(from), headColour),
                AddVertex(shaft, to, Height(to), headColour), AddVertex(shaft, to, MathF.Min(low, Height(to)), footColour));

            // A face up to the top ends at the broken edge.
            float Height(float along) => high == top ? TopAt(along) : MathF.Min(high, TopAt(along));

            int AddVertex(in TowerWalls on, float along, float rise, Vector3 tint) =>
                shape.Add(new(On(on, along, rise, depth), depth > 0 ? -outward : outward, new(tint, 1),
                    new Vector2(along * 2.7f, rise) / AshlarTexture.Metres + shift));
        }
    }

    private static Matrix4x4 Turned(Dice dice, float tilt, float? angle = null) =>
        Matrix4x4.CreateFromYawPitchRoll(angle ?? dice.Next() * 6, dice.Around(tilt), dice.Around(tilt));

    private static void Tuft(Shape shape, Dice dice, Vector3 at, float height)
    {
        for (var blade = 0; blade < 3; blade++)
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            Vector3 side = new Vector3(cos, 0, -sin) * height * .16f, tip = at + new Vector3(sin * .35f, 1, cos * .35f) * height;
            shape.Facet(at - side, at + side, tip, Vector3.UnitY - Vector3.UnitZ,
                Vector3.Lerp(Turf, Straw, dice.Next()) * dice.Between(.85f, 1.15f));
        }
    }

    private static void Beam(Shape shape, Vector3 from, Vector3 to, float halfThickness)
    {
        var along = to - from;
        var timber = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateWorld(from, -along, Vector3.UnitY);
        shape.Block(timber, new(-halfThickness, 0, -halfThickness), new(halfThickness, along.Length(), halfThickness), Weathered, 0);
    }
}
