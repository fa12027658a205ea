using System.Numerics;
using Engine;
using Engine.Graphics;

namespace Content.Rigging;

/// <summary>
/// Lets coats, cloaks, beards and sheaths of a body swing, after its bones have found their places. On one whom nobody sees, or
/// who is far away, they hang as they were cut. Between pictures of which only some are drawn they swing on.
/// </summary>
[Order(100)]
public sealed class HangingCloth : Component
{
    /// <summary>How far from the eye cloth still swings, in metres.</summary>
    private const float Near = 36;

    private Swing? swing;
    private SkinnedMeshRenderer body = null!;
    private Skeleton skeleton = null!;
    private Transform[] bones = [];
    private Matrix4x4[] skin = [];

    public void Hang(Skeleton cut, SkinnedMeshRenderer worn, Transform[] bonesAndCloth) =>
        (skeleton, body, bones, skin, swing) = (cut, worn, bonesAndCloth, new Matrix4x4[bonesAndCloth.Length], new(cut));

    protected override void OnLateUpdate()
    {
        if (swing is null || Clock.Delta <= 0) return;
        if (Screen.IsDrawn && !body.WasSeen || Camera.Main is var eye && eye != null
            && Vector3.DistanceSquared(eye.Transform.Position, Transform.Position) > Near * Near)
        {
            swing.Forget();
            return;
        }
        // The cloth is cut for the body's own size, whatever the object was scaled to.
        var scale = Transform.Scale.X;
        var shrink = Matrix4x4.CreateScale(1 / scale);
        for (var bone = 0; bone < Skeleton.Bones; bone++)
            skin[bone] = Matrix4x4.CreateTranslation(-skeleton[(Bone)bone]) * bones[bone].ToWorld * shrink;
        swing.Step(skin, Clock.Delta, Transform.Position.Y / scale);
        var next = Skeleton.Bones;
        foreach (var strand in skeleton.Strands)
            for (var link = 0; link < strand.Links; link++, next++)
                bones[next].Place(
                    Vector3.Transform(strand.Joints[link], skin[next]) * scale, Quaternion.CreateFromRotationMatrix(skin[next]));
    }
}
