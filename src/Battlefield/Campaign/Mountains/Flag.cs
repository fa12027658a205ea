using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>The flag of a village that has been won, which turns a little in the wind.</summary>
public sealed class Flag : Component
{
    /// <summary>Degrees by which the flag swings to each side, and how fast.</summary>
    private const float SwingDegrees = 14, Speed = 1.7f;

    private static readonly Vector3 Cloth = new(.115f, .54f, .575f), Pole = new(.35f, .26f, .18f);

    private float phase;

    /// <summary>Makes a pole and a cloth with a fold, whose two sides catch the light differently.</summary>
    public static Mesh CreateMesh()
    {
        Shape flag = new();
        flag.Block(Matrix4x4.Identity, new(-.05f, -.3f, -.05f), new(.05f, 1.7f, .05f), Pole, 0);
        Vector3 top = new(.04f, 1.65f, 0), foot = new(.04f, .65f, 0), fold = new(.8f, 1.46f, -.22f),
            under = new(.8f, .86f, -.22f), tip = new(1.75f, 1.16f, .05f);
        foreach (var side in (ReadOnlySpan<Vector3>)[-Vector3.UnitZ, Vector3.UnitZ])
        {
            flag.Slab(foot, under, fold, top, side, Cloth * (side.Z < 0 ? 1 : .78f));
            flag.Facet(fold, under, tip, side, Cloth * (side.Z < 0 ? .84f : .7f));
        }
        var mesh = flag.ToMesh("Flag");
        mesh.Uv0 = [.. mesh.Positions.Select(static _ => Vector4.One)];
        return mesh;
    }

    protected override void OnCreate() => phase = Transform.Position.X;

    protected override void OnUpdate()
    {
        var wind = Clock.Now * Speed;
        var turn = (float)Math.Sin(wind + phase) + .4f * (float)Math.Sin(wind * 2.3f + phase);
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, SwingDegrees * Angles.ToRadians * turn);
    }
}
