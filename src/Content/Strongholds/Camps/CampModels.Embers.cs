using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;

namespace Content.Strongholds.Camps;

internal static partial class CampModels
{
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
}
