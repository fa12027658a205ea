using System.Numerics;
using Engine.Graphics;
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>Solid things for a test, which are removed after it.</summary>
internal sealed class Stage : IDisposable
{
    private readonly SceneObject root = new("stage");

    public Stage()
    {
        Clock.Scale = 1;
        // Another test may have stopped between two steps of physics, so this finishes the step.
        Clock.FixedFrameSeconds = Clock.FixedDelta * (1 - Clock.FixedStepShare);
        Game.Step();
        Clock.FixedFrameSeconds = Clock.FixedDelta;
    }

    public BoxCollider Box(Vector3 centre, Vector3 size, Quaternion? turn = null)
    {
        var box = At(centre, turn).Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    public SphereCollider Ball(Vector3 centre, float radius)
    {
        var ball = At(centre).Add<SphereCollider>();
        ball.Radius = radius;
        return ball;
    }

    public CapsuleCollider Post(Vector3 centre, float radius, float height, Quaternion? turn = null)
    {
        var post = At(centre, turn).Add<CapsuleCollider>();
        (post.Radius, post.Height) = (radius, height);
        return post;
    }

    public MeshCollider Net(Vector3 centre, Vector3[] points, int[] triangles, Quaternion? turn = null)
    {
        var net = At(centre, turn).Add<MeshCollider>();
        net.Mesh = new Mesh { Positions = points, Triangles = triangles };
        return net;
    }

    /// <summary>Adds a grown man who stands on the given point.</summary>
    public CharacterBody Walker(Vector3 feet)
    {
        var walker = At(feet).Add<CharacterBody>();
        (walker.Radius, walker.Height, walker.Centre) = (.4f, 1.8f, new(0, .9f, 0));
        return walker;
    }

    public SceneObject At(Vector3 place, Quaternion? turn = null)
    {
        SceneObject made = new("thing", root.Transform);
        made.Transform.Place(place, turn ?? Quaternion.Identity);
        return made;
    }

    public void Dispose() => root.DestroyNow();
}
