using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// Builds walls of dressed stone to be seen from far above: plain faces in which some stones stand out, crowns, and stepped roofs.
/// </summary>
internal static class Masonry
{
    public static readonly Vector3 Stone = new(.53f, .465f, .375f), Slate = new(.3f, .278f, .275f),
        Timber = new(.37f, .27f, .18f), Gloom = new(.11f, .095f, .09f), Iron = new(.2f, .19f, .19f), Gold = new(.8f, .56f, .25f),
        White = new(.82f, .79f, .72f), Moss = new(.26f, .29f, .15f);

    /// <summary>Metres that walls go into the ground, so that they can stand on any slope.</summary>
    private const float Footing = 1.4f;

    /// <summary>Adds four walls, from the ground up or, without a footing, on top of other walls.</summary>
    /// <param name="raisedShare">Share of the stones that stand out. Those at the corners do so more often.</param>
    public static void Raise(this BuildingParts building, Dice dice, TowerWalls shaft, Vector3 stone, float raisedShare = .1f,
        float footing = Footing)
    {
        // Height of a raised stone with its joints, in metres.
        const float course = .62f;
        Vector2 shift = new(dice.Next(), dice.Next());
        for (var side = 0; side < TowerWalls.Sides; side++)
        {
            if (footing > 0) Face(building.Body, shaft, side, -footing, 0, stone * .6f, stone * .5f, shift);
            // Moss grows where rain splashes, up to a third of the wall's height.
            var damp = footing > 0 ? Vector3.Lerp(stone * .56f, Moss, .35f) : stone * .56f;
            var dampHeight = MathF.Min(shaft.Height * .35f, 1.6f);
            Face(building.Body, shaft, side, 0, dampHeight, stone * .94f, damp, shift);
            Face(building.Body, shaft, side, dampHeight, shaft.Height, stone, stone * .94f, shift);
            for (var up = .05f; up < shaft.Height - course; up += course)
            {
                var half = shaft.HalfWidth(side, up);
                if (dice.Chance(.62f)) AddStone(-half, dice.Between(.55f, .95f) - half, 1.12f);
                if (dice.Chance(.62f)) AddStone(half - dice.Between(.55f, .95f), half, 1.12f);
                for (var left = 1 - half; left < half - 2; left += 1.3f)
                    if (dice.Chance(raisedShare)) AddStone(left, left + dice.Between(.7f, 1.1f), .98f);

                void AddStone(float from, float to, float light)
                {
                    var tint = stone * light * dice.Between(.9f, 1.1f) * float.Lerp(.72f, 1, MathF.Min(1, up / 3))
                        + new Vector3(dice.Around(.015f), 0, dice.Around(.015f));
                    Plate(building.Body, shaft, side, from + .02f, to - .02f, up + .03f, up + course - .03f, .05f, tint, tint * .84f);
                }
            }
        }
    }

    /// <summary>Adds a stretch of wall over its whole width, on which the texture shows stones.</summary>
    /// <param name="shift">Moves the texture, so that no two walls show the same stones.</param>
    private static void Face(Shape shape, in TowerWalls shaft, int side, float low, float high, Vector3 colour, Vector3 footColour,
        Vector2 shift)
    {
        float lowHalf = shaft.HalfWidth(side, low), highHalf = shaft.HalfWidth(side, high);
        var outward = TowerWalls.Outward(side);
        shape.Face(Add(shaft, -lowHalf, low, footColour), Add(shaft, -highHalf, high, colour), Add(shaft, highHalf, high, colour),
            Add(shaft, lowHalf, low, footColour));

        // The walls are handed on, here and in other local functions, since these can't use an "in" parameter of their method.
        int Add(in TowerWalls on, float across, float up, Vector3 tint) =>
            shape.Add(new(on.On(side, across, up), outward, new(tint, 1),
                (new Vector2(across + side * 1.7f, up) / AshlarTexture.Metres) + shift));
    }

    /// <summary>Adds an upright piece of a wall's face.</summary>
    public static void Plate(Shape shape, in TowerWalls shaft, int side, float left, float right, float low, float high, float protrusion,
        Vector3 colour, Vector3? footColour = null) =>
        shape.Slab(shaft.On(side, left, low, protrusion), shaft.On(side, right, low, protrusion), shaft.On(side, right, high, protrusion),
            shaft.On(side, left, high, protrusion), TowerWalls.Outward(side), colour, footColour);

    /// <summary>Adds a window or a slit with its lintel. It is lit at night.</summary>
    public static void Window(this BuildingParts building, in TowerWalls shaft, int side, float across, float up, float width = .5f,
        float height = .8f)
    {
        float left = across - width / 2, right = across + width / 2;
        building.Openings.Face(Add(shaft, left, up, 0), Add(shaft, left, up + height, 1), Add(shaft, right, up + height, 1),
            Add(shaft, right, up, 0));
        Plate(building.Body, shaft, side, across - width / 2 - .16f, across + width / 2 + .16f, up + height, up + height + .2f, .1f,
            Stone * 1.22f);

        // The last number is 0 at the sill and 1 at the top, where less of the lamp's light shows.
        int Add(in TowerWalls wall, float along, float rise, float rising) =>
            building.Openings.Add(new(wall.On(side, along, rise, .07f), TowerWalls.Outward(side), new(Gloom, 1), new(rising, 0)));
    }

    /// <summary>Adds a door of planks in a frame of pale stones.</summary>
    public static void Door(this BuildingParts building, in TowerWalls shaft, int side, float across = 0, float width = 1.3f, float height = 2.1f)
    {
        Plate(building.Body, shaft, side, across - width / 2 - .28f, across + width / 2 + .28f, low: 0, height + .35f, protrusion: .08f, Stone * 1.2f,
            Stone * .95f);
        Plate(building.Body, shaft, side, across - width / 2, across + width / 2, 0, height, .12f, Timber * .8f, Timber * .55f);
        foreach (var band in (ReadOnlySpan<float>)[.22f, .72f])
            Plate(building.Body, shaft, side, across - width / 2, across + width / 2, height * band, height * band + .16f, .14f, Iron);
        building.Torch(shaft, side, across + width / 2 + .55f, height * .8f);
        var sill = Matrix4x4.CreateWorld(shaft.On(side, across, 0), -TowerWalls.Outward(side), Vector3.UnitY);
        building.Body.Block(sill, new(-width / 2 - .35f, -.4f, 0), new(width / 2 + .35f, .12f, .8f), Stone * 1.05f, bevel: 0, taper: .05f, foot: .7f);
    }

    /// <summary>Adds an iron bracket with a torch.</summary>
    public static void Torch(this BuildingParts building, in TowerWalls shaft, int side, float across, float up)
    {
        Vector3 foot = shaft.On(side, across, up), top = foot + TowerWalls.Outward(side) * .32f + new Vector3(0, .5f, 0);
        building.Body.Pole(foot, top, startRadius: .05f, endRadius: .07f, Timber * .7f);
        building.Torches.Add(top);
    }

    /// <summary>Adds a torch on the back corner of a deck, which lights the garrison.</summary>
    public static void Lantern(this BuildingParts building, in TowerWalls shaft, float side = 1)
    {
        var foot = shaft.Crown + new Vector3(side * (shaft.Top.X - .75f), 0, shaft.Top.Y - .75f);
        building.Body.Pole(foot, foot + new Vector3(0, 1.5f, 0), .07f, .09f, Timber * .8f);
        building.Torches.Add(foot + new Vector3(0, 1.5f, 0));
    }

    /// <summary>Adds a deck behind a breast-high wall.</summary>
    /// <param name="horns">Height of its corners, relative to the usual one.</param>
    public static void Crown(this BuildingParts building, Dice dice, in TowerWalls shaft, Vector3 stone, int merlons = 1, float height = .62f,
        float thickness = .42f, float horns = 1)
    {
        var (crown, half) = (shaft.Crown, shaft.Top);
        Vector2 outer = half + new Vector2(.1f), inner = half - new Vector2(thickness);
        TowerWalls rim = new(crown, outer, outer, height);
        TowerWalls deck = new(crown, inner, inner, height);
        for (var side = 0; side < TowerWalls.Sides; side++)
        {
            float outerHalf = rim.HalfWidth(side, 0), innerHalf = deck.HalfWidth(side, 0);
            Face(building.Body, rim, side, -.12f, height, stone * 1.06f, stone * .86f, new(side * .3f, .41f));
            building.Body.Slab(deck.On(side, -innerHalf, 0), deck.On(side, innerHalf, 0), deck.On(side, innerHalf, height),
                deck.On(side, -innerHalf, height), -TowerWalls.Outward(side), stone * .86f, stone * .5f);
            building.Body.Slab(rim.On(side, -outerHalf, height), rim.On(side, outerHalf, height), deck.On(side, innerHalf, height),
                deck.On(side, -innerHalf, height), Vector3.UnitY, stone * 1.16f);
            for (var merlon = 1; merlon <= merlons; merlon++)
            {
                var at = rim.On(side, float.Lerp(-outerHalf, outerHalf, merlon / (merlons + 1f)), height) - TowerWalls.Outward(side)
                    * (thickness / 2 + .03f);
                building.Body.Block(Matrix4x4.CreateTranslation(at), new(-.26f, -.05f, -.26f),
                    new(.26f, .45f + dice.Around(.05f), .26f), stone * dice.Between(1, 1.16f), 0, .05f, .86f);
            }

            // The corners rise in steps and end in a white stone, like horns.
            var inwards = (TowerWalls.Outward(side) + TowerWalls.Outward((side + 1) % 4)) * .36f;
            var corner = Matrix4x4.CreateScale(1, horns, 1) * Matrix4x4.CreateTranslation(rim.On(side, outerHalf, height) - inwards);
            building.Body.Block(corner, new(-.4f, -.05f, -.4f), new(.4f, .42f, .4f), stone * 1.08f, 0, .03f, .86f);
            building.Body.Block(corner, new(-.27f, .4f, -.27f), new(.27f, .85f, .27f), stone * 1.2f, 0, .04f, .9f);
            building.Body.Block(corner, new(-.16f, .84f, -.16f), new(.16f, 1.12f, .16f), White, 0, .06f, .94f);
        }
        building.Deck(dice, crown, inner);
    }

    /// <summary>Adds a floor of planks, darker along its edges, where less light comes.</summary>
    private static void Deck(this BuildingParts building, Dice dice, Vector3 crown, Vector2 half)
    {
        const int planks = 6;
        var under = new Vector3(0, .06f, 0);
        building.Body.Slab(At(-half.X, -half.Y) - under, At(half.X, -half.Y) - under, At(half.X, half.Y) - under,
            At(-half.X, half.Y) - under, Vector3.UnitY, Timber * .3f);
        for (var plank = 0; plank < planks; plank++)
        {
            float left = float.Lerp(-half.X, half.X, (float)plank / planks),
                right = float.Lerp(-half.X, half.X, (plank + 1f) / planks), rim = MathF.Min(.7f, half.Y / 2);
            var tint = Timber * dice.Between(.92f, 1.22f) * (plank is 0 or planks - 1 ? .78f : 1);
            Vector3 front = At(left, -half.Y), back = At(left, half.Y), across = new(right - left - .03f, 0, 0),
                inset = new(0, 0, rim);
            building.Body.Slab(front, front + across, front + across + inset, front + inset, Vector3.UnitY, tint, tint * .55f);
            building.Body.Slab(front + inset, front + across + inset, back + across - inset, back - inset, Vector3.UnitY, tint);
            building.Body.Slab(back + across, back, back - inset, back + across - inset, Vector3.UnitY, tint, tint * .55f);
        }

        Vector3 At(float x, float z) => crown + new Vector3(x, 0, z);
    }

    /// <summary>Adds boulders and fallen stones along the foot of a wall, so that it seems to grow out of the ground.</summary>
    public static void Footstones(this BuildingParts building, Dice dice, in TowerWalls shaft, int count)
    {
        for (var stone = 0; stone < count; stone++)
        {
            var side = stone % TowerWalls.Sides;
            var half = shaft.HalfWidth(side, 0);
            var across = dice.Around(half);
            // The door is left free.
            if (side == 0 && MathF.Abs(across) < 1.5f) across = MathF.CopySign(half * dice.Between(.6f, 1), across);
            var size = dice.Between(.28f, .62f);
            building.Body.Block(Matrix4x4.CreateFromYawPitchRoll(dice.Next() * 6, dice.Around(.35f), dice.Around(.35f))
                * Matrix4x4.CreateTranslation(shaft.On(side, across, 0, size * .35f)),
                new(-size, -size, -size * .8f), new(size, size * dice.Between(.4f, .9f), size * .8f),
                Stone * dice.Between(.72f, .98f), 0, size * .2f, .5f);
        }
    }

    /// <summary>Adds the supplies of a garrison: crates and barrels.</summary>
    public static void Stores(this BuildingParts building, Dice dice, Vector3 at, int count)
    {
        for (var thing = 0; thing < count; thing++)
        {
            var frame = Matrix4x4.CreateRotationY(dice.Next() * 3)
                * Matrix4x4.CreateTranslation(at + new Vector3(thing % 2 * .75f + dice.Around(.1f), 0, thing / 2 * .7f + dice.Around(.1f)));
            if (dice.Chance(.5f)) building.Body.Block(frame, new(-.32f, 0, -.3f), new(.32f, dice.Between(.45f, .7f), .3f),
                Timber * dice.Between(1.1f, 1.5f), 0);
            else building.Body.Lathe(frame, 6, new(Height: 0, Radius: .24f, Timber * .7f), new(.4f, .31f, Timber * 1.2f),
                new(.78f, .24f, Timber * 1.1f), new(.74f, .01f, Timber * .6f));
        }
    }

    /// <summary>Adds a stepped roof of slate under a capstone.</summary>
    public static void Roof(this BuildingParts building, Dice dice, in TowerWalls shaft, float height, int steps, bool gilded = false)
    {
        var crown = shaft.Crown;
        for (var step = 0; step < steps; step++)
        {
            float bottom = height * step / steps, narrowing = 1 - MathF.Pow(step / (steps + .25f), 1.12f);
            var half = (shaft.Top + new Vector2(.12f)) * narrowing;
            building.Body.Block(Matrix4x4.CreateRotationY(dice.Around(.02f)) * Matrix4x4.CreateTranslation(crown),
                new(-half.X, bottom, -half.Y), new(half.X, bottom + height / steps + .04f, half.Y),
                Slate * dice.Between(.92f, 1.1f) * float.Lerp(.9f, 1.16f, (float)step / steps), 0, MathF.Min(.17f, half.X * .5f), .8f,
                hangs: step == 0);
        }
        building.Body.Block(Matrix4x4.CreateTranslation(crown), new(-.2f, height, -.2f), new(.2f, height + (gilded ? 1.1f : .6f), .2f),
            gilded ? Gold : White, 0, .12f);
    }

    /// <summary>Adds a gallery on beams that stands out from the wall, for throwing stones down.</summary>
    public static void Gallery(this BuildingParts building, in TowerWalls shaft, float up, float width, float height, Vector3 stone,
        ReadOnlySpan<int> sides)
    {
        foreach (var side in sides)
        {
            var frame = Matrix4x4.CreateWorld(shaft.On(side, 0, up), -TowerWalls.Outward(side), Vector3.UnitY);
            foreach (var x in (ReadOnlySpan<float>)[-.32f, .32f])
                building.Body.Block(frame, new(x * width - .14f, -.6f, -.1f), new(x * width + .14f, .05f, .42f), stone * .72f, 0);
            building.Body.Block(frame, new(-width / 2, 0, -.1f), new(width / 2, height, .62f), stone * 1.06f, 0, 0, .84f);
            building.Body.Block(frame, new(-width / 2 - .1f, height, -.1f), new(width / 2 + .1f, height + .18f, .74f), Slate * 1.05f, 0,
                .05f);
        }
    }
}
