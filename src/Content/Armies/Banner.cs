using System.Numerics;
using Content.Bodies;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>Colours that show at a glance which side fighters, walls and health bars belong to.</summary>
/// <param name="Cloth">The dye of the fighters' clothes.</param>
/// <param name="Drapery">The colour of flags, hangings and felt roofs, which the sun has bleached.</param>
/// <param name="Bar">The filled part of health bars.</param>
public sealed record Banner(Vector3 Cloth, Colour Drapery, Colour Bar)
{
    public static readonly Banner First = new(Dyes.Hex(0x1f6262), new(.085f, .29f, .32f), new(.2f, .55f, 1));
    public static readonly Banner Second = new(Dyes.Hex(0x5c2230), new(.26f, .057f, .085f), new(1, .25f, .25f));
    public static readonly Banner Third = new(Dyes.Hex(0x3f6b2c), new(.1f, .28f, .07f), new(.45f, .85f, .3f));
    public static readonly Banner Fourth = new(Dyes.Hex(0x463052), new(.2f, .12f, .29f), new(.9f, .62f, 1));
    public static readonly Banner Foes = new(Dyes.Hex(0x3a3547), new(.12f, .11f, .16f), new(1, .55f, .1f));
    public static readonly Banner Nobody = new(Dyes.Hex(0x6d665a), new(.32f, .29f, .25f), new(.65f, .65f, .65f));
}
