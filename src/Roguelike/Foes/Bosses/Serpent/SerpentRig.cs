using Content.Bodies.Serpent;

namespace Roguelike.Foes;

/// <summary>
/// Moves the bones of the fire serpent. The coil lies as it was modelled and ripples; the neck bends from its base to a head that
/// follows the target. Moves only set the properties here, such as the head's offset, the opening of the jaw and the point of a lunge.
/// </summary>
[Order(8000)]
public sealed class SerpentRig : Component
{
    /// <summary>Distances from the head's joint in units: to the jaw's hinge, and to the mouth, ahead and below.</summary>
    private const float Hinge = .1044f, MouthAhead = .261f, MouthBelow = .027f;

    private const int Spine = SerpentBody.Spine, Head = Spine, NeckBase = SerpentBody.NeckBase, NeckJoints = Head - NeckBase + 1;
    private const float StandHeight = .54f, StandForward = .46f, StoopHeight = .14f, HeadTurnSpeed = 140, CoilTurnBeyond = 55, CoilTurnSpeed = 28;

    private readonly Transform[] bones = new Transform[Spine + 1];
    private readonly Vector3[] modelled = new Vector3[Spine + 1], joints = new Vector3[Spine + 1], sides = new Vector3[Spine + 1];
    private readonly Vector3[] neck = new Vector3[NeckJoints];
    private readonly Quaternion[] modelledFrames = new Quaternion[Spine], frames = new Quaternion[Spine], rest = new Quaternion[Spine + 1];
    private readonly float[] neckShares = new float[NeckJoints];
    private Transform jaw = null!;
    private Quaternion headFrame, jawRest;
    private Vector3 lastNeckWay, front;
    private float neckLength, unit, yaw, yawSpeed, pitch, pitchSpeed, jawOpen, jawSpeed, heldYaw, heldPitch, ripple, stoop, stoopSpeed;
    private bool bound;

    /// <summary>Object that the head follows.</summary>
    public Transform? Target { get; set; }

    /// <summary>Offset of the head from its usual place in units: to the right, up and forward.</summary>
    public Vector3 HeadOffset { get; set; }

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

    public float RippleBoost { get; set; }

    public float TurnBoost { get; set; }

    public float TailFlick { get; set; }

    public Vector3 MouthPosition { get; private set; }

    /// <summary>Metres in a unit, the measure of all the serpent's parts.</summary>
    public float Unit => unit * Transform.Scale.X;

    /// <summary>Metres from the base of the neck that the mouth can reach.</summary>
    public float Reach => (neckLength + MouthAhead * unit) * Transform.Scale.X;

    public Vector3 NeckBasePosition => bound ? bones[NeckBase].Position : Transform.Position;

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
        Bind();
        bound = true;
        jawOpen = JawOpen;
    }

    protected override void OnLateUpdate()
    {
        if (!bound) return;
        var turned = Aim();
        var way = Vector3.Transform(front, Rotations.About(Vector3.UnitY, yaw));
        var right = Vector3.Cross(Vector3.UnitY, way);
        var look = Vector3.Transform(way, Rotations.About(right, pitch));
        var facing = Rotations.Look(look, Vector3.UnitY.Along(look));
        PoseCoil(turned);
        PoseNeck(way, right, facing);
        SerpentSpine.Frames(joints, Vector3.UnitY, frames);
        Pose(look, facing);
    }

    private void Bind()
    {
        var back = Quaternion.Conjugate(Transform.Rotation);
        for (var i = 0; i <= Spine; i++)
        {
            joints[i] = modelled[i] = Transform.PointToLocal(bones[i].Position);
            rest[i] = back * bones[i].Rotation;
        }
        var hinge = Transform.PointToLocal(jaw.Position) - modelled[Head];
        unit = hinge.Length() / Hinge;
        headFrame = Rotations.Look(hinge, Vector3.UnitY.Along(hinge.Unit()));
        rest[Head] = Quaternion.Conjugate(headFrame) * rest[Head];
        jawRest = jaw.LocalRotation;
        front = Ground.Flat(hinge).Unit();
        lastNeckWay = (modelled[Head] - modelled[Head - 1]).Unit();
        SerpentSpine.Frames(modelled, Vector3.UnitY, modelledFrames);
        for (var i = 0; i < Spine; i++) rest[i] = Quaternion.Conjugate(modelledFrames[i]) * rest[i];
        for (var i = 0; i <= Spine; i++)
            sides[i] = Vector3.Cross(Vector3.UnitY, modelled[Math.Min(i + 1, Spine)] - modelled[Math.Max(i - 1, 0)]).Unit();
        neckLength = SerpentSpine.Length(modelled.AsSpan(NeckBase));
        for (var i = 1; i < NeckJoints; i++)
            neckShares[i] = SerpentSpine.Length(modelled.AsSpan(NeckBase, i + 1)) / neckLength;
    }

    /// <summary>
    /// Turns the head toward the target, and the whole coil if the target stands too far to the side. Returns whether the coil turned.
    /// </summary>
    private bool Aim()
    {
        var goal = Target != null ? Transform.PointToLocal(Target.Position) : modelled[NeckBase] + 3 * front;
        var aim = Angles.Signed(front, Ground.Flat(goal - modelled[NeckBase]), Vector3.UnitY);
        var turns = Collapse < .001f && !HoldAim && Target != null && MathF.Abs(aim) > CoilTurnBeyond;
        if (turns)
        {
            var step = MathF.Sign(aim) * CoilTurnSpeed * Clock.Delta;
            Transform.Rotation = Rotations.About(Vector3.UnitY, step) * Transform.Rotation;
            (yaw, aim) = (yaw - step, aim - step);
        }
        // The head looks at the target's chest, not at his feet.
        var toGoal = goal + Vector3.UnitY * (1.2f / MathF.Max(Transform.Scale.X, .01f)) - joints[Head];
        var down = Math.Clamp(MathF.Atan2(-toGoal.Y, Ground.Flat(toGoal).Length()) * Angles.ToDegrees, -35, 60);
        if (HoldAim) (aim, down) = (heldYaw, heldPitch);
        else (heldYaw, heldPitch) = (aim = Math.Clamp(aim, -110, 110), down);
        var haste = 1 + TurnBoost;
        yaw = Smooth.FollowAngle(yaw, aim + YawOffset, ref yawSpeed, .12f / haste, Clock.Delta, haste * HeadTurnSpeed);
        var lifted = Smooth.Mix(down - PitchOffset, 25, Collapse);
        pitch = Smooth.FollowAngle(pitch, lifted, ref pitchSpeed, .1f / haste, Clock.Delta, haste * 300);
        return turns;
    }

    private void PoseCoil(bool turning)
    {
        ripple += Clock.Delta * (1.4f + 2.5f * RippleBoost + (turning ? 2 : 0));
        var swing = unit * (.006f + .012f * RippleBoost + (turning ? .006f : 0)) * (1 - .8f * Collapse);
        for (var i = 0; i <= NeckBase; i++)
        {
            var wave = swing * MathF.Sin(i * MathF.PI / NeckBase) * MathF.Sin(.9f * i - ripple);
            joints[i] = modelled[i] + sides[i] * (wave + .2f * TailFlick * unit * MathF.Max(0, 1 - i / 6f));
        }
    }

    private void PoseNeck(Vector3 way, Vector3 right, Quaternion facing)
    {
        var foot = joints[NeckBase];
        stoop = Smooth.Follow(stoop, Stoop, ref stoopSpeed, .2f, Clock.Delta);
        var stands = float.Lerp(StandHeight, StoopHeight, stoop);
        var bob = .012f * (1 - Collapse) * (float)Math.Sin(1.3f * Clock.Now);
        var head = foot + unit * (
            Vector3.UnitY * (stands + bob + HeadOffset.Y) + way * (StandForward + HeadOffset.Z) + right * HeadOffset.X);
        if (LungeWeight > 0)
        {
            var prey = Transform.PointToLocal(LungePoint);
            head = Vector3.Lerp(head, prey - (prey - head).Unit() * (MouthAhead * unit), MathF.Min(LungeWeight, 1));
        }
        var fallen = foot + unit * (.4f * way + .1f * right + .06f * Vector3.UnitY);
        head = Vector3.Lerp(head, fallen, Math.Clamp(Collapse, 0, 1));
        var leaves = Ground.Flat(modelled[NeckBase] - modelled[NeckBase - 1]).Unit();
        var arrives = Vector3.Transform(lastNeckWay, facing * Quaternion.Conjugate(headFrame));
        SerpentSpine.Lay(neckShares, neck, foot, leaves, head, arrives, neckLength);
        neck.AsSpan(1).CopyTo(joints.AsSpan(NeckBase + 1));
    }

    private void Pose(Vector3 look, Quaternion facing)
    {
        var here = Transform.Rotation;
        for (var i = 0; i < Spine; i++) bones[i].Place(Transform.PointToWorld(joints[i]), here * frames[i] * rest[i]);
        bones[Head].Place(Transform.PointToWorld(joints[Head]), here * facing * rest[Head]);
        jawOpen = Smooth.Follow(jawOpen, JawOpen, ref jawSpeed, .05f, Clock.Delta);
        jaw.LocalRotation = jawRest;
        var head = here * facing;
        jaw.Rotation = Rotations.About(Vector3.Transform(Vector3.UnitX, head), 42 * jawOpen - 28) * jaw.Rotation;
        MouthPosition = bones[Head].Position + Unit * (
            Vector3.Transform(look, here) * MouthAhead - Vector3.Transform(Vector3.UnitY, head) * MouthBelow);
    }
}
