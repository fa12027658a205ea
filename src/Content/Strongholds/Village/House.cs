using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>Builds a mountain house. As it is seen from above, most of its detail is on the flat roof, where people work.</summary>
internal static class House
{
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
            new Belongings(building, dice, roof, walls.Top - new Vector2(.5f)).Lay(belongings);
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
        new Belongings(building, dice, roof + new Vector3(-side * half.X, 0, -.2f), new(walls.Top.X - half.X - .3f, walls.Top.Y - .6f))
            .Lay(belongings);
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
}
