using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>Builds a mountain house. As it is seen from above, most of its detail is on the flat roof, where people work.</summary>
internal static class House
{
    private static readonly Vector3 Straw = new(.56f, .42f, .2f), Jar = new(.46f, .29f, .19f);

    /// <param name="belongings">Which of four sets of things lies on the roof, from 0 to 3.</param>
    /// <param name="loft">Whether the house has a second storey.</param>
    public static BuildingParts Build(Dice dice, float width, float depth, float height, int belongings, bool loft = false)
    {
        BuildingParts building = new();
        TowerWalls walls = new(default, new(width / 2, depth / 2), new(width / 2 - .16f, depth / 2 - .16f), height);
        var stone = Stone * dice.Between(.94f, 1.08f);
        building.Raise(dice, walls, stone, .04f);
        var door = dice.Around(width * .2f);
        building.Door(walls, side: 0, door, width: 1, height: 1.9f);
        building.Window(walls, side: 0, door > 0 ? door - width * .36f : door + width * .36f, up: 1.1f, width: .62f, height: .62f);
        building.Window(walls, 1, dice.Around(.5f), 1.2f, .55f, .6f);
        building.Window(walls, 3, dice.Around(.5f), 1.2f, .55f, .6f);
        building.Cover(dice, walls);
        var roof = walls.Crown + new Vector3(0, FlatRoof.Thick, 0);
        if (!loft)
        {
            Chimney(building, walls);
            Chattels(building, dice, belongings, roof, walls.Top - new Vector2(.5f));
            return building;
        }
        // A second storey stands at the back, with the roof of the first as its yard.
        var side = dice.Chance(.5f) ? 1 : -1;
        Vector2 half = new(width * .27f, depth * .34f);
        TowerWalls upper = new(walls.Crown + new Vector3(side * (walls.Top.X - half.X), .3f, walls.Top.Y - half.Y), half,
            half - new Vector2(.1f), height * .82f);
        building.Raise(dice, upper, stone * 1.05f, raisedShare: .04f, footing: 0);
        building.Door(upper, 0, 0, .8f, 1.6f);
        building.Window(upper, side > 0 ? 3 : 1, 0, .9f, .5f, .6f);
        building.Cover(dice, upper);
        Chimney(building, upper);
        building.Roller(dice, upper.Crown + new Vector3(upper.Top.X * .35f, FlatRoof.Thick, -upper.Top.Y * .35f));
        Chattels(building, dice, belongings, roof + new Vector3(-side * half.X, 0, -.2f),
            new(walls.Top.X - half.X - .3f, walls.Top.Y - .6f));
        return building;
    }

    private static void Chimney(BuildingParts building, in TowerWalls walls)
    {
        var at = walls.Crown + new Vector3(-walls.Top.X * .72f, .3f, walls.Top.Y * .66f);
        var frame = Matrix4x4.CreateTranslation(at);
        building.Body.Block(frame, new(-.34f, -.1f, -.3f), new(.34f, .72f, .3f), Stone * .95f, bevel: 0, taper: .04f, foot: .7f);
        building.Body.Block(frame, new(-.38f, .7f, -.34f), new(.38f, .84f, .34f), Stone * 1.15f, 0);
        building.Body.Slab(at + new Vector3(-.2f, .85f, -.17f), at + new Vector3(.2f, .85f, -.17f), at + new Vector3(.2f, .85f, .17f),
            at + new Vector3(-.2f, .85f, .17f), Vector3.UnitY, Gloom);
        building.Flues.Add(at + new Vector3(0, .9f, 0));
    }

    /// <summary>Adds the things on a roof, in random places so that no two neighbours look alike.</summary>
    private static void Chattels(BuildingParts building, Dice dice, int belongings, Vector3 at, Vector2 room)
    {
        float side = dice.Chance(.5f) ? 1 : -1, end = dice.Chance(.5f) ? 1 : -1;
        switch (belongings)
        {
            case 0:
                Rug(-.4f, -.2f);
                Jars(.85f, .1f);
                building.Hay(dice, Place(.25f, .6f), dice.Between(.5f, .65f));
                break;
            case 1:
                Line(.5f);
                Grain(-.35f, -.3f);
                Jars(.85f, .2f);
                break;
            case 2:
                Rug(.35f, .35f);
                Rug(-.35f, -.15f);
                Wood(-.55f, .75f);
                break;
            default:
                Grain(.3f, -.3f);
                building.Hay(dice, Place(-.5f, .4f), dice.Between(.6f, .75f));
                Jars(.8f, .6f);
                break;
        }

        Vector3 Place(float x, float z) => at + new Vector3(room.X * x * side, 0, room.Y * z * end);

        Matrix4x4 Lying(float x, float z) =>
            Matrix4x4.CreateRotationY(dice.Around(.4f)) * Matrix4x4.CreateTranslation(Place(x, z));

        void Rug(float x, float z) => building.Rug(Lying(x, z) * Matrix4x4.CreateTranslation(0, .03f, 0), new(.6f, .95f));

        void Grain(float x, float z)
        {
            var mat = Lying(x, z);
            building.Body.Block(mat, new(-.8f, 0, -.6f), new(.8f, .05f, .6f), Jar * .8f, 0);
            building.Body.Block(mat, new(-.62f, .04f, -.44f), new(.62f, .13f, .44f), Straw * 1.15f, 0, .08f);
        }

        void Wood(float x, float z)
        {
            var heap = Lying(x, z);
            for (var log = 0; log < 5; log++)
                building.Body.Block(heap, new(-.8f, log / 3 * .22f, (log % 3 + log / 3 * .5f) * .26f - .4f),
                    new(.8f + dice.Around(.1f), log / 3 * .22f + .22f, (log % 3 + log / 3 * .5f) * .26f - .18f),
                    Timber * dice.Between(.9f, 1.5f), 0);
        }

        // Adds washing between two poles: two pieces in the family's colour, and an undyed one between them.
        void Line(float z)
        {
            Vector3 from = Place(-.8f, z), to = Place(.8f, z), rope = new(0, 1.35f, 0);
            building.Body.Pole(from, from + rope * 1.08f, startRadius: .05f, endRadius: .04f, Timber);
            building.Body.Pole(to, to + rope * 1.08f, .05f, .04f, Timber);
            for (var cloth = 0; cloth < 3; cloth++)
            {
                float left = .08f + cloth * .31f, right = left + dice.Between(.2f, .27f), drop = dice.Between(.6f, .95f),
                    dye = cloth == 1 ? 0 : 1;
                Vector3 a = Vector3.Lerp(from, to, left) + rope, b = Vector3.Lerp(from, to, right) + rope, low = new(0, drop, 0);
                building.Cloth.Face(Add(a, 0), Add(b, 0), Add(b - low, .16f), Add(a - low, .16f));

                int Add(Vector3 corner, float sway) =>
                    building.Cloth.Add(new(corner, -Vector3.UnitZ, new(dye > 0 ? Vector3.One : new(.8f, .74f, .6f), 1),
                    new(sway, dye)));
            }
        }

        void Jars(float x, float z)
        {
            for (var jar = 0; jar < 3; jar++)
                building.Body.Lathe(Matrix4x4.CreateScale(dice.Between(.8f, 1.15f))
                    * Matrix4x4.CreateTranslation(Place(x, z) + new Vector3(dice.Around(.15f), 0, -jar * .5f * end)), 6,
                    new(Height: 0, Radius: .14f, Jar * .6f), new(.26f, .25f, Jar * 1.1f), new(.55f, .11f, Jar * 1.2f), new(.54f, .01f, Gloom));
        }
    }

    /// <summary>Adds a haystack around a pole, combed by the rain.</summary>
    public static void Hay(this BuildingParts building, Dice dice, Vector3 at, float size)
    {
        const int sides = 10;
        ReadOnlySpan<(float Height, float Radius, float Light)> rings =
            [(-.2f, 1.2f, .5f), (.45f, 1.42f, .8f), (1.25f, 1.18f, 1), (2, .55f, 1.1f), (2.6f, .03f, 1.2f)];
        var first = building.Body.Vertices.Length;
        foreach (var (up, radius, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                var distance = radius * size * dice.Between(.9f, 1.1f) * (side % 2 == 0 ? 1.04f : .94f);
                building.Body.Add(at + new Vector3(sin * distance, (up + dice.Around(.08f)) * size, cos * distance),
                    Vector3.Normalize(new(sin, .35f + up * .25f, cos)), Straw * light * (side % 2 == 0 ? 1.12f : .78f));
            }
        building.Body.Tube(first, rings.Length, sides);
        building.Body.Pole(at + new Vector3(0, 2.3f * size, 0), at + new Vector3(0, 3.1f * size, 0), .05f, .04f, Timber);
    }
}
