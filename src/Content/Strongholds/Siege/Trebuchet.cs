using System.Numerics;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>Beam between two trestles, with a chest of stones on its short end. It throws along the z axis.</summary>
public sealed class Trebuchet : SiegeWeapon
{
    /// <summary>Height of the axle, in metres.</summary>
    private const float Axle = 2.35f;

    /// <summary>Metres from the axle to the cup and to the counterweight.</summary>
    private const float LongArm = 3.3f, ShortArm = 1.15f;

    /// <summary>Degrees that the beam turns from its rest until the stone is thrown.</summary>
    private const float ReleaseAngle = 126;

    /// <summary>Direction from the axle to the cup while the beam rests.</summary>
    private static readonly Vector3 ToCup = Vector3.Normalize(new(0, -.62f, -.8f));

    private static readonly Vector3 Wood = new(.42f, .295f, .185f), Iron = new(.25f, .24f, .25f), Stone = new(.58f, .55f, .52f);

    private static readonly Lazy<(Mesh Frame, Mesh Arm, Mesh Chest, Mesh Stone)> Parts = new(static () =>
        (Frame().ToMesh("Frame"), Beam().ToMesh("Arm"), Chest().ToMesh("Counterweight"), Boulder().ToMesh("Stone")));

    private Transform arm = null!, weight = null!, stone = null!;

    public override ArtilleryMechanism Mechanism => ArtilleryMechanism.Trebuchet;

    public override Transform ReleasePoint => stone;

    protected override float LoadedShare => .9f;

    internal override void Assemble()
    {
        var parts = Parts.Value;
        Part(parts.Frame, Transform, default);
        arm = Part(parts.Arm, Transform, new(0, Axle, 0));
        weight = Part(parts.Chest, arm, ToCup * -ShortArm);
        stone = Part(parts.Stone, arm, ToCup * (LongArm - .1f) + new Vector3(0, .3f, 0));
    }

    protected override void Bend(float elapsed, float cycle) => Turn(ArtilleryMotion.ArmAngle(elapsed, cycle, ReleaseAngle));

    protected override void Ready() => Turn(0);

    private void Turn(float degrees)
    {
        arm.LocalRotation = Rotations.About(Vector3.UnitX, degrees);
        weight.LocalRotation = Rotations.About(Vector3.UnitX, -degrees);
    }

    private static Shape Frame()
    {
        Shape shape = new();
        var frame = Matrix4x4.Identity;
        foreach (var side in (ReadOnlySpan<float>)[-.78f, .78f])
        {
            shape.Block(frame, new(side - .12f, 0, -1.5f), new(side + .12f, .2f, 1.5f), Wood * .95f, bevel: 0);
            foreach (var lean in (ReadOnlySpan<float>)[-1, 1])
                shape.Block(Matrix4x4.CreateRotationX(lean * .43f) * Matrix4x4.CreateTranslation(side, .1f, -lean * 1.08f),
                    new(-.11f, 0, -.11f), new(.11f, Axle + .2f, .11f), Wood * 1.2f, 0);
        }
        shape.Block(frame, new(-1, Axle - .1f, -.1f), new(1, Axle + .1f, .1f), Iron * 1.3f, 0);
        foreach (var z in (ReadOnlySpan<float>)[-1.4f, 1.25f]) shape.Block(frame, new(-.8f, .04f, z), new(.8f, .22f, z + .18f),
            Wood, 0);
        return shape;
    }

    private static Shape Beam()
    {
        Shape shape = new();
        var along = Matrix4x4.CreateWorld(default, -ToCup, Vector3.UnitY);
        shape.Block(along, new(-.13f, -.14f, -ShortArm - .1f), new(.13f, .14f, LongArm * .55f), Wood * 1.45f, 0);
        shape.Block(along, new(-.09f, -.1f, LongArm * .5f), new(.09f, .1f, LongArm), Wood * 1.55f, 0);
        shape.Block(along, new(-.17f, -.18f, -.2f), new(.17f, .18f, .2f), Iron * 1.4f, 0);
        shape.Block(Matrix4x4.CreateTranslation(ToCup * LongArm), new(-.32f, -.05f, -.3f), new(.32f, .12f, .32f),
            new(.34f, .23f, .15f), 0);
        return shape;
    }

    private static Shape Chest()
    {
        Shape shape = new();
        var frame = Matrix4x4.Identity;
        shape.Block(frame, new(-.5f, -1.25f, -.55f), new(.5f, -.4f, .55f), Wood * .95f, 0, -.05f);
        shape.Block(frame, new(-.53f, -1, -.58f), new(.53f, -.85f, .58f), Iron * 1.2f, 0);
        shape.Block(frame, new(-.4f, -.42f, -.44f), new(.4f, -.3f, .44f), Stone * .85f, 0, .1f);
        foreach (var side in (ReadOnlySpan<float>)[-.42f, .42f]) shape.Block(frame, new(side - .05f, -.5f, -.06f),
            new(side + .05f, .1f, .06f), Iron, 0);
        return shape;
    }

    private static Shape Boulder() =>
        new Shape().With(Content.Props.Rock.Carve(seed: 5, sides: 3, new(.72f, .66f, .7f), Stone * 1.1f),
            Matrix4x4.CreateTranslation(0, -.3f, 0));
}
