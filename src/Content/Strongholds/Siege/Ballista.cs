using System.Numerics;
using Content.Lights;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>Giant crossbow on a post, 3.4 m long. It shoots along the z axis.</summary>
public sealed class Ballista : SiegeWeapon
{
    /// <summary>Metres that the bolt is drawn back.</summary>
    private const float DrawDistance = 1.35f;

    /// <summary>Height of the stock, in metres.</summary>
    private const float Height = 1.25f;

    /// <summary>Place of the bow along the z axis, in metres.</summary>
    private const float BowAt = 1.15f;

    /// <summary>Length of each half of the bow, in metres.</summary>
    private const float LimbLength = 1.5f;

    private static readonly Vector3 Wood = new(.42f, .29f, .18f), Iron = new(.24f, .235f, .25f), Bronze = new(.62f, .44f, .22f);

    private static readonly Lazy<(Mesh Stand, Mesh RightBow, Mesh LeftBow, Mesh Bolt, Mesh Winch)> Parts = new(static () =>
        (Stand().ToMesh("Stand"), Arm().ToMesh("RightBow"), new Shape().With(Arm(), Matrix4x4.CreateRotationZ(MathF.PI)).ToMesh("LeftBow"),
            Bolt().ToMesh("Bolt"), Winch().ToMesh("Ratchet")));

    private Transform leftLimb = null!, rightLimb = null!, leftTip = null!, rightTip = null!, bolt = null!, winch = null!;
    private LineRenderer cord = null!;

    public override ArtilleryMechanism Mechanism => ArtilleryMechanism.Ballista;

    public override Transform ReleasePoint => bolt;

    protected override float LoadedShare => .15f;

    internal override void Assemble()
    {
        var parts = Parts.Value;
        Part(parts.Stand, Transform, default);
        rightLimb = Part(parts.RightBow, Transform, new(.3f, Height, BowAt));
        leftLimb = Part(parts.LeftBow, Transform, new(-.3f, Height, BowAt));
        (rightTip, leftTip) = (new SceneObject("RightTip", rightLimb).Transform, new SceneObject("LeftTip", leftLimb).Transform);
        (rightTip.LocalPosition, leftTip.LocalPosition) = (new(LimbLength, 0, -.3f), new(-LimbLength, 0, -.3f));
        bolt = Part(parts.Bolt, Transform, default);
        winch = Part(parts.Winch, Transform, new(0, Height, -1.45f));
        cord = new SceneObject("Bowstring", Transform).Add<LineRenderer>();
        cord.Material = new(Shader.Find("Sprites/Default"), "Bowstring");
        (cord.Width, cord.Colours) = (Curve.Level(.06f), Gradient.Plain(new(.8f, .74f, .6f)));
        cord.SetPoints([default, default, default]);
    }

    protected override void Bend(float elapsed, float cycle)
    {
        var drawn = ArtilleryMotion.Draw(elapsed, cycle);
        // The winch stands still while the bow snaps forward.
        Draw(drawn, elapsed < ArtilleryMotion.ReleaseTime(Mechanism) ? 1 : drawn);
    }

    protected override void Ready() => Draw(draw: 1, wound: 1);

    protected override void OnLateUpdate()
    {
        // The weapon may have turned since the last frame.
        cord.SetPoint(0, leftTip.Position);
        cord.SetPoint(2, rightTip.Position);
        cord.SetPoint(1, Transform.PointToWorld(new(0, Height + .16f, bolt.LocalPosition.Z - .62f)));
        cord.Material!.Colour = LocalLightField.Dimming;
    }

    /// <summary>Poses the parts.</summary>
    /// <param name="draw">How far the bow is drawn, from 0 to 1.</param>
    /// <param name="wound">How far the winch is wound, from 0 to 1.</param>
    private void Draw(float draw, float wound)
    {
        leftLimb.LocalRotation = Rotations.About(Vector3.UnitY, -12 * draw);
        rightLimb.LocalRotation = Rotations.About(Vector3.UnitY, 12 * draw);
        // Before the bow is drawn, the bolt lies so far forward that the cord behind it is straight.
        bolt.LocalPosition = new(0, Height + .16f, .95f + .5f - DrawDistance * draw);
        winch.LocalRotation = Rotations.About(Vector3.UnitX, wound * 720);
    }

    private static Shape Stand()
    {
        Shape shape = new();
        var frame = Matrix4x4.Identity;
        shape.Block(frame, new(-.2f, 0, -.2f), new(.2f, Height - .1f, .2f), Wood * .8f, bevel: 0);
        shape.Block(frame, new(-.75f, 0, -.13f), new(.75f, .2f, .13f), Wood * .9f, 0);
        shape.Block(frame, new(-.13f, 0, -.75f), new(.13f, .2f, .75f), Wood * .9f, 0);
        shape.Block(frame, new(-.17f, Height - .14f, -1.7f), new(.17f, Height + .1f, 1.35f), Wood * 1.25f, 0);
        shape.Block(frame, new(-.42f, Height - .2f, BowAt - .2f), new(.42f, Height + .06f, BowAt + .2f), Iron * 1.2f, 0);
        foreach (var side in (ReadOnlySpan<float>)[-.36f, .36f])
            shape.Block(frame, new(side - .1f, Height - .3f, BowAt - .17f), new(side + .1f, Height + .4f, BowAt + .17f), Bronze, 0, .02f);
        return shape;
    }

    /// <summary>Makes the right half of the bow, from its hinge outwards.</summary>
    private static Shape Arm()
    {
        Shape shape = new();
        Vector3 tip = new(LimbLength, 0, -.3f), elbow = new(LimbLength * .55f, 0, .06f);
        Rod(shape, default, elbow, startRadius: .15f, endRadius: .12f, Wood * 1.35f);
        Rod(shape, elbow, tip, .12f, .07f, Wood * 1.5f);
        return shape;
    }

    private static void Rod(Shape shape, Vector3 from, Vector3 to, float startRadius, float endRadius, Vector3 colour)
    {
        var direction = Vector3.Normalize(to - from);
        var sideways = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, direction));
        ReadOnlySpan<Vector3> around = [Vector3.UnitY, sideways, -Vector3.UnitY, -sideways];
        for (var i = 0; i < 4; i++)
        {
            Vector3 a = around[i], b = around[(i + 1) % 4];
            shape.Slab(from + a * startRadius, from + b * startRadius, to + b * endRadius, to + a * endRadius, a + b,
                colour * (.75f + .25f * (a.Y + b.Y)));
        }
    }

    private static Shape Bolt()
    {
        Shape shape = new();
        shape.Block(Matrix4x4.Identity, new(-.045f, -.045f, -.6f), new(.045f, .045f, 1.1f), new(.66f, .52f, .34f), 0);
        shape.Facet(new(-.13f, 0, 1.05f), new(.13f, 0, 1.05f), new(0, .04f, 1.5f), Vector3.UnitY, Iron * 2.2f);
        shape.Facet(new(-.17f, .02f, -.62f), new(.17f, .02f, -.62f), new(0, .02f, -.15f), Vector3.UnitY, new(.8f, .74f, .62f));
        return shape;
    }

    private static Shape Winch()
    {
        Shape shape = new();
        shape.Block(Matrix4x4.Identity, new(-.36f, -.1f, -.1f), new(.36f, .1f, .1f), Iron * 1.3f, 0);
        foreach (var side in (ReadOnlySpan<float>)[-.42f, .42f])
        {
            shape.Block(Matrix4x4.Identity, new(side - .04f, -.42f, -.05f), new(side + .04f, .42f, .05f), Wood * 1.3f, 0);
            shape.Block(Matrix4x4.Identity, new(side - .04f, -.05f, -.42f), new(side + .04f, .05f, .42f), Wood * 1.3f, 0);
        }
        return shape;
    }
}
