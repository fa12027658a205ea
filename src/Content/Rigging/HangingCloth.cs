using System.Numerics;
using Engine;
using Engine.Graphics;

namespace Content.Rigging;

/// <summary>
/// Lets the coats, cloaks, beards and sheaths of a body swing once its bones are posed. On a body that is off screen or far away they
/// stay as they are. If the game skips drawing a frame, they go on swinging.
/// </summary>
[Order(100)]
public sealed class HangingCloth : Component
{
    /// <summary>Metres from the camera up to which cloth swings.</summary>
    private const float Near = 36;

    /// <summary>
    /// Most seconds for which cloth swings in one step. A longer frame moves the body on in several, since the coats of men who run would stand
    /// out behind them otherwise.
    /// </summary>
    private const float LongestStep = .02f;

    /// <summary>Metres in a frame from which the body was put elsewhere and didn't walk.</summary>
    private const float Leap = 1.5f;

    private ClothSimulation? simulation;
    private SkinnedMeshRenderer body = null!;
    private Skeleton skeleton = null!;
    private Transform[] bones = [];
    private Matrix4x4[] skin = [];
    private Vector3? lastPlace;

    /// <summary>Starts the simulation for a body. Its transforms are those of the bones, then those of the strands' links.</summary>
    public void AttachTo(Skeleton dressed, SkinnedMeshRenderer renderer, Transform[] bonesAndCloth) =>
        (skeleton, body, bones, skin, simulation) = (dressed, renderer, bonesAndCloth, new Matrix4x4[bonesAndCloth.Length], new(dressed));

    protected override void OnLateUpdate()
    {
        if (simulation is null || Clock.Delta <= 0) return;
        var isOffScreen = Screen.IsDrawn && !body.WasSeen;
        var camera = Camera.Main;
        var isFar = camera != null && Vector3.DistanceSquared(camera.Transform.Position, Transform.Position) > Near * Near;
        if (isOffScreen || isFar)
        {
            simulation.Forget();
            lastPlace = null;
            return;
        }
        // The cloth is simulated at the body's own size, so the object's scale is taken out.
        var scale = Transform.Scale.X;
        var shrink = Matrix4x4.CreateScale(1 / scale);
        for (var bone = 0; bone < Skeleton.Bones; bone++)
            skin[bone] = Matrix4x4.CreateTranslation(-skeleton[(Bone)bone]) * bones[bone].ToWorld * shrink;
        var (place, steps) = (Transform.Position / scale, (int)MathF.Ceiling(Clock.Delta / LongestStep));
        var way = place - (lastPlace ?? place);
        if (way.Length() >= Leap) way = default;
        lastPlace = place;
        MoveBones(way / steps - way);
        for (var step = 1; step <= steps; step++)
        {
            simulation.Step(skin, Clock.Delta / steps, place.Y);
            if (step < steps) MoveBones(way / steps);
        }
        var next = Skeleton.Bones;
        foreach (var strand in skeleton.Strands)
            for (var link = 0; link < strand.Links; link++, next++)
                bones[next].Place(
                    Vector3.Transform(strand.Joints[link], skin[next]) * scale, Quaternion.CreateFromRotationMatrix(skin[next]));
    }

    private void MoveBones(Vector3 way)
    {
        for (var bone = 0; bone < Skeleton.Bones; bone++) skin[bone].Translation += way;
    }
}
