using Content.Bodies.Serpent;

namespace Roguelike.Foes;

/// <summary>
/// Moves the bones of the fire serpent. The coil lies as it was modelled and ripples; the neck bends from its base to a head that
/// follows the target. Moves only set the properties here, such as the head's offset, the opening of the jaw and the point of a lunge.
/// </summary>
[Order(8000)]
public sealed class SerpentRig : Component
{
    /// <summary>Units from the head's joint to the hinge of the jaw. The length of a unit is measured by it.</summary>
    private const float HingeDistance = .1044f;

    /// <summary>Units from the head's joint to the mouth, ahead and below.</summary>
    private const float MouthAhead = .261f, MouthBelow = .027f;

    /// <summary>Degrees that the jaw opens in all. The model has it open by <see cref="SerpentBody.JawDegrees"/>.</summary>
    private const float JawSwingDegrees = 42;

    /// <summary>
    /// Number of the spine's bones, which is also the index of the head that follows them; index of the neck's base; and number of joints
    /// from there to the head.
    /// </summary>
    private const int Spine = SerpentBody.Spine, Head = Spine, NeckBase = SerpentBody.NeckBase, NeckJoints = Head - NeckBase + 1;

    /// <summary>Units above and ahead of the neck's base at which the head usually stays.</summary>
    private const float StandHeight = .54f, StandForward = .46f;

    /// <summary>Units above the neck's base at which the head stays when it stoops.</summary>
    private const float StoopHeight = .14f;

    /// <summary>Metres that the mouth keeps from a point before which it stays.</summary>
    private const float MouthRoom = 1;

    /// <summary>Degrees a second at which the head and the coil turn.</summary>
    private const float HeadTurnSpeed = 140, CoilTurnSpeed = 28;

    /// <summary>Degrees to the side from which the coil turns after the target as well.</summary>
    private const float CoilTurnBeyond = 55;

    private readonly Transform[] bones = new Transform[Spine + 1];

    // Places and rotations are in the rig's own space. A frame is the rotation of the stretch between two joints; a bone's rest is its
    // rotation within that frame, as modelled.
    private readonly Vector3[] modelledJoints = new Vector3[Spine + 1], joints = new Vector3[Spine + 1], sides = new Vector3[Spine + 1];
    private readonly Vector3[] neckJoints = new Vector3[NeckJoints];
    private readonly Quaternion[] modelledFrames = new Quaternion[Spine], frames = new Quaternion[Spine], boneRests = new Quaternion[Spine + 1];
    private readonly float[] neckShares = new float[NeckJoints];
    private Transform jaw = null!;
    private Quaternion headFrame, jawRest;
    private Vector3 modelledNeckEnd, front;
    private float neckLength, unit, yaw, yawSpeed, pitch, pitchSpeed, heldYaw, heldPitch, ripple;
    private Eased jawOpen, stoop;
    private bool bound;

    /// <summary>Object that the head follows.</summary>
    public Transform? Target { get; set; }

    /// <summary>Place in the world that the head follows instead of the target.</summary>
    public Vector3? AimPoint { get; set; }

    /// <summary>Offset of the head from its usual place in units: to the right, up and forward.</summary>
    public Vector3 HeadOffset { get; set; }

    /// <summary>Degrees by which the head is turned to the side.</summary>
    public float YawOffset { get; set; }

    /// <summary>Degrees by which the head is raised.</summary>
    public float PitchOffset { get; set; }

    /// <summary>Opening of the jaw: 0 is shut, 1 wide open.</summary>
    public float JawOpen { get; set; } = .35f;

    /// <summary>Whether the head keeps its last direction.</summary>
    public bool HoldAim { get; set; }

    /// <summary>Point at which the mouth lunges. <see cref="LungeWeight"/> is the share of the way that it covers.</summary>
    public Vector3 LungePoint { get; set; }

    public float LungeWeight { get; set; }

    /// <summary>How far the neck has fallen; at 1 it lies on the coil.</summary>
    public float Collapse { get; set; }

    /// <summary>How far the head is lowered; at 1 a blade can reach it.</summary>
    public float Stoop { get; set; }

    /// <summary>How much more the coil ripples than usual; 0 at rest.</summary>
    public float RippleBoost { get; set; }

    /// <summary>How much faster the head turns than usual; at 1 it is twice as fast.</summary>
    public float TurnBoost { get; set; }

    /// <summary>How far the tail is swung to the side, below 0 to the other one.</summary>
    public float TailFlick { get; set; }

    public Vector3 MouthPosition { get; private set; }

    /// <summary>Metres in a unit, the measure of all the serpent's parts.</summary>
    public float Unit => unit * Transform.Scale.X;

    /// <summary>Metres from the base of the neck that the mouth can reach.</summary>
    public float Reach => (neckLength + MouthAhead * unit) * Transform.Scale.X;

    public Vector3 NeckBasePosition => bound ? bones[NeckBase].Position : Transform.Position;

    /// <summary>
    /// Returns the greatest forward part of <see cref="HeadOffset"/> with which the mouth stays before a point on the ground instead of
    /// beyond it.
    /// </summary>
    public float ForwardBefore(Vector3 point) => (Ground.Distance(NeckBasePosition, point) - MouthRoom) / Unit - StandForward - .8f * MouthAhead;

    /// <summary>The bone of its weak spot.</summary>
    public Transform? Throat => bound ? bones[Head] : null;

    protected override void OnCreate()
    {
        for (var i = 0; i <= Spine; i++)
        {
            var bone = Transform.Descendant(i == Head ? "Head" : $"Spine{i:00}");
            if (bone != null) bones[i] = bone;
        }
        var hinge = Transform.Descendant("Jaw");
        if (hinge == null || bones.Contains(null))
        {
            Log.Error($"[SerpentRig] {Name}: the Spine00..19/Head/Jaw chain is incomplete");
            Enabled = false;
            return;
        }
        jaw = hinge;
        MeasureModel();
        bound = true;
        jawOpen = JawOpen;
    }

    protected override void OnLateUpdate()
    {
        if (!bound) return;
        var turnsCoil = Aim();
        var forward = Vector3.Transform(front, Rotations.About(Vector3.UnitY, yaw));
        var right = Vector3.Cross(Vector3.UnitY, forward);
        var headDirection = Vector3.Transform(forward, Rotations.About(right, pitch));
        var facing = Rotations.Look(headDirection, Vector3.UnitY.Along(headDirection));
        PoseCoil(turnsCoil);
        PoseNeck(forward, right, facing);
        SerpentSpine.Frames(joints, Vector3.UnitY, frames);
        PlaceBones(headDirection, facing);
    }

    private void MeasureModel()
    {
        var toLocal = Quaternion.Conjugate(Transform.Rotation);
        for (var i = 0; i <= Spine; i++)
        {
            joints[i] = modelledJoints[i] = Transform.PointToLocal(bones[i].Position);
            boneRests[i] = toLocal * bones[i].Rotation;
        }
        var hinge = Transform.PointToLocal(jaw.Position) - modelledJoints[Head];
        unit = hinge.Length() / HingeDistance;
        headFrame = Rotations.Look(hinge, Vector3.UnitY.Along(hinge.Unit()));
        boneRests[Head] = Quaternion.Conjugate(headFrame) * boneRests[Head];
        jawRest = jaw.LocalRotation;
        front = Ground.Flat(hinge).Unit();
        modelledNeckEnd = (modelledJoints[Head] - modelledJoints[Head - 1]).Unit();
        SerpentSpine.Frames(modelledJoints, Vector3.UnitY, modelledFrames);
        for (var i = 0; i < Spine; i++) boneRests[i] = Quaternion.Conjugate(modelledFrames[i]) * boneRests[i];
        for (var i = 0; i <= Spine; i++)
            sides[i] = Vector3.Cross(Vector3.UnitY, modelledJoints[Math.Min(i + 1, Spine)] - modelledJoints[Math.Max(i - 1, 0)]).Unit();
        neckLength = SerpentSpine.Length(modelledJoints.AsSpan(NeckBase));
        for (var i = 1; i < NeckJoints; i++)
            neckShares[i] = SerpentSpine.Length(modelledJoints.AsSpan(NeckBase, i + 1)) / neckLength;
    }

    /// <summary>
    /// Turns the head toward the target, and the whole coil if the target stands too far to the side. Returns whether the coil turned.
    /// </summary>
    private bool Aim()
    {
        var target = Target != null ? Transform.PointToLocal(AimPoint ?? Target.Position) : modelledJoints[NeckBase] + 3 * front;
        var targetYaw = Angles.Signed(front, Ground.Flat(target - modelledJoints[NeckBase]), Vector3.UnitY);
        var turnsCoil = Collapse < .001f && !HoldAim && Target != null && MathF.Abs(targetYaw) > CoilTurnBeyond;
        if (turnsCoil)
        {
            var step = MathF.Sign(targetYaw) * CoilTurnSpeed * Clock.Delta;
            Transform.Rotation = Rotations.About(Vector3.UnitY, step) * Transform.Rotation;
            (yaw, targetYaw) = (yaw - step, targetYaw - step);
        }
        // The head looks at the target's chest, not at his feet.
        var toChest = target + Vector3.UnitY * (1.2f / MathF.Max(Transform.Scale.X, .01f)) - joints[Head];
        var targetPitch = Math.Clamp(MathF.Atan2(-toChest.Y, Ground.Flat(toChest).Length()) * Angles.ToDegrees, -35, 60);
        if (HoldAim) (targetYaw, targetPitch) = (heldYaw, heldPitch);
        else
        {
            targetYaw = Math.Clamp(targetYaw, -110, 110);
            (heldYaw, heldPitch) = (targetYaw, targetPitch);
        }
        var haste = 1 + TurnBoost;
        yaw = Smooth.FollowAngle(yaw, targetYaw + YawOffset, ref yawSpeed, .12f / haste, Clock.Delta, haste * HeadTurnSpeed);
        var wantedPitch = Smooth.Mix(targetPitch - PitchOffset, 25, Collapse);
        pitch = Smooth.FollowAngle(pitch, wantedPitch, ref pitchSpeed, .1f / haste, Clock.Delta, haste * 300);
        return turnsCoil;
    }

    private void PoseCoil(bool turning)
    {
        ripple += Clock.Delta * (1.4f + 2.5f * RippleBoost + (turning ? 2 : 0));
        var swing = unit * (.006f + .012f * RippleBoost + (turning ? .006f : 0)) * (1 - .8f * Collapse);
        for (var i = 0; i <= NeckBase; i++)
        {
            var wave = swing * MathF.Sin(i * MathF.PI / NeckBase) * MathF.Sin(.9f * i - ripple);
            joints[i] = modelledJoints[i] + sides[i] * (wave + .2f * TailFlick * unit * MathF.Max(0, 1 - i / 6f));
        }
    }

    private void PoseNeck(Vector3 forward, Vector3 right, Quaternion facing)
    {
        var neckBase = joints[NeckBase];
        stoop.Follow(Stoop, .2f, Clock.Delta);
        var height = float.Lerp(StandHeight, StoopHeight, stoop);
        var bob = .012f * (1 - Collapse) * (float)Math.Sin(1.3f * Clock.Now);
        var head = neckBase + unit * (
            Vector3.UnitY * (height + bob + HeadOffset.Y) + forward * (StandForward + HeadOffset.Z) + right * HeadOffset.X);
        if (LungeWeight > 0)
        {
            var prey = Transform.PointToLocal(LungePoint);
            head = Vector3.Lerp(head, prey - (prey - head).Unit() * (MouthAhead * unit), MathF.Min(LungeWeight, 1));
        }
        var fallen = neckBase + unit * (.4f * forward + .1f * right + .06f * Vector3.UnitY);
        head = Vector3.Lerp(head, fallen, Math.Clamp(Collapse, 0, 1));
        var startDirection = Ground.Flat(modelledJoints[NeckBase] - modelledJoints[NeckBase - 1]).Unit();
        var endDirection = Vector3.Transform(modelledNeckEnd, facing * Quaternion.Conjugate(headFrame));
        SerpentSpine.Lay(neckShares, neckJoints, neckBase, startDirection, head, endDirection, neckLength);
        neckJoints.AsSpan(1).CopyTo(joints.AsSpan(NeckBase + 1));
    }

    private void PlaceBones(Vector3 headDirection, Quaternion facing)
    {
        var ownRotation = Transform.Rotation;
        for (var i = 0; i < Spine; i++) bones[i].Place(Transform.PointToWorld(joints[i]), ownRotation * frames[i] * boneRests[i]);
        bones[Head].Place(Transform.PointToWorld(joints[Head]), ownRotation * facing * boneRests[Head]);
        jawOpen.Follow(JawOpen, .05f, Clock.Delta);
        jaw.LocalRotation = jawRest;
        var headRotation = ownRotation * facing;
        var jawDegrees = JawSwingDegrees * jawOpen - SerpentBody.JawDegrees;
        jaw.Rotation = Rotations.About(Vector3.Transform(Vector3.UnitX, headRotation), jawDegrees) * jaw.Rotation;
        MouthPosition = bones[Head].Position + Unit * (
            Vector3.Transform(headDirection, ownRotation) * MouthAhead - Vector3.Transform(Vector3.UnitY, headRotation) * MouthBelow);
    }
}
