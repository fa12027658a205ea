using Content.Shaping;
using static System.MathF;

namespace Battlefield.Campaign.Mountains;

/// <summary>A village as seen from a mountain away: towers, flat roofs on a terrace, and lamps in some windows.</summary>
public sealed class FarVillage
{
    /// <summary>Height of the main tower, from its foot to the tip of its roof.</summary>
    public const float TowerHeight = 7.2f;

    /// <summary>Metres from the main tower to the outer wall of the farthest house.</summary>
    public const float Reach = 6.6f;

    private static readonly Vector3 Stone = new(.74f, .65f, .52f), Slate = new(.4f, .36f, .35f), Sod = new(.5f, .46f, .28f),
        Lamp = new(1.75f, 1.3f, .75f), Gloom = new(.12f, .11f, .12f);

    private readonly Shape shape = new();
    private readonly Shadows shadows;
    private readonly Dice dice;
    private readonly bool isLit;
    private readonly Vector3 stone;

    private FarVillage(MountainHeights land, Shadows shadows, int index, VillageProgress standing)
    {
        (this.shadows, dice, isLit) = (shadows, new(31 * index + 5), standing != VillageProgress.Locked);
        stone = isLit ? Stone : Stone * new Vector3(.72f, .76f, .84f);
        var spot = CampaignVillage.All[index].Spot;
        for (var house = 0; house < 8; house++)
        {
            var turn = house * Tau / 8 + dice.Around(.25f);
            var distance = dice.Between(2.6f, 4.6f);
            var foot = land.On(spot.X + Sin(turn) * distance * 1.2f, spot.Y + Cos(turn) * distance * .8f + .4f);
            AddHouse(foot, dice.Between(.75f, 1.1f), dice.Between(.65f, .9f), dice.Between(.9f, 1.3f), dice.Around(.5f));
        }
        AddTower(land.On(spot.X, spot.Y + .6f), TowerHeight, 1.35f, burns: standing == VillageProgress.Open);
        AddTower(land.On(spot.X + (index % 2 == 0 ? 3 : -3.1f), spot.Y + 2.2f), 5.2f, 1.15f);
        if (index is 2 or 3) AddTower(land.On(spot.X + (index == 2 ? -2.8f : 2.9f), spot.Y - .3f), 4.3f, 1.05f);
    }

    /// <param name="index">Number of the village in the campaign, from 0; each is laid out differently.</param>
    public static Shape Build(MountainHeights land, Shadows shadows, int index, VillageProgress standing) =>
        new FarVillage(land, shadows, index, standing).shape;

    private void AddHouse(Vector3 foot, float halfWidth, float halfDepth, float height, float turn)
    {
        shadows.Cast(foot, halfWidth, height, 0);
        var frame = Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(foot);
        shape.Block(frame, new(-halfWidth, -.6f, -halfDepth), new(halfWidth, height, halfDepth),
            stone * dice.Between(.84f, 1.06f), 0, .04f, .7f);
        shape.Block(frame, new(-halfWidth - .08f, height, -halfDepth - .08f), new(halfWidth + .08f, height + .13f, halfDepth + .08f),
            (isLit ? Sod : Sod * .75f) * dice.Between(.85f, 1.1f), 0);
        AddWindow(frame, -halfWidth * .4f, height * .35f, -halfDepth, .2f, .4f, dice.Chance(.8f));
        AddWindow(frame, halfWidth * .3f, height * .35f, -halfDepth, .2f, .4f, dice.Chance(.6f));
    }

    private void AddTower(Vector3 foot, float height, float width, bool burns = false)
    {
        shadows.Cast(foot, .66f * width, burns ? height * .8f : height, .5f, 6);
        var frame = Matrix4x4.CreateRotationY(dice.Around(.2f)) * Matrix4x4.CreateTranslation(foot);
        // The walls take three quarters of the height, and the roof or the platform with the fire the rest.
        var (halfWidth, top) = (.62f * width, height * .74f);
        shape.Block(frame, new(-halfWidth, -.6f, -halfWidth), new(halfWidth, top, halfWidth), stone * 1.04f, 0, .17f * width, .72f);
        AddCourses(frame, halfWidth, top, .17f * width);
        shape.Block(frame, new(-halfWidth * .86f, top - .02f, -halfWidth * .86f), new(halfWidth * .86f, top + .3f * width, halfWidth * .86f),
            stone * .9f, 0);
        // A tower that carries a fire ends in a platform with merlons.
        for (var merlon = 0; burns && merlon < 4; merlon++)
        {
            var (sin, cos) = SinCos((merlon + .5f) * PI / 2);
            Vector3 middle = new(sin * halfWidth * 1.05f, top + .3f * width, cos * halfWidth * 1.05f);
            shape.Block(frame, middle - new Vector3(.2f, 0, .2f) * width, middle + new Vector3(.2f, .42f, .2f) * width,
                stone * 1.05f, 0);
        }
        var peak = Vector3.Transform(new(0, height, 0), frame);
        for (var side = 0; !burns && side < 4; side++)
        {
            Vector3 left = Corner(side), right = Corner(side + 1);
            shape.Facet(left, right, peak, (left + right) / 2 - peak with { Y = left.Y - .5f }, isLit ? Slate : Slate * .8f);
        }
        AddWindow(frame, 0, top * .78f, -halfWidth + .14f * width, .17f, .5f, true);
        AddWindow(frame, 0, top * .4f, -halfWidth + .08f * width, .14f, .4f, true);

        Vector3 Corner(int side)
        {
            var (sin, cos) = SinCos((side + .5f) * PI / 2);
            return Vector3.Transform(new(sin * halfWidth * 1.16f, top + .28f * width, cos * halfWidth * 1.16f), frame);
        }
    }

    /// <summary>Adds single stones that weather has darkened or bleached, on the two sides that can be seen.</summary>
    private void AddCourses(Matrix4x4 frame, float half, float top, float taper)
    {
        for (var i = 0; i < 22; i++)
        {
            float y = dice.Between(.1f, top - .3f), inset = taper * y / top, reach = half - inset - .02f,
                halfWidth = dice.Between(.12f, .24f), x = dice.Around(reach - halfWidth);
            var tone = stone * dice.Pick(.8f, .88f, 1.14f);
            if (i % 3 > 0) Plate(new(x - halfWidth, y, -reach - .03f), new(halfWidth * 2, 0, 0), -Vector3.UnitZ, tone);
            else Plate(new(-reach - .03f, y, x - halfWidth), new(0, 0, halfWidth * 2), -Vector3.UnitX, tone);
        }

        void Plate(Vector3 at, Vector3 along, Vector3 outward, Vector3 tone)
        {
            var up = Vector3.UnitY * .17f - outward * (.17f * taper / top);
            Vector3 a = Vector3.Transform(at, frame), b = Vector3.Transform(at + along, frame),
                c = Vector3.Transform(at + along + up, frame), d = Vector3.Transform(at + up, frame);
            shape.Slab(a, b, c, d, Vector3.TransformNormal(outward, frame), tone);
        }
    }

    private void AddWindow(Matrix4x4 frame, float x, float y, float z, float halfWidth, float height, bool isInhabited)
    {
        Vector3 At(float across, float up) => Vector3.Transform(new(x + across, y + up, z - .03f), frame);
        shape.Slab(At(-halfWidth, 0), At(halfWidth, 0), At(halfWidth, height), At(-halfWidth, height),
            Vector3.TransformNormal(-Vector3.UnitZ, frame), isLit && isInhabited ? Lamp : Gloom);
    }
}
