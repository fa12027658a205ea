using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Towers;

/// <summary>Builds the walls of a tower's levels, from the ruin to the fifth.</summary>
internal static partial class TowerModels
{
    public static BuildingParts Build(int level)
    {
        BuildingParts building = new();
        TowerForm.All[level].Build(building, new(40 + level));
        return building;
    }

    /// <summary>Builds the first level: the old stump with a felt tent on a floor of planks, and room for archers in front of it.</summary>
    public static void Post(BuildingParts building, Dice dice)
    {
        TowerWalls stump = new(default, new(2.5f, 2.5f), new(2.2f, 2.2f), 3.9f);
        building.Raise(dice, stump, Stone * .93f);
        building.Footstones(dice, stump, 9);
        building.Door(stump, side: 0, across: -.6f);
        building.Window(stump, side: 0, across: 1.1f, up: 2);
        building.Window(stump, 3, 0, 2);
        TowerWalls planks = new(stump.Crown, new(2.75f, 2.75f), new(2.75f, 2.75f), 1.05f);
        for (var side = 0; side < TowerWalls.Sides; side++)
            for (var plank = 0; plank < 5; plank++)
            {
                var left = float.Lerp(-2.75f, 2.75f, plank / 5f);
                Plate(building.Body, planks, side, left + .02f, left + 1.08f, -.2f + dice.Around(.08f), 1 + dice.Around(.1f), 0,
                    Timber * dice.Between(.85f, 1.25f), Timber * .6f);
            }
        building.Body.Block(Matrix4x4.CreateTranslation(stump.Crown), new(-2.7f, -.12f, -2.7f), new(2.7f, .05f, 2.7f), Timber * .8f,
            bevel: 0);
        building.Tent(stump.Crown + new Vector3(-.65f, 0, .75f), new(1.95f, 1.9f), eaves: 1.9f, height: 6, dyed: .5f);
        building.Flag(stump.Crown + new Vector3(2.4f, .2f, 2.4f), poleHeight: 4.6f, width: 2, height: 1.1f);
    }

    /// <summary>Builds the second level: a slender tower with a deck that is wider than its shaft, and a horn on each corner.</summary>
    public static void Watch(BuildingParts building, Dice dice)
    {
        TowerWalls foot = new(default, new(2.6f, 2.6f), new(2.3f, 2.3f), 1.1f),
            shaft = new(foot.Crown, new(1.95f, 1.95f), new(1.45f, 1.45f), 8.6f);
        building.Raise(dice, foot, Stone * .85f);
        building.Footstones(dice, foot, 8);
        building.Raise(dice, shaft, Stone, footing: 0);
        building.Door(shaft, 0);
        building.Window(shaft, 0, -.8f, 3.2f);
        building.Window(shaft, 3, 0, 2.6f);
        building.Window(shaft, 1, 0, 3.6f);
        var head = Head(shaft, overhang: .7f, height: .9f);
        building.Raise(dice, head, Stone * 1.05f, footing: 0);
        building.Crown(dice, head, Stone, horns: 2.1f);
        building.Lantern(head, -1);
        building.Stores(dice, head.Crown + new Vector3(-1.35f, 0, -.1f), 3);
        building.Collar(head.Crown + new Vector3(0, .1f, 0), head.Top + new Vector2(.14f));
        building.WallCloth(shaft, side: 0, across: .45f, top: 7.4f, width: 1.1f, drop: 3.4f);
        building.Flag(head.Crown + new Vector3(1.5f, 0, 1.5f), 4.4f, 2.4f, 1.3f);
    }

    /// <summary>Builds the third level: a roofed tower behind a terrace that carries a ballista.</summary>
    public static void Keep(BuildingParts building, Dice dice)
    {
        TowerWalls terrace = new(default, new(4.3f, 4.3f), new(3.95f, 3.95f), 3),
            shaft = new(new(0, 3, 1.7f), new(2.15f, 2.15f), new(1.65f, 1.65f), 6.4f);
        building.Raise(dice, terrace, Stone * .9f);
        building.Crown(dice, terrace, Stone * .95f, 3);
        building.Lantern(terrace, -1);
        building.Footstones(dice, terrace, 12);
        building.Stores(dice, terrace.Crown + new Vector3(-3, 0, -.4f), 4);
        building.Stores(dice, terrace.Crown + new Vector3(2.6f, 0, 1.2f), 3);
        building.Door(terrace, 0);
        building.Raise(dice, shaft, Stone, footing: 0);
        building.Window(shaft, 0, 0, 2.2f);
        building.Window(shaft, 3, 0, 3);
        building.Window(shaft, 1, 0, 3);
        building.Gallery(shaft, up: 4.6f, width: 1.5f, height: 1, Stone, [0, 1, 3]);
        building.Collar(shaft.Crown + new Vector3(0, .1f, 0), shaft.Top + new Vector2(.1f));
        building.Roof(dice, shaft, height: 4.8f, steps: 7);
        building.WallCloth(terrace, 0, -2.4f, 2.7f, 1.2f, 2.2f);
        building.WallCloth(terrace, 0, 2.4f, 2.7f, 1.2f, 2.2f);
        building.Flag(terrace.Crown + new Vector3(3.6f, .6f, 3.6f), 5, 2.6f, 1.4f);
    }

    /// <summary>
    /// Builds the fourth level: two towers on a higher terrace, of which the roofed one looks out and the broad one carries a
    /// trebuchet.
    /// </summary>
    public static void Hold(BuildingParts building, Dice dice)
    {
        TowerWalls terrace = new(default, new(4.75f, 4.75f), new(4.35f, 4.35f), 3.6f),
            high = new(new(2, 3.6f, 1.9f), new(2.25f, 2.25f), new(1.7f, 1.7f), 8.2f),
            broad = new(new(-2, 0, -1.6f), new(2.75f, 2.75f), new(2.45f, 2.45f), 6.6f);
        building.Raise(dice, terrace, Stone * .88f);
        building.Crown(dice, terrace, Stone * .93f, 3);
        building.Footstones(dice, terrace, 12);
        building.Stores(dice, terrace.Crown + new Vector3(-3.4f, 0, 2.3f), 4);
        building.Raise(dice, high, Stone, footing: 0);
        building.Raise(dice, broad, Stone * .96f);
        building.Crown(dice, broad, Stone);
        building.Lantern(broad, -1);
        building.Door(terrace, 0, 2.4f);
        building.WallCloth(terrace, 0, -3.4f, 3.1f, 1.2f, 2.3f);
        building.WallCloth(terrace, 0, -.3f, 3.1f, 1.2f, 2.3f);
        building.Window(broad, 0, -.9f, 3.4f);
        building.Window(broad, 0, .9f, 3.4f);
        building.Window(high, 0, 0, 4.4f);
        building.Window(high, 3, 0, 5);
        building.Window(high, 1, 0, 4);
        building.Gallery(high, 6.4f, 1.5f, 1, Stone, [0, 1, 3]);
        building.Collar(high.Crown + new Vector3(0, .1f, 0), high.Top + new Vector2(.1f));
        building.Collar(broad.Crown + new Vector3(0, .1f, 0), broad.Top + new Vector2(.14f));
        building.Roof(dice, high, 5, 7);
        building.Flag(high.Crown + new Vector3(0, 5.4f, 0), 2.4f, 2.4f, 1.3f);
        building.Flag(terrace.Crown + new Vector3(-4, .6f, 4), 4.6f, 2.6f, 1.4f);
    }

    /// <summary>Builds the fifth level: a great tower between four others, behind a gate.</summary>
    public static void Citadel(BuildingParts building, Dice dice)
    {
        TowerWalls terrace = new(default, new(4.95f, 4.95f), new(4.6f, 4.6f), 3.8f),
            great = new(new(0, 3.8f, 1.3f), new(2.35f, 2.35f), new(1.7f, 1.7f), 10.2f);
        building.Raise(dice, terrace, Stone * .88f);
        building.Crown(dice, terrace, Stone * .93f, 3);
        building.Footstones(dice, terrace, 8);
        building.Raise(dice, great, Stone * 1.03f, footing: 0);
        building.Gallery(great, 7.8f, 1.8f, 1.2f, Stone, [0, 1, 3]);
        building.Collar(great.Crown + new Vector3(0, .1f, 0), great.Top + new Vector2(.1f));
        building.Roof(dice, great, 6, 8, gilded: true);
        building.Window(great, 0, -.8f, 4.6f);
        building.Window(great, 0, .8f, 4.6f);
        building.Window(great, 3, 0, 5);
        building.Window(great, 1, 0, 5);
        building.Door(terrace, 0, 0, 1.7f, 2.6f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            TowerWalls bastion = new(new(side * 3.15f, 0, -3.15f), new(2, 2), new(1.75f, 1.75f), 6.6f),
                turret = new(new(side * 3.85f, 0, 3.2f), new(1.35f, 1.35f), new(.95f, .95f), 10.6f);
            building.Raise(dice, bastion, Stone * .97f);
            building.Crown(dice, bastion, Stone);
            building.Lantern(bastion, side);
            building.Collar(bastion.Crown + new Vector3(0, .1f, 0), bastion.Top + new Vector2(.14f));
            building.WallCloth(bastion, 0, 0, 4.7f, 1.2f, 2.6f);
            building.Window(bastion, 3, 0, 3.6f);
            building.Raise(dice, turret, Stone);
            building.Collar(turret.Crown + new Vector3(0, .1f, 0), turret.Top + new Vector2(.1f));
            building.Roof(dice, turret, 4.6f, 6);
            building.Flag(turret.Crown + new Vector3(0, 4.9f, 0), 1.2f, 1.5f, .8f);
        }
        building.Flag(great.Crown + new Vector3(0, 6.9f, 0), 2.4f, 3, 1.6f);
    }

    /// <summary>Returns the upper part of a tower, which is wider than its shaft.</summary>
    private static TowerWalls Head(in TowerWalls shaft, float overhang, float height) => shaft.Above(height, -overhang);
}
