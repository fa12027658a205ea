namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Metres that a push moves the body forward, with and without a shield.</summary>
    private const float ShieldShoveForward = .55f, ShoveForward = .28f;

    /// <summary>Degrees by which the back bends in a push, with and without a shield.</summary>
    private const float BashLean = 18, ShoveLean = 24;

    /// <summary>Degrees by which the back turns in a push without a shield.</summary>
    private const float ShoveTwist = 30;

    /// <summary>Metres from the arm to the shield that it holds.</summary>
    private const float ShieldStandoff = .06f;

    /// <summary>Directions of the limbs and the blade in each pose, seen from the body: right, up, forward.</summary>
    private static readonly Vector3
        SwordGuardUpperArm = new(.75f, -.35f, .55f), SwordGuardForeArm = new(.35f, .3f, .9f),
        SwordGuardBlade = new(-.97f, .05f, .25f), SabreGuardBlade = new(-.9f, .4f, .2f),
        ShoveUpperArm = new(.1f, -.2f, 1), ShoveForeArm = new(-.25f, .05f, 1), ShoveFreeArm = new(-.1f, -.1f, 1),
        BowGuardUpperArm = new(-.25f, -.55f, .8f), BowGuardForeArm = new(.35f, .55f, .75f),
        BowGuardRightUpper = new(.3f, -.6f, .75f), BowGuardRightFore = new(-.75f, .35f, .55f),
        ShoveUpperArmLeft = new(-.1f, -.15f, 1),
        ShieldUpperArm = new(-.35f, -.6f, .7f), ShieldForeArm = new(.95f, .1f, .2f),
        LowShieldUpperArm = new(-.3f, -.75f, .5f), LowShieldForeArm = new(.7f, .05f, .7f),
        BashUpperArm = new(-.1f, 0, 1), BashForeArm = new(.9f, .1f, .45f);

    private Transform? shield;
    private bool carriedShield;

    /// <summary>Weights with which the arms hold the shield, and guard, from 0 to 1.</summary>
    private float guard, swordGuard;

    /// <summary>Whether the body guards with its weapon held in front.</summary>
    public bool SwordGuard { get; set; }

    /// <param name="carried">Whether the shield stays low until the body guards, instead of always being up.</param>
    public void HoldShield(Transform? prop, bool carried)
    {
        if (bones.LeftForeArm == null || prop == null) return;
        prop.SetParent(bones.LeftForeArm, keepWorldPlace: false);
        prop.LocalScale /= MathF.Max(bones.LeftForeArm.Scale.X, 1e-4f);
        (shield, carriedShield, guard) = (prop, carried, 1);
    }

    private void HoldShieldArm(float seconds)
    {
        if (shield == null || bones.LeftForeArm == null || bones.LeftHand == null) return;
        guard = Current == Action.Death ? Smooth.Toward(guard, 0, seconds / .3f)
            : !carriedShield ? 1
            : Current == Action.Dodge ? Smooth.Toward(guard, 0, seconds / .1f)
            : Smooth.Toward(guard, 1, seconds / .15f);
        var (upper, fore) = (ShieldUpperArm, ShieldForeArm);
        if (carriedShield)
        {
            var (raised, bash) = (Smooth.Ease(swordGuard), ShoveReach);
            upper = Vector3.Lerp(Vector3.Lerp(LowShieldUpperArm, upper, raised), BashUpperArm, bash);
            fore = Vector3.Lerp(Vector3.Lerp(LowShieldForeArm, fore, raised), BashForeArm, bash);
        }
        AimArm(bones.LeftArm, bones.LeftForeArm, Direction(upper), guard);
        AimArm(bones.LeftForeArm, bones.LeftHand, Direction(fore), guard);
        var (elbow, arm) = (bones.LeftForeArm.Position, bones.LeftHand.Position - bones.LeftForeArm.Position);
        var facing = Current == Action.Death && carriedShield ? Vectors.Swing(Vector3.UnitY, Ahead, guard) : Ahead;
        facing = facing.Along(arm.Unit());
        facing = facing.Length() < .001f ? Ahead : facing.Unit();
        shield.Place(elbow + arm / 2 + facing * (SizeScale * ShieldStandoff), Rotations.Look(facing, arm));
    }

    private void HoldSwordGuard(float seconds)
    {
        var guards = SwordGuard && Current != Action.Death;
        swordGuard = Smooth.Toward(swordGuard, guards ? 1 : 0, seconds / (guards ? .07f : .15f));
        if (swordGuard <= 0 || carriedShield) return;
        var (weight, shove) = (Smooth.Ease(swordGuard), ShoveReach);
        if (profile.BowGuard)
        {
            AimArm(bones.LeftArm, bones.LeftForeArm, Direction(Vector3.Lerp(BowGuardUpperArm, ShoveUpperArmLeft, shove)), weight);
            AimArm(bones.LeftForeArm, bones.LeftHand, Direction(BowGuardForeArm), weight);
            AimArm(bones.RightArm, bones.RightForeArm, Direction(BowGuardRightUpper), weight);
            AimArm(bones.RightForeArm, bones.RightHand, Direction(BowGuardRightFore), weight);
            TurnBone(bones.Spine, Right, weight * shove * ShoveLean);
            return;
        }
        TurnBone(bones.Spine, Right, weight * shove * ShoveLean);
        TurnBone(bones.Spine, Vector3.UnitY, -weight * shove * ShoveTwist);
        AimArm(bones.LeftArm, bones.LeftHand, Direction(ShoveFreeArm), weight * shove);
        AimArm(bones.RightArm, bones.RightForeArm, Direction(Vector3.Lerp(SwordGuardUpperArm, ShoveUpperArm, shove)), weight);
        AimArm(bones.RightForeArm, bones.RightHand, Direction(Vector3.Lerp(SwordGuardForeArm, ShoveForeArm, shove)), weight);
        if (WeaponHand.OrNull() is { } hand)
            TurnTip(hand, WeaponTipLocal, Direction(profile.GuardsHigh ? SabreGuardBlade : SwordGuardBlade), weight);
    }
}
