using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.VillageHouse;

namespace Content.Props;

/// <summary>What lies about between houses.</summary>
public static class VillageYard
{
    private static readonly Vector3 Straw = new(.7f, .56f, .3f), Cut = new(.62f, .5f, .34f), Wool = new(.33f, .165f, .155f), Felt = new(.24f, .225f, .23f), Trim = new(.62f, .53f, .38f);

    /// <summary>Hay piled around a pole, some two metres high.</summary>
    public static Shape Haystack(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        const int sides = 18;
        ReadOnlySpan<(float High, float Reach, float Light)> rings = 
            [(-.3f, 1.2f, .5f), (.25f, 1.36f, .72f), (.8f, 1.46f, .95f), (1.3f, 1.3f, 1.02f), (1.75f, .95f, 1.08f), (2.15f, .48f, 1.14f), (2.42f, .06f, 1.2f)];
        var first = shape.Corners.Length;
        foreach (var (high, reach, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var far = reach * dice.Between(.88f, 1.1f);
                shape.Add(new(sin * far, high + dice.Around(.09f), cos * far), Vector3.Normalize(new(sin, .2f + high * .4f, cos)), Straw * light * (side % 2 == 0 ? .86f : 1.06f) * dice.Between(.92f, 1.06f));
            }
        shape.Sleeve(first, rings.Length, sides);
        shape.Block(Matrix4x4.CreateRotationZ(.05f), new(-.04f, 1.8f, -.04f), new(.04f, 3, .04f), Beam * 1.2f, .015f);
        return shape;
    }

    /// <summary>Split logs between two stakes, against a wall behind it.</summary>
    public static Shape Woodpile(int seed, float wide = 2.2f)
    {
        Shape shape = new();
        Dice dice = new(seed);
        for (var row = 0; row < 5; row++)
            for (var x = -wide / 2 + row % 2 * .11f; x < wide / 2; x += .23f)
            {
                var log = Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(x + dice.Around(.02f), .12f + row * .2f, dice.Around(.05f));
                var bark = Beam * dice.Between(.75f, 1.1f);
                shape.Lathe(log, 5, new(-.3f, .11f, bark), new(.3f, .11f, bark), new(.301f, .1f, Cut * dice.Between(.8f, 1.1f)), new(.31f, .001f, Cut));
            }
        foreach (var side in (ReadOnlySpan<float>)[-wide / 2 - .15f, wide / 2 + .15f]) shape.Block(Matrix4x4.Identity, new(side - .05f, -.3f, -.06f), new(side + .05f, 1.3f, .06f), Beam, .015f);
        return shape;
    }

    /// <summary>Rugs that air on a pole between two stakes.</summary>
    public static Shape Rugs()
    {
        Shape shape = new();
        foreach (var side in (ReadOnlySpan<float>)[-1.7f, 1.7f]) shape.Block(Matrix4x4.CreateRotationZ(-side * .03f), new(side - .05f, -.3f, -.05f), new(side + .05f, 1.85f, .05f), Beam, .015f);
        shape.Block(Matrix4x4.Identity, new(-1.85f, 1.72f, -.035f), new(1.85f, 1.79f, .035f), Beam * 1.2f, .015f);
        foreach (var (at, wide, low, wool, trim) in (ReadOnlySpan<(float, float, float, Vector3, Vector3)>)[(-.82f, .66f, .55f, Wool, Trim), (.62f, .8f, .4f, Felt, Trim * .8f)])
            foreach (var face in (ReadOnlySpan<float>)[-1, 1])
                for (var stripe = 0; stripe < 12; stripe++)
                {
                    float top = float.Lerp(1.8f, low, stripe / 12f), under = float.Lerp(1.8f, low, (stripe + 1) / 12f);
                    shape.Slab(At(-wide, under), At(wide, under), At(wide, top), At(-wide, top), new(0, 0, face), stripe is 2 or 8 or 10 ? trim : wool, stripe is 2 or 8 or 10 ? trim : wool * .92f);

                    Vector3 At(float x, float y) => new(at + x, y, face * (.05f + (1.8f - y) * .07f));
                }
        return shape;
    }

    /// <summary>A fence of rails along a line over the land.</summary>
    public static void Fence(Shape into, int seed, Func<float, float, float> land, params ReadOnlySpan<Vector2> line)
    {
        Dice dice = new(seed);
        for (var part = 0; part + 1 < line.Length; part++)
        {
            var posts = (int)MathF.Max(1, MathF.Round(Vector2.Distance(line[part], line[part + 1]) / 1.7f));
            for (var post = 0; post < posts; post++)
            {
                Vector3 here = On(Vector2.Lerp(line[part], line[part + 1], (float)post / posts)), next = On(Vector2.Lerp(line[part], line[part + 1], (post + 1f) / posts));
                into.Block(Matrix4x4.CreateRotationZ(dice.Around(.07f)) * Matrix4x4.CreateTranslation(here), new(-.06f, -.3f, -.06f), new(.06f, dice.Between(1, 1.25f), .06f), Beam * dice.Between(.9f, 1.25f), .02f);
                foreach (var high in (ReadOnlySpan<float>)[.4f, .82f]) Rail(here + Vector3.UnitY * (high + dice.Around(.06f)), next + Vector3.UnitY * (high + dice.Around(.06f)));
            }
        }

        Vector3 On(Vector2 at) => new(at.X, land(at.X, at.Y), at.Y);

        void Rail(Vector3 from, Vector3 to)
        {
            Vector3 along = to - from, aside = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, along)), up = Vector3.Normalize(Vector3.Cross(along, aside));
            Matrix4x4 frame = new(aside.X, aside.Y, aside.Z, 0, up.X, up.Y, up.Z, 0, along.X, along.Y, along.Z, 0, from.X, from.Y, from.Z, 1);
            into.Block(frame, new(-.035f, -.045f, -.08f), new(.035f, .045f, 1.08f), Beam * dice.Between(1, 1.35f), .012f);
        }
    }
}
