using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;

namespace Content.Strongholds.Camps;

internal static partial class CampModels
{
    /// <summary>Adds black tents under a mast with a giant's horns.</summary>
    private static void Den(BuildingParts building, Dice dice)
    {
        building.FeltTent(dice, Tent, radius: 1.75f, height: 3.1f, Hide, facing: -.27f);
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
}
