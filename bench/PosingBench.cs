using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Bench;

/// <summary>Measures the skinning of 60 bodies with 100,000 vertices in all, each carried by up to four of 24 bones.</summary>
internal static class PosingBench
{
    private const int Bodies = 60, Points = 1667, Bones = 24;

    public static void Run()
    {
        var mesh = Body();
        var bodies = new SkinnedMeshRenderer[Bodies];
        for (var i = 0; i < Bodies; i++)
        {
            var body = new SceneObject("Body").Add<SkinnedMeshRenderer>();
            body.Mesh = mesh;
            body.Bones = [.. Enumerable.Range(0, Bones).Select(_ => new SceneObject("Bone", body.Transform).Transform)];
            bodies[i] = body;
        }
        for (var i = 0; i < 50; i++) Frame();
        var bytes = Measure.Bytes(100, Frame);
        Measure.Print($"{Bodies * Points:N0} points of {Bodies} bodies", Measure.Times(300, Frame));
        Console.WriteLine($"  {"on the heap",-40} {bytes} bytes a frame");

        void Frame()
        {
            foreach (var body in bodies)
                foreach (var bone in body.Bones) bone!.LocalPosition += new Vector3(.001f, 0, 0);
            MeshSkinning.Pose(bodies);
        }
    }

    private static Mesh Body()
    {
        Dice dice = new(3);
        Mesh mesh = new("Body")
        {
            Positions = new Vector3[Points],
            Normals = new Vector3[Points],
            Weights = new BoneWeights[Points],
            BindPoses = new Matrix4x4[Bones],
        };
        Array.Fill(mesh.BindPoses, Matrix4x4.Identity);
        for (var i = 0; i < Points; i++)
        {
            mesh.Positions[i] = new(dice.Next(), dice.Next(), dice.Next());
            mesh.Normals[i] = Vector3.UnitY;
            byte bone = (byte)(i * (Bones - 3) / Points), next = (byte)(bone + 1);
            mesh.Weights[i] = (i % 4) switch
            {
                0 => new(bone, 0, 0, 0, 1, 0, 0, 0),
                1 or 2 => new(bone, next, 0, 0, .7f, .3f, 0, 0),
                _ => new(bone, next, (byte)(bone + 2), (byte)(bone + 3), .4f, .3f, .2f, .1f),
            };
        }
        return mesh.WithBounds();
    }
}
