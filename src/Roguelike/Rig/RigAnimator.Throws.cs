namespace Roguelike.Rig;

/// <summary>Calculated movements of arms that throw and push, and the stone that they hold.</summary>
public sealed partial class RigAnimator
{
    /// <summary>Degrees by which the arm has turned about the shoulder when it is drawn back, and when it lets go.</summary>
    private const float ThrowCock = 150, ThrowRelease = 250;

    /// <summary>Degrees by which the drawn arm bends at the elbow.</summary>
    private const float ThrowElbow = 70;

    /// <summary>Degrees by which the drawn arm is held away from the body.</summary>
    private const float ThrowAbduct = 50;

    private SceneObject? handRock;
    private bool rockReleased;

    private Vector3? ReleasePoint => releaseLocal is { } local ? Transform.PointToWorld(local) : null;

    /// <param name="phase">0 to 1 the arm goes back, to 2 it throws, to 3 it comes down.</param>
    private void PoseThrow(float phase)
    {
        var (drawnBack, thrown, lowered) = (Smooth.Ease(phase), Smooth.Ease(phase - 1), Smooth.Ease(phase - 2));
        var side = profile.ThrowArm?.StartsWith("Left", StringComparison.Ordinal) == true ? -1 : 1;
        TurnBone(bones.Spine, Right, (1 - lowered) * Smooth.Mix(-10 * drawnBack, 14, thrown));
        TurnBone(bones.ThrowArm, Ahead, drawnBack * ThrowAbduct * (1 - thrown) * side);
        TurnBone(bones.ThrowArm, Right, Smooth.Mix(Smooth.Mix(ThrowCock * drawnBack, ThrowRelease, thrown), 360, lowered));
        TurnBone(bones.ThrowForeArm, Right, drawnBack * ThrowElbow * (1 - thrown));
        if (ReleasePoint is { } target && bones.ThrowArm != null)
            AimArm(bones.ThrowArm, bones.ThrowHand, target - bones.ThrowArm.Position, thrown * (1 - lowered));
    }

    /// <summary>Lifts a load with both arms and throws it forward. The phases are those of a throw.</summary>
    private void PoseHeave(float phase)
    {
        var (lift, heave, hold) = (Smooth.Ease(phase), Smooth.Ease(phase - 1), 1 - Smooth.Ease(phase - 2));
        TurnBone(bones.Spine, Right, hold * Smooth.Mix(-12 * lift, 16, heave));
        var direction = Direction(Vectors.Swing(new(0, -.5f, .87f), new(0, -.1f, 1), heave));
        AimArm(bones.LeftArm, bones.LeftHand, direction, lift * hold);
        AimArm(bones.RightArm, bones.RightHand, direction, lift * hold);
    }

    /// <summary>
    /// Shows a stone in the throwing hand until it is thrown. In the end it moves to the place where the thrown stone will appear.
    /// </summary>
    private void ShowHandRock()
    {
        if (profile.HandRock <= 0) return;
        var hand = Current == Action.Throw ? bones.ThrowHand : null;
        var clip = ClipTime;
        // As in PoseThrow: up to 1 the arm goes back, up to 2 it throws.
        var progress = pose.State is null ? clip
            : clip <= pose.Top ? Smooth.Share(pose.Start, pose.Top, clip)
            : 1 + Smooth.Share(pose.Top, pose.Contact, clip);
        var isShown = hand != null && progress >= .3f && !rockReleased;
        if (hand != null && progress >= 2) rockReleased = true;
        if (handRock == null)
        {
            if (!isShown) return;
            handRock = MakeHandRock();
        }
        handRock.SetActive(isShown);
        if (!isShown) return;
        var arm = bones.ThrowForeArm != null ? (hand!.Position - bones.ThrowForeArm.Position).Unit() : default;
        var held = hand!.Position + arm * (.45f * profile.HandRock);
        handRock.Transform.LocalScale = new(profile.HandRock / MathF.Max(Transform.Scale.X, .01f));
        handRock.Transform.Position =
            ReleasePoint is { } target ? Vector3.Lerp(held, target, Smooth.Ease((progress - 1.5f) * 2)) : held;
    }

    private SceneObject MakeHandRock()
    {
        SceneObject rock = new("HandRock", Transform);
        var renderer = rock.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = UlmarRock.Look();
        return rock;
    }
}
