using System.Numerics;
using Content.Bodies;
using Content.Bodies.Tools;
using Content.Shaping;

namespace Content.Armies.Figures;

/// <summary>
/// Tools and weapons that only battles use, in metres. They lie along z with the fist at the origin; each pair of a lathe is a radius
/// and its place on z.
/// </summary>
public static class BattleWeapons
{
    /// <summary>A builder's two-handed mallet, which he swings with one.</summary>
    public static readonly Tool Mallet = new("Mallet",
        new(() => Loft.Lathe(sides: 5, (.022f, -.16f), (.019f, .30f), (.022f, .62f)), Dyes.Wood),
        new(() => Loft.Rings([Block(-.17f, half: .062f), Block(-.12f, .078f), Block(.12f, .078f), Block(.17f, .062f)]),
            new(Dyes.Iron, Shine: .4f), Crease: 20))
    {
        Reach = new(Ahead: .62f, Behind: .16f, EndRadius: .08f),
    };

    /// <summary>A round shield in its side's colour with a pale rim.</summary>
    public static readonly Tool Targe = new("Shield",
        new(() => Loft.Lathe(12, (.39f, -.020f), (.395f, .002f), (.36f, .016f)), Dyes.Bone),
        new(() => Loft.Lathe(12, (.365f, .012f), (.20f, .050f), (.004f, .062f)), new(new(.62f), Livery: 1)),
        new(() => Loft.Lathe(7, (.105f, .046f), (.085f, .078f), (.030f, .104f)), new(Dyes.Bronze, Shine: .7f)))
    {
        MeshRotation = Matrix4x4.CreateTranslation(0, .05f, .075f),
    };

    /// <summary>A crescent blade on a long pole, a tool for the harvest turned into a weapon.</summary>
    public static readonly Tool Reaper = new("Reaper",
        new(() => Loft.Lathe(5, (.030f, -.62f), (.024f, .30f), (.028f, 1.22f)), Dyes.Wood * .5f),
        new(() => Loft.Rings(
        [
            Arms.Slice(-.10f, low: 1.02f, high: 1.12f, halfThickness: .016f), Arms.Slice(.06f, .96f, 1.22f, .020f),
            Arms.Slice(.26f, .90f, 1.24f, .014f), Arms.Slice(.42f, .74f, 1.10f, .010f), Arms.Slice(.52f, .52f, .84f, .002f),
        ]), new(Dyes.Iron * .95f, Shine: .4f), Crease: 20))
    {
        Reach = new(1.24f, .62f),
    };

    /// <summary>Returns a square slice of the mallet's head.</summary>
    private static Vector3[] Block(float y, float half) => Arms.Slice(y, .54f - half, .54f + half, half);
}
