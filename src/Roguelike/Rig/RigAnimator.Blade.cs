namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Seconds in which the arm takes the pose that holds back a heavy blow, and in which it leaves it.</summary>
    private const float CockBlend = .25f, CockRelease = .1f;

    /// <summary>Seconds in which a blade that has no path any more returns to the clip: in a living hand, and in a dead one.</summary>
    private const float BladeRelease = .4f, DeathBladeRelease = 1.2f;

    /// <summary>Seconds in which a weapon, and the arm with it, changes to the way in which it is carried.</summary>
    private const float CarryBlend = .35f;

    /// <summary>Seconds in which a path takes over the blade, and a blow the free arm.</summary>
    private const float BladePathEase = .06f;

    /// <summary>
    /// Most degrees a second by which a blade turns against the body, unless it cuts. Where it points away from its goal, the shortest way
    /// there can change from one frame to the next, and the blade would leap.
    /// </summary>
    private const float BladeTurnRate = 2400;

    /// <summary>Seconds in which the second blade is tucked away for a roll, and taken out again.</summary>
    private const float TuckSeconds = .1f;

    /// <summary>Most degrees a second by which a weapon turns about its length, before and after a cut and in it.</summary>
    private const float EdgeTurnRate = 900, CutEdgeTurnRate = 3600;

    /// <summary>Part of the clip before a slam's contact in which the weapon is led to the ground.</summary>
    private const float StrikeRamp = .02f;

    /// <summary>Seconds in which the body returns to its clip after a slam.</summary>
    private const float StrikeEaseOut = .35f;

    /// <summary>Degrees by which the back bends less in a slam than in its clip.</summary>
    private const float StrikeUnfold = 15;

    /// <summary>Size of the dust that the weapon of a slam raises.</summary>
    private const float StrikeDust = .8f;

    /// <summary>Share by which the free arm takes its direction during a blow; the rest is the clip's.</summary>
    private const float OffHandHold = .8f;

    /// <summary>Metres above the ground of the end of a weapon that lies there, for a body of normal size.</summary>
    private const float LyingTip = .2f;

    /// <summary>Where a weapon lies that slips down beside a hurt body.</summary>
    private static readonly Vector3 LyingWeapon = new(.6f, 0, .3f);

    private static readonly Vector3 OffHandTucked = new(-.5f, .55f, -.65f);

    /// <summary>Weights of the calculated movements, from 0 to 1.</summary>
    private float groundStrike, hitArm, bladeWeight, bladeReach, offHandWeight, offHandTuck, carryArm, cockArm;

    /// <summary>Direction of the blade, seen from the body.</summary>
    private Vector3 bladeDirection;

    /// <summary>
    /// Direction in which the blade was last shown, seen from the body and from its hips; zero if it followed its clip alone.
    /// </summary>
    private Vector3 shownBlade, shownFromHips;

    /// <summary>Direction in which the weapon's edge was last shown, seen from the body; zero if the weapon followed its clip alone.</summary>
    private Vector3 shownEdge;

    /// <summary>Degrees by which the weapon is turned about its length.</summary>
    private float edgeTurn;

    /// <summary>Direction that the blade had when its action began, and the game time of that.</summary>
    private Vector3 bladeFrom;
    private double bladeFromAt = Never;

    /// <summary>Action whose path the blade follows, or none while it is only carried.</summary>
    private Action bladeAction;

    /// <summary>The path that the blade follows; null while it returns to the clip.</summary>
    private BladeKey[]? bladePath;

    /// <summary>Whether the path took the blade over from its clip, and not on its way back there.</summary>
    private bool bladeLeavesClip;

    /// <summary>Turns a limb so that the line to its end points along a direction.</summary>
    internal static void AimArm(Transform? upper, Transform? hand, Vector3 direction, float weight)
    {
        if (upper == null || hand == null || weight <= 0 || direction.LengthSquared() < 1e-6f) return;
        var rotation = Rotations.FromTo(hand.Position - upper.Position, direction);
        upper.Rotation = Quaternion.Slerp(Quaternion.Identity, rotation, MathF.Min(weight, 1)) * upper.Rotation;
    }

    /// <summary>Lets the arm with the weapon drop while the body is hurt.</summary>
    private void FlinchArm(float seconds)
    {
        var isHurt = Current == Action.Hit || Current == Action.Death && elapsed < .35f;
        hitArm = Smooth.Toward(hitArm, isHurt ? 1 : 0, seconds / (isHurt ? .08f : .25f));
        if (hitArm <= 0 || profile.HitArm == default) return;
        var (direction, weight) = (Direction(profile.HitArm), Smooth.Ease(hitArm) * .85f);
        AimArm(bones.RightArm, bones.RightHand, direction, weight);
        AimArm(bones.RightForeArm, bones.RightHand, direction, weight);
        if (WeaponHand.OrNull() is not { } hand) return;
        // A giant's club is longer than his hand is high, so its end would stick in the ground now.
        var toTip = hand.PointToWorld(WeaponTipLocal) - hand.Position;
        var height = hand.Position.Y - Transform.Position.Y - LyingTip * Transform.Scale.Y;
        var sunk = -height - toTip.Y;
        if (sunk <= 0) return;
        // The steeper it hangs, the more it swings out to his side. Otherwise it would leap around him as it passes the vertical.
        var outward = (Ground.Flat(toTip) + sunk * Direction(LyingWeapon)).Unit();
        var reach = MathF.Sqrt(MathF.Max(toTip.LengthSquared() - height * height, 0));
        TurnTip(hand, WeaponTipLocal, reach * outward - height * Vector3.UnitY, Smooth.Ease(MathF.Min(3 * hitArm, 1)));
    }

    /// <summary>Bends the body and its arm so that the weapon of a slam really meets the ground, and raises dust there.</summary>
    private void StrikeGround(float seconds)
    {
        if (WeaponHand.OrNull() is not { } hand) return;
        var goal = Current == Action.Slam && pose.State is not null
            ? Smooth.Ease(Smooth.Share(pose.Contact - StrikeRamp, pose.Contact, ClipTime))
            : 0;
        var wasDown = groundStrike >= 1;
        groundStrike = goal > groundStrike ? goal : Smooth.Toward(groundStrike, goal, seconds / StrikeEaseOut);
        if (groundStrike <= 0) return;
        TurnBone(bones.Spine, Right, -StrikeUnfold * groundStrike);
        var shoulder = hand.Parent.OrNull()?.Parent;
        if (shoulder == null) return;
        var toTip = hand.PointToWorld(WeaponTipLocal) - shoulder.Position;
        var target = WeaponGeometry.GroundReach(toTip, shoulder.Position.Y - Transform.Position.Y, Ahead);
        shoulder.Rotation = Quaternion.Slerp(Quaternion.Identity, Rotations.FromTo(toTip, target), groundStrike) * shoulder.Rotation;
        if (groundStrike >= 1 && !wasDown) ImpactFx.GroundDust(hand.PointToWorld(WeaponTipLocal), StrikeDust);
    }

    private Transform? WeaponHand => WeaponTipLocal == default ? null : bones.WeaponHand;

    /// <summary>Leads the blade along the path of its action. Without an action it is carried in the way of its rig.</summary>
    private void FollowBladePath(float seconds)
    {
        var acting = Current is not (Action.None or Action.Death);
        var path = acting && pose.State is not null ? pose.Blade : null;
        var carried = path is null && (Current == Action.None || acting && pose.Overlay);
        if (carried) path = moving ? profile.MoveBlade : profile.IdleBlade;
        carried &= path is not null;
        var (clip, weightBefore) = (carried ? 0 : ClipTime, bladeWeight);
        if (path is null)
        {
            (bladeAction, bladePath) = (Action.None, null);
            bladeWeight = Smooth.Toward(bladeWeight, 0, seconds / (Current == Action.Death ? DeathBladeRelease : BladeRelease));
        }
        else SteerBlade(path, carried, clip, seconds);
        var carriesMoving = carried && moving;
        carryArm = Smooth.Toward(
            carryArm, carriesMoving ? 1 : 0, seconds / (!carriesMoving && acting && pose.StartFade > 0 ? pose.StartFade : CarryBlend));
        if (bladeWeight <= 0 || WeaponHand.OrNull() is not { } hand)
        {
            (shownBlade, shownEdge, edgeTurn) = (default, default, 0);
            return;
        }
        PoseArm(profile.CarryUpperArm, profile.CarryForeArm, carryArm, hand);
        var isCocked = Current == Action.Heavy && holdAtEnd;
        cockArm = Smooth.Toward(cockArm, isCocked ? 1 : 0, seconds / (isCocked ? CockBlend : CockRelease));
        PoseArm(profile.CockUpperArm, profile.CockForeArm, cockArm, hand);
        PointBlade(hand, path, carried, clip, weightBefore, seconds);
        var offHandHelps = !carried && acting && Current != Action.Dodge && pose.Blade is not null;
        offHandWeight = Smooth.Toward(offHandWeight, offHandHelps ? 1 : 0, seconds / BladePathEase);
        if (profile.OffHand != default)
            AimArm(bones.LeftArm, bones.LeftHand, Direction(profile.OffHand), Smooth.Ease(offHandWeight) * OffHandHold);
    }

    /// <summary>Moves the blade's direction along the path. A new path starts from where the blade points.</summary>
    private void SteerBlade(BladeKey[] path, bool carried, float clip, float seconds)
    {
        var action = carried ? Action.None : Current;
        if ((action != bladeAction || path != bladePath) && bladeWeight > 0) (bladeFrom, bladeFromAt) = (bladeDirection, Clock.Now);
        if (bladePath is null) bladeLeavesClip = bladeWeight <= 0;
        (var direction, bladeReach) = BladeKey.At(path, clip);
        var fade = carried ? CarryBlend : pose.StartFade > 0 ? pose.StartFade : StrikeFade;
        var progress = (float)(Clock.Now - bladeFromAt) / fade;
        bladeDirection = Current == Action.Dodge || progress >= 1 ? direction : Vectors.Swing(bladeFrom, direction, Smooth.Ease(progress));
        (bladeAction, bladePath) = (action, path);
        bladeWeight = Smooth.Toward(bladeWeight, 1, seconds / BladePathEase);
    }

    private void PoseArm(Vector3 upper, Vector3 fore, float weight, Transform hand)
    {
        if (weight <= 0 || upper == default) return;
        weight = Smooth.Ease(weight) * Smooth.Ease(bladeWeight);
        AimArm(bones.RightArm, bones.RightForeArm, Direction(upper), weight);
        AimArm(bones.RightForeArm, hand, Direction(fore), weight);
    }

    /// <summary>Points the blade in its direction. The arm reaches after it as far as the path says.</summary>
    private void PointBlade(Transform hand, BladeKey[]? path, bool carried, float clip, float weightBefore, float seconds)
    {
        var direction = Direction(bladeDirection);
        var toTip = hand.PointToWorld(WeaponTipLocal) - hand.Position;
        if (Current == Action.Dodge && bones.RightForeArm != null && bones.Head != null && bones.Hips != null)
        {
            // While the body rolls over, the blade lies along the arm instead of sticking in the ground.
            var rolledOver = (.4f - Vector3.Dot(Transform.Up, (bones.Head.Position - bones.Hips.Position).Unit())) / .6f;
            direction = Vectors.Swing(direction, bones.RightForeArm.Position - hand.Position, Smooth.Ease(rolledOver));
        }
        var weight = Smooth.Ease(bladeWeight);
        direction = path is null
            ? ReturnBlade(hand, toTip, 1 - weight / Smooth.Ease(weightBefore))
            : bladeLeavesClip ? Vectors.Swing(toTip, direction, weight) : direction;
        var shown = Direction(shownBlade);
        var degrees = Angles.Between(shown, direction);
        if (!InCut && degrees > BladeTurnRate * seconds) direction = Vectors.Swing(shown, direction, BladeTurnRate * seconds / degrees);
        AimArm(bones.RightArm, hand, direction, bladeReach * weight);
        TurnTip(hand, WeaponTipLocal, direction, 1);
        var axis = (hand.PointToWorld(WeaponTipLocal) - hand.Position).Unit();
        shownBlade = Vector3.Transform(axis, Quaternion.Conjugate(VisualRotation));
        if (bones.Hips != null) shownFromHips = bones.Hips.DirectionToLocal(axis);
        // The next path begins where the blade has come by then, and not where the last one ended.
        if (path is null) bladeDirection = shownBlade;
        // Only a cut needs the edge. If it led on the way there and back as well, the weapon would turn right round in the hand. A great sword
        // is still being raised when its cut counts as begun.
        // An arm that holds back a heavy blow leaves its clip, whose hand would whirl the weapon around. So it's held ready for the cut.
        var leavesClip = Current == Action.Heavy && profile.CockUpperArm != default;
        var needsEdge = leavesClip && holdAtEnd || InCut && clip > pose.Top - .01f;
        var edgeGoal = path is not null && !carried && needsEdge ? FindEdgeTurn(hand, axis, path, MathF.Max(clip, pose.Top)) * weight : 0;
        // After a cut its clip, or the way to the shoulder, can turn the weapon right round in one frame. So it goes on from how it was shown.
        var isOver = Current == Action.None || path is not null && cutTo >= 0 && elapsed > cutTo + .1f;
        if ((isOver || leavesClip) && shownEdge != default && profile.LeadsWithEdge)
        {
            var kept = Vector3.Transform(Direction(shownEdge), Rotations.FromTo(shown, axis));
            edgeTurn = Angles.Signed(hand.DirectionToWorld(WeaponEdgeLocal).Along(axis), kept.Along(axis), axis);
        }
        edgeTurn = Angles.Toward(edgeTurn, edgeGoal, (InCut ? CutEdgeTurnRate : EdgeTurnRate) * seconds);
        TurnBone(hand, axis, edgeTurn);
        shownEdge = Vector3.Transform(hand.DirectionToWorld(WeaponEdgeLocal), Quaternion.Conjugate(VisualRotation));
    }

    /// <summary>
    /// Returns where a blade points that has no path any more: the short way from where it was last shown toward its clip, but not through
    /// the ground.
    /// </summary>
    /// <param name="share">Share of the rest of its way that it covers in this frame.</param>
    private Vector3 ReturnBlade(Transform hand, Vector3 toTip, float share)
    {
        // The clip of a whirlwind turns the whole body around, and the blade must turn with it.
        var shown = Current == Action.Whirlwind && bones.Hips != null ? bones.Hips.DirectionToWorld(shownFromHips) : Direction(shownBlade);
        var length = toTip.Length();
        var returning = Vectors.Swing(length * shown, toTip, share);
        // The hand of a body that falls comes close to the ground.
        var lowest = MathF.Min(toTip.Y, Transform.Position.Y - hand.Position.Y);
        if (returning.Y >= lowest) return returning;
        return Ground.Flat(returning).Unit() * MathF.Sqrt(MathF.Max(length * length - lowest * lowest, 0)) + lowest * Vector3.UnitY;
    }

    private static void TurnTip(Transform hand, Vector3 tip, Vector3 direction, float weight)
    {
        var rotation = Rotations.FromTo(hand.PointToWorld(tip) - hand.Position, direction);
        hand.Rotation = Quaternion.Slerp(Quaternion.Identity, rotation, weight) * hand.Rotation;
    }

    /// <summary>Returns by how many degrees the weapon must be turned about its length so that its edge points where it moves.</summary>
    private float FindEdgeTurn(Transform hand, Vector3 axis, BladeKey[] path, float clip)
    {
        if (WeaponEdgeLocal == default || !profile.LeadsWithEdge) return 0;
        var motion = Direction(BladeKey.At(path, clip + .02f).Direction - BladeKey.At(path, clip).Direction).Along(axis);
        var edge = hand.DirectionToWorld(WeaponEdgeLocal).Along(axis);
        return motion.Length() >= .001f && edge.Length() >= .001f ? Angles.Signed(edge, motion, axis) : 0;
    }

    private void PoseOffHandBlade(float seconds)
    {
        if (OffWeaponTipLocal == default || profile.OffHandBlade == default || Current == Action.Death) return;
        offHandTuck = Smooth.Toward(offHandTuck, Current == Action.Dodge ? 1 : 0, seconds / TuckSeconds);
        if (bones.LeftHand.OrNull() is { } hand)
            TurnTip(hand, OffWeaponTipLocal, Direction(Vectors.Swing(profile.OffHandBlade, OffHandTucked, Smooth.Ease(offHandTuck))), 1);
    }
}
