namespace Roguelike.Rig;

/// <summary>Movements that are calculated, and added after the clips have posed the body.</summary>
public sealed partial class RigAnimator
{
    /// <summary>Metres by which a sneaking body sinks while it stands, and while it walks.</summary>
    private const float SneakDip = .16f, SneakRunDip = .07f;

    /// <summary>Degrees by which a sneaking body leans forward.</summary>
    private const float SneakLean = 22;

    /// <summary>Metres by which a body sinks, and degrees by which it trembles, while it holds back a raised weapon.</summary>
    private const float HoldSink = .13f, HoldTremble = 3.5f;

    /// <summary>Seconds in which a held weapon makes the body tense.</summary>
    private const float HoldTensionRise = .35f;

    /// <summary>Seconds in which that tension goes when the weapon is released.</summary>
    private const float TensionRelease = .1f;

    /// <summary>Degrees by which a blow from the side twists the back.</summary>
    private const float HitTwist = 18;

    /// <summary>Seconds in which a blow's jolt reaches its full strength.</summary>
    private const float RecoilRise = .03f;

    /// <summary>Seconds in which another limit for the back comes into force, which would jerk the head otherwise.</summary>
    private const float BendEase = .15f;

    private static readonly Dice BreathDice = new(1097);

    private TurnLag turnLag;

    /// <summary>Sideways part of the last jolt's direction, from -1 to 1.</summary>
    private float recoilAcross;

    /// <summary>Weights of the limits for the back of an acting and of a walking body, from 0 to 1.</summary>
    private float actionLimit, gaitLimit;

    /// <summary>The tension that is shown.</summary>
    private float tension;

    /// <summary>Weights of breathing and sneaking, from 0 to 1.</summary>
    private float breath, sneak;

    /// <summary>Seconds by which this body's breath is shifted, so that bodies don't breathe in step.</summary>
    private float breathPhase;

    /// <summary>The jolt that is shown, and what was left of the one before when it began.</summary>
    private Jolt jolt = Jolt.None, joltBefore = Jolt.None;

    public bool Sneak { get; set; }

    /// <summary>The rotation in which the body is shown. Sudden turns are shown as very quick ones.</summary>
    private Quaternion VisualRotation => Transform.Rotation * Rotations.About(Vector3.UnitY, turnLag.Degrees);

    private Vector3 Ahead => Direction(Vector3.UnitZ);

    private Vector3 Right => Direction(Vector3.UnitX);

    /// <summary>How hard the body holds back a raised weapon now, from 0 to 1. One that walks can't brace itself.</summary>
    private float HoldTension =>
        holdAtEnd && timeline.Count > 2 && Current != Action.Death && (walksOnlyHeld || !OverLegs)
            ? Smooth.Ease((elapsed - timeline.Time(1) / 2) / HoldTensionRise) * (1 - strideWeight)
            : 0;

    protected override void OnLateUpdate()
    {
        if (body == null) return;
        var seconds = Clock.Delta;
        // Measured here, since by now all bodies have moved and the distance belongs to this frame's time.
        if (seconds > 0) groundSpeed.Measure(Transform.Position, 1.5f * SizeScale, seconds);
        turnLag.Follow(Transform.Rotation.Euler().Y, shown: Current != Action.Death, seconds);
        var hit = RecoilShare((float)(Clock.Now - recoilAt));
        jolt = Recoil(hit);
        var dip = jolt.Dip;
        sneak = Smooth.Toward(sneak, Sneak && Current != Action.Death ? 1 : 0, 4 * seconds);
        var crouch = Smooth.Ease(sneak);
        var lean = moveLean * (1 - upperWeight) + crouch * SneakLean;
        tension = MathF.Max(HoldTension, tension - seconds / TensionRelease);
        dip += crouch * (moving ? SneakRunDip : SneakDip) + tension * HoldSink;
        var keepsFeet = Current is not (Action.Dodge or Action.Death) && (hit > 0 || dip > .002f) && (!moving || upperWeight == 0);
        if (keepsFeet) body.PlaceLocally(bodyRestPosition, Rotations.About(Vector3.UnitY, turnLag.Degrees) * bodyRestRotation);
        var feet = keepsFeet ? FindFeet() : null;
        // Each movement starts from the pose that those before have left, so their order matters.
        PlaceBody(lean, dip);
        BendBack(hit);
        ApplyBreathing(seconds);
        if (carriedShield) TurnBone(bones.Spine, Right, ShoveReach * BashLean);
        if (feet is { } places) PlantFeet(places.Left, places.Right);
        TurnBone(bones.Spine, Ahead, tension * HoldTremble * (float)Math.Sin(88 * Clock.Now));
        TwistLegs(seconds);
        if (Current == Action.Heave) PoseHeave(ClipTime);
        else if (Current == Action.Throw && pose.State is null) PoseThrow(ClipTime);
        ClampBend(seconds);
        TwistSweep();
        FlinchArm(seconds);
        ShowHandRock();
        StrikeGround(seconds);
        FollowBladePath(seconds);
        HoldShieldArm(seconds);
        HoldSwordGuard(seconds);
        PoseOffHandBlade(seconds);
    }

    private static void TurnBone(Transform? bone, Vector3 axis, float degrees)
    {
        if (bone != null && degrees != 0) bone.Rotation = Rotations.About(axis, degrees) * bone.Rotation;
    }

    /// <summary>Returns the strength of a blow's jolt after this many seconds: full almost at once, then fading.</summary>
    private float RecoilShare(float since) =>
        since < 0 || since >= recoilSeconds ? 0
        : since < RecoilRise ? .5f + .5f * since / RecoilRise
        : 1 - (since - RecoilRise) / (recoilSeconds - RecoilRise);

    /// <summary>Returns a direction in the world for one that is seen from the body (right, up, forward).</summary>
    private Vector3 Direction(Vector3 local) => Vector3.Transform(local, VisualRotation);

    /// <param name="share">Strength of the jolt, from 0 to 1.</param>
    private Jolt Recoil(float share)
    {
        if (share <= 0) return Jolt.None;
        var push = -Vector3.UnitZ;
        if (knockback != null && recoilAt - knockback.LastHitTime < .5f)
            push = Vector3.Transform(knockback.LastHitDirection, Quaternion.Conjugate(VisualRotation));
        var hasDirection = push.LengthSquared() > .01f;
        var direction = hasDirection ? push.Unit() : Vector3.UnitZ;
        var axis = Vector3.Cross(Vector3.UnitY, direction);
        recoilAcross = hasDirection ? direction.X : 0;
        // If the back bends, it takes up most of the jolt, so that the body as a whole rocks less.
        var bendsBack = profile.HitRecoil > 0;
        var isStrong = recoilDegrees > 1.1f * profile.HitRecoil;
        Jolt full = new(
            Rotations.About(axis, recoilDegrees * (bendsBack ? .25f : 1)),
            Rotations.About(Direction(axis), recoilDegrees * (bendsBack ? (MathF.Abs(recoilAcross) + 1) * .55f : .9f)),
            push.Unit() * ((bendsBack && isStrong ? .18f : .08f) * Math.Clamp(recoilDegrees / 12, 0, 1)),
            bendsBack ? .07f + .2f * Math.Clamp(recoilDegrees / profile.HitRecoil - 1, 0, 1) : .07f);
        // Without the jolt before, a body that is struck by several at once would jump back and forth.
        return Jolt.Mix(Clock.Now - recoilAt < RecoilRise ? joltBefore : Jolt.None, full, share);
    }

    private void PlaceBody(float lean, float dip)
    {
        var shove = ShoveReach * (carriedShield ? ShieldShoveForward : swordGuard * ShoveForward);
        body!.PlaceLocally(
            bodyRestPosition - Vector3.UnitY * dip + jolt.Push + Vector3.UnitZ * shove,
            Rotations.About(Vector3.UnitY, turnLag.Degrees) * jolt.Rock * Rotations.About(Vector3.UnitX, lean) * bodyRestRotation);
    }

    private void BendBack(float share)
    {
        if (share <= 0) return;
        if (bones.Spine != null) bones.Spine.Rotation = jolt.Spine * bones.Spine.Rotation;
        if (profile.HitRecoil <= 0 || bones.SpineBase == null) return;
        TurnBone(bones.SpineBase, Vector3.UnitY, recoilDegrees * share * recoilAcross * HitTwist / profile.HitRecoil);
        if (bones.Head != null) bones.Head.Rotation = Quaternion.Slerp(Quaternion.Identity, jolt.Spine, .6f) * bones.Head.Rotation;
    }

    private void ApplyBreathing(float seconds)
    {
        breath = Smooth.Toward(breath, profile.Breath > 0 && Current == Action.None && !moving ? 1 : 0, 2 * seconds);
        if (breath <= 0) return;
        var depth = Smooth.Ease(breath) * profile.Breath;
        // A breath takes 3.4 seconds. The body also sways to the side, half as often.
        var phase = MathF.Tau * (Clock.Now + breathPhase);
        TurnBone(bones.Spine, Right, -(float)Math.Sin(phase / 3.4f) * depth);
        TurnBone(bones.SpineBase, Ahead, .8f * depth * (float)Math.Sin(phase / 6.8f));
    }

    /// <summary>Limits how far clips and blows bend the back.</summary>
    private void ClampBend(float seconds)
    {
        if (Current is Action.Dodge or Action.Death)
        {
            actionLimit = gaitLimit = 0;
            return;
        }
        var acts = Current != Action.None;
        actionLimit = Smooth.Toward(actionLimit, acts && profile.MaxBend > 0 ? 1 : 0, seconds / BendEase);
        gaitLimit = Smooth.Toward(gaitLimit, !acts && moving && profile.MaxGaitLean > 0 ? 1 : 0, seconds / BendEase);
        if (actionLimit + gaitLimit <= 0 || bones.SpineBase == null || bones.Hips == null || bones.Spine == null) return;
        Straighten(bones.SpineBase, (bones.Head.OrNull() ?? bones.Spine).Position - bones.Hips.Position);
        if (bones.Head == null) return;
        Straighten(bones.Spine, bones.Head.Position - bones.Spine.Position);
        if (headUpLocal != default) Turn(bones.Head, bones.Head.DirectionToWorld(headUpLocal), profile.MaxBend);

        void Straighten(Transform bone, Vector3 line) => Turn(bone, line, ActionLimit(line));

        void Turn(Transform bone, Vector3 line, float mostInAction)
        {
            var lean = Angles.Between(line, Transform.Up);
            TurnBone(
                bone, Vector3.Cross(line, Transform.Up),
                actionLimit * MathF.Max(lean - mostInAction, 0) + gaitLimit * MathF.Max(lean - profile.MaxGaitLean, 0));
        }
    }

    /// <summary>Returns how far the back may lean during an action: further to the side than forward.</summary>
    private float ActionLimit(Vector3 line)
    {
        if (profile.MaxBend >= profile.MaxSideBend) return profile.MaxBend;
        var flatLine = Ground.Flat(line);
        return Smooth.Mix(profile.MaxSideBend, profile.MaxBend, flatLine.Length() < .001f ? 1 : Vector3.Dot(flatLine.Unit(), Ahead));
    }

    /// <summary>Turns the body back for a sweeping blow, and with the blow to the other side.</summary>
    private void TwistSweep()
    {
        if (Current != Action.Heavy || profile.SweepTwist <= 0 || pose.State is null) return;
        var (clip, maxTwist) = (ClipTime, profile.SweepTwist);
        var twist = clip <= pose.Top ? maxTwist * Smooth.Ease(Smooth.Share(pose.Start, pose.Top, clip))
            : clip <= pose.Contact ? maxTwist * (1 - Smooth.Ease(Smooth.Share(pose.Top, pose.Contact, clip)))
            : -.6f * maxTwist * MathF.Sin(MathF.PI * Smooth.Share(pose.Contact, pose.End, clip));
        TurnBone(bones.SpineBase, Vector3.UnitY, twist);
    }

    /// <summary>How a blow moves a body.</summary>
    /// <param name="Rock">Turn of the whole body.</param>
    /// <param name="Spine">Turn of its back in the world.</param>
    /// <param name="Push">Metres by which it gives way.</param>
    /// <param name="Dip">Metres by which it sinks.</param>
    private readonly record struct Jolt(Quaternion Rock, Quaternion Spine, Vector3 Push, float Dip)
    {
        public static Jolt None { get; } = new(Quaternion.Identity, Quaternion.Identity, default, 0);

        public static Jolt Mix(Jolt from, Jolt to, float share) => new(
            Quaternion.Slerp(from.Rock, to.Rock, share), Quaternion.Slerp(from.Spine, to.Spine, share),
            Vector3.Lerp(from.Push, to.Push, share), float.Lerp(from.Dip, to.Dip, share));
    }
}
