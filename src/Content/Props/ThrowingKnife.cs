using System.Numerics;
using Content.Shaping;
using Engine.Graphics;

namespace Content.Props;

/// <summary>A throwing knife, whose tip points forward.</summary>
public static class ThrowingKnife
{
    private static readonly Vector3 Steel = new(.56f, .58f, .62f), Grip = new(.22f, .15f, .1f);
    private static Mesh? mesh;

    public static Mesh Mesh => mesh ??= Forge();

    private static Mesh Forge()
    {
        Shape shape = new();
        // Blocks narrow upwards, so the knife is built standing and laid down.
        var lying = Matrix4x4.CreateRotationX(MathF.PI / 2);
        shape.Block(lying, new(-.013f, -.15f, -.011f), new(.013f, -.03f, .011f), Grip);
        shape.Block(lying, new(-.03f, -.03f, -.008f), new(.03f, -.018f, .008f), Steel * .7f);
        shape.Block(lying, new(-.02f, -.018f, -.005f), new(.02f, .09f, .005f), Steel);
        shape.Block(lying, new(-.02f, .09f, -.02f), new(.02f, .17f, .02f), Steel * 1.1f, bevel: .0195f);
        return shape.ToMesh("ThrowingKnife");
    }
}
