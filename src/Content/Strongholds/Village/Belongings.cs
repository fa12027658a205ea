using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>The things on a roof, in random places so that no two neighbours look alike.</summary>
/// <param name="at">Middle of the free part of the roof.</param>
/// <param name="room">Metres from there to its edges.</param>
internal sealed class Belongings(BuildingParts building, Dice dice, Vector3 at, Vector2 room)
{
    private static readonly Vector3 Jar = new(.46f, .29f, .19f);

    private readonly float side = dice.Chance(.5f) ? 1 : -1, end = dice.Chance(.5f) ? 1 : -1;

    /// <param name="set">Which of four sets of things it is, from 0 to 3.</param>
    public void Lay(int set)
    {
        switch (set)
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
    }

    private Vector3 Place(float x, float z) => at + new Vector3(room.X * x * side, 0, room.Y * z * end);

    private Matrix4x4 Lying(float x, float z) =>
        Matrix4x4.CreateRotationY(dice.Around(.4f)) * Matrix4x4.CreateTranslation(Place(x, z));

    private void Rug(float x, float z) => building.Rug(Lying(x, z) * Matrix4x4.CreateTranslation(0, .03f, 0), new(.6f, .95f));

    private void Grain(float x, float z)
    {
        var mat = Lying(x, z);
        building.Body.Block(mat, new(-.8f, 0, -.6f), new(.8f, .05f, .6f), Jar * .8f, 0);
        building.Body.Block(mat, new(-.62f, .04f, -.44f), new(.62f, .13f, .44f), Haystack.Straw * 1.15f, 0, .08f);
    }

    private void Wood(float x, float z)
    {
        var heap = Lying(x, z);
        for (var log = 0; log < 5; log++)
            building.Body.Block(heap, new(-.8f, log / 3 * .22f, (log % 3 + log / 3 * .5f) * .26f - .4f),
                new(.8f + dice.Around(.1f), log / 3 * .22f + .22f, (log % 3 + log / 3 * .5f) * .26f - .18f),
                Timber * dice.Between(.9f, 1.5f), 0);
    }

    /// <summary>Adds washing between two poles: two pieces in the family's colour, and an undyed one between them.</summary>
    private void Line(float z)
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

    private void Jars(float x, float z)
    {
        for (var jar = 0; jar < 3; jar++)
            building.Body.Lathe(Matrix4x4.CreateScale(dice.Between(.8f, 1.15f))
                * Matrix4x4.CreateTranslation(Place(x, z) + new Vector3(dice.Around(.15f), 0, -jar * .5f * end)), 6,
                new(Height: 0, Radius: .14f, Jar * .6f), new(.26f, .25f, Jar * 1.1f), new(.55f, .11f, Jar * 1.2f), new(.54f, .01f, Gloom));
    }
}
