using System.Numerics;
using Content.Bodies;
using Content.Rigging;
using Engine.Animation;

namespace Content.Tests.Figures;

/// <summary>A body without a scene. It plays clips and knows the place of each bone and each point of the skin.</summary>
internal sealed class Puppet(Body body)
{
    private readonly BonePose[] pose = new BonePose[Skeleton.Bones];
    private readonly Matrix4x4[] places = new Matrix4x4[Skeleton.Bones];
    private readonly Matrix4x4[] skin = new Matrix4x4[body.Skeleton.Count];
    private readonly ClothSimulation cloth = new(body.Skeleton);

    public Matrix4x4 this[Bone bone] => places[(int)bone];

    public Puppet Play(AnimationClip clip, float share)
    {
        clip.Read(share, pose);
        for (var bone = 0; bone < pose.Length; bone++)
        {
            var own = Matrix4x4.CreateFromQuaternion(Quaternion.Normalize(pose[bone].Rotation))
                * Matrix4x4.CreateTranslation(pose[bone].Position);
            places[bone] = Skeleton.Parent(bone) < 0 ? own : own * places[Skeleton.Parent(bone)];
            skin[bone] = Matrix4x4.CreateTranslation(-body.Skeleton[(Bone)bone]) * places[bone];
        }
        return this;
    }

    /// <summary>Lets coats and hair swing on for some time.</summary>
    public void Hang(float seconds) => cloth.Step(skin, seconds);

    /// <summary>
    /// Returns the height of the skin's lowest point, and the bone that carries it. Cloth doesn't count, since it may lie under a
    /// fallen body.
    /// </summary>
    public (float Height, Bone By) Lowest()
    {
        var (low, by) = (float.MaxValue, Bone.Hips);
        for (var i = 0; i < body.Skin.Positions.Length; i++)
        {
            var (place, weight, height) = (body.Skin.Positions[i], body.Skin.Weights[i], 0f);
            if (weight.Bone0 >= Skeleton.Bones) continue;
            height += weight.Share0 * Vector3.Transform(place, skin[weight.Bone0]).Y;
            if (weight.Share1 > 0) height += weight.Share1 * Vector3.Transform(place, skin[weight.Bone1]).Y;
            if (weight.Share2 > 0) height += weight.Share2 * Vector3.Transform(place, skin[weight.Bone2]).Y;
            if (weight.Share3 > 0) height += weight.Share3 * Vector3.Transform(place, skin[weight.Bone3]).Y;
            if (height < low) (low, by) = (height, (Bone)weight.Bone0);
        }
        return (low, by);
    }
}
