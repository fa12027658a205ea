using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Places;

/// <summary>One sun: its colour, its strength, and the way its light falls as pitch and yaw in degrees.</summary>
public readonly record struct Sun(Vector3 Colour, float Strength, float Pitch, float Yaw)
{
    /// <summary>The direction from the ground to the sun.</summary>
    public Vector3 Way
    {
        get
        {
            float pitch = Pitch * MathF.PI / 180, yaw = Yaw * MathF.PI / 180;
            return new(-MathF.Sin(yaw) * MathF.Cos(pitch), MathF.Sin(pitch), -MathF.Cos(yaw) * MathF.Cos(pitch));
        }
    }
}

/// <summary>Light that comes from everywhere: from above, from the sides, from below.</summary>
public readonly record struct Ambient(Vector3 Sky, Vector3 Side, Vector3 Earth);

/// <summary>What lies between the eye and the mountains. Densities are per metre.</summary>
public readonly record struct Air(Vector3 Haze, float Density, Vector3 Zenith, float Clouds, float Mist);

/// <summary>The colours of the arena's floor.</summary>
public readonly record struct Soil(Vector3 Grass, Vector3 Dirt, Vector3 Dry, Vector3 Moss);

/// <summary>What floats past the eye: how it moves in metres a second, how large it is, and its colours.</summary>
public readonly record struct Motes(Vector3 Drift, float Size, int Count, Vector3[] Colours);

/// <summary>A place in one season and mood.</summary>
public sealed record Theme(string Name, Sun Sun, Ambient Ambient, Air Air, Soil Soil, Motes Motes, Scenery Scenery)
{
    /// <summary>The way the wind blows over every place.</summary>
    public static readonly Vector3 Wind = new(.8f, 0, .6f);

    /// <summary>How much snow lies on whatever looks up.</summary>
    public float Snow { get; init; }

    /// <summary>How far fire has gone over everything.</summary>
    public float Burnt { get; init; }

    /// <summary>The share of leaves that still hang.</summary>
    public float Leaves { get; init; } = 1;

    /// <summary>The share of the meadow that still stands.</summary>
    public float Meadow { get; init; } = 1;

    /// <summary>How strongly the air glows about the sun.</summary>
    public float Glow { get; init; } = 1;

    /// <summary>How far the braziers' light counts beside the sun's.</summary>
    public float Firelight { get; init; } = 3;

    public static readonly Theme Moor = new("moor",
        new Sun(new(1, .7f, .42f), 1.3f, 17, 125),
        new Ambient(new(.42f, .5f, .66f), new(.4f, .4f, .42f), new(.17f, .15f, .12f)),
        new Air(new(.84f, .7f, .54f), .0044f, new(.52f, .62f, .8f), .45f, .3f),
        new Soil(new(.36f, .47f, .2f), new(.47f, .37f, .26f), new(.6f, .53f, .31f), new(.4f, .44f, .2f)),
        new Motes(new(.5f, -.12f, .4f), .018f, 160, [new(1, .82f, .5f), new(.9f, .62f, .25f)]),
        Scenery.Moor);

    public static readonly Theme Frost = new("frost",
        new Sun(new(.86f, .9f, .96f), .35f, 58, -120),
        new Ambient(new(.46f, .5f, .56f), new(.4f, .43f, .47f), new(.26f, .28f, .3f)),
        new Air(new(.6f, .64f, .68f), .006f, new(.5f, .54f, .6f), .8f, .12f),
        new Soil(new(.76f, .79f, .84f), new(.45f, .42f, .4f), new(.86f, .88f, .92f), new(.85f, .88f, .93f)),
        new Motes(new(.9f, -1.1f, .5f), .032f, 800, [new(.93f, .95f, .98f)]),
        Scenery.Frost)
    { Snow = 1, Leaves = 0, Meadow = .1f, Firelight = 7, Glow = .3f };

    public static readonly Theme Ash = new("ash",
        new Sun(new(1, .74f, .56f), .95f, 24, 155),
        new Ambient(new(.4f, .39f, .42f), new(.33f, .3f, .29f), new(.14f, .12f, .11f)),
        new Air(new(.52f, .47f, .44f), .005f, new(.5f, .48f, .5f), .7f, .2f),
        new Soil(new(.44f, .43f, .4f), new(.27f, .24f, .22f), new(.5f, .47f, .42f), new(.38f, .37f, .35f)),
        new Motes(new(.5f, .45f, .35f), .026f, 420, [new(.24f, .22f, .21f), new(.32f, .3f, .29f), new(1, .45f, .12f)]),
        Scenery.Ash)
    { Burnt = 1, Leaves = 0, Meadow = .08f, Firelight = 5, Glow = 1.3f };

    /// <summary>Bark, wood and stone as this place leaves them: charred where it burnt, paler in frost.</summary>
    public Vector3 Weathered(Vector3 colour)
    {
        Vector3 charred = new Vector3(.13f, .115f, .11f) + colour * .16f, pale = colour * .8f + new Vector3(.08f, .09f, .11f);
        return Vector3.Lerp(Vector3.Lerp(colour, pale, Snow), charred, Burnt);
    }

    /// <summary>Stone doesn't burn; soot greys it and runs down it.</summary>
    public Vector3 Sooted(Vector3 colour) => Vector3.Lerp(colour, new Vector3(.3f, .28f, .27f) * (.4f + colour.X), Burnt * .75f);

    /// <summary>Snow on whatever looks up.</summary>
    public Vector3 Snowed(Vector3 colour, Vector3 normal) =>
        Vector3.Lerp(colour, new(.87f, .89f, .93f), Snow * Smooth.Step(.3f, .7f, normal.Y));
}
