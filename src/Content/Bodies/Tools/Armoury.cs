using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Graphics;
using static System.MathF;

namespace Content.Bodies.Tools;

/// <summary>Weapons that fly, lie about or change hands, as meshes of their own; each is made when it is first needed.</summary>
public static class Armoury
{
    /// <summary>A leaf of steel with a ring at its end.</summary>
    private static readonly Tool Knife = new("ThrowingKnife",
        new(() => Blades.DoubleEdged((-.10f, .075f), (.05f, .155f), (.28f, .135f), (.55f, .004f)), new(Dyes.Steel, Shine: 1), 20),
        new(() => Loft.Lathe(5, (.030f, -.36f), (.038f, -.22f), (.030f, -.09f)), Dyes.DarkLeather),
        new(() => Loft.Lathe(6, (.020f, -.45f), (.056f, -.41f), (.020f, -.36f)), new(Dyes.Bronze, Shine: .6f)));

    private static readonly Lazy<Mesh>
        ArrowMesh = new(static () => Make("Arrow", Arms.Arrow, Matrix4x4.CreateTranslation(0, 0, -.46f) * Matrix4x4.CreateScale(.8f / .92f) * Matrix4x4.CreateRotationX(PI / 2))),
        KinzhalMesh = new(static () => Make("Kinzhal", Blades.Dagger, Matrix4x4.CreateScale(1 / .615f))),
        KnifeMesh = new(static () => Make("ThrowingKnife", Knife, Matrix4x4.Identity));

    /// <summary>0.8 m long around its middle, the tip towards -y.</summary>
    public static Mesh Arrow => ArrowMesh.Value;

    /// <summary>A unit long from pommel to tip, held at the origin, the blade along z.</summary>
    public static Mesh Kinzhal => KinzhalMesh.Value;

    /// <summary>A unit long, the tip towards z.</summary>
    public static Mesh ThrowingKnife => KnifeMesh.Value;

    /// <summary>Where a bow hangs on the back, as the chest's bone sees it: across the shoulder blades, the string to the body.</summary>
    public static (Vector3 Position, Quaternion Turn) SlungBow(Skeleton body)
    {
        Vector3 up = Vector3.Normalize(new Vector3(.50f, .86f, .05f)), outwards = -Vector3.UnitZ;
        return (new Vector3(.01f, -.02f, -.235f) * body.Scale, Posing.Facing(up, Vector3.Cross(up, outwards)));
    }

    private static Mesh Make(string name, Tool tool, Matrix4x4 placing)
    {
        // The forge turns tools as they lie in a fist; these lie as they are drawn.
        var drawn = placing * Matrix4x4.CreateRotationZ(PI / 2);
        return Workshop.Forge(new(name, [.. tool.Parts.Select(part => part with { Shape = () => part.Shape().Moved(drawn) })]));
    }
}
