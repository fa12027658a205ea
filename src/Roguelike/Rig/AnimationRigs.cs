namespace Roguelike.Rig;

/// <summary>The profiles of all kinds of body, which say how each is animated.</summary>
public static class AnimationRigs
{
    private static readonly Vector3 BodyHitArm = new(.45f, -.85f, -.15f);

    private static readonly DeathKeys HeroDeath = new("Death", Start: .46f, FallSeconds: .45f, Fallen: .62f, RestSeconds: 1.5f, Rest: .66f);

    private static readonly ActionPose BodyHit = Clip("Hit", start: .22f, top: 0, contact: .4f, end: .66f) with { EndFade = .2f, Overlay = true };

    public static readonly RigProfile
        Swordsman = new("Swordsman")
        {
            OverLegs = true, GuardsHigh = true,
            Gaits =
            [
                (Clip: "Swordsman_Walk_Loop", Natural: .9f, Blend: 1.2f), ("Swordsman_Jog_Fwd_Loop", 1.47f, 2),
                ("Swordsman_Sprint_Loop", 1.92f, 4),
            ],
            MaxCadence = 4.2f, OffHand = new(-.35f, -.55f, .75f), Death = HeroDeath, WeaponHand = "RightHand",
            MoveBlade = BladePaths.Carry, HitRecoil = 24, Breath = 1.6f, Pose = SwordsmanPose,
        },
        Bowman = new("Bowman")
        {
            OverLegs = true,
            Gaits = [("Bowman_Walk_Loop", .9f, 1.2f), ("Bowman_Archer_Run", 2.36f, 2.4f)], MaxCadence = 4.2f,
            BowGuard = true, HitRecoil = 24, Breath = 1.6f, Death = HeroDeath, AimYaw = 20, StanceYawAtStart = 36, StanceYaw = 60,
            Pose = BowmanPose,
        },
        Axeman = HeroLike("Axeman") with
        {
            Gaits = [("Axeman_Walk_Carry_Loop", .6f, 0)], MaxCadence = 3.4f, MoveBlade = BladePaths.AxeOnShoulder,
            IdleBlade = BladePaths.AxeLow, CarryUpperArm = new(.3f, -.75f, .6f), CarryForeArm = new(-.15f, .95f, -.2f),
            CockUpperArm = new(.8f, .25f, -.2f), CockForeArm = new(-.35f, .85f, -.2f), HitRecoil = 32, MaxBend = 25,
            MaxGaitLean = 12, MaxSideBend = 40, SweepTwist = 30, Pose = AxemanPose,
        },
        AbrekHero = HeroLike("AbrekHero") with
        {
            // Both edges of his dagger cut, and turning it to one of them would wring his wrist.
            LeadsWithEdge = false,
            ThrowArm = "RightArm", OffHand = new(-.35f, -.55f, .75f), MoveBlade = BladePaths.KinzhalMove,
            IdleBlade = BladePaths.KinzhalIdle, OffHandBlade = new(-.15f, -.25f, .95f),
            Death = new("Death", .513f, .4f, .62f, 1.4f, .66f), MaxBend = 35, MaxGaitLean = 15, Breath = 2.4f, Pose = AbrekPose,
        },
        Giant = GiantBody("Giant") with
        {
            HitArm = BodyHitArm, Pose = static action => action == RigAnimator.Action.Hit ? BodyHit : GiantPose(action),
        },
        Pkharmat = GiantBody("Pkharmat"),
        Seska = GiantBody("Seska") with { MaxCadence = 4.2f, Pose = SeskaPose },
        Thrall = new("Thrall")
        {
            Gaits = [("Thrall_Walk", 1.06f, .48f), ("Thrall_Run", 2.67f, 2.4f)], MaxCadence = 4.5f,
            SideHits = ["HitSide", "HitSideWire"], Death = new("Death", .3f, .6f, .56f, 1, .76f), HitArm = BodyHitArm,
            Pose = static action => action switch
            {
                RigAnimator.Action.Lunge => Clip("Lunge", .02f, .2f, .275f, .45f) with { Raise = .6f, EndFade = .3f },
                RigAnimator.Action.Hit => BodyHit,
                _ => new(),
            },
        },
        Kinsman = new("Kinsman")
        {
            Gaits = [("Kinsman_Walk", 1.03f, .48f), ("Kinsman_Run", 2.6f, 2.4f)], MaxCadence = 4.5f,
            Death = new("Death", .3f, .6f, .58f, 1, .75f), HitArm = BodyHitArm,
            Pose = static action => action switch
            {
                RigAnimator.Action.Light1 => Clip("Light1", .18f, 0, .29f, .42f) with { EndFade = .25f },
                RigAnimator.Action.Light2 => Clip("Light2", .2f, 0, .285f, .45f) with { EndFade = .25f },
                RigAnimator.Action.Hit => BodyHit,
                _ => new(),
            },
        },
        Slinger = new("Slinger")
        {
            Gaits = [("Slinger_Walk", 1.01f, 1.01f), ("Slinger_Run", 2.5f, 2.5f)], MaxCadence = 4.2f,
            Death = new("Death", .3f, .6f, .58f, 1, .75f), ThrowArm = "RightArm", HandRock = .3f,
            Pose = static action => action switch
            {
                RigAnimator.Action.Throw => Clip("Throw", .05f, .29f, .465f, .52f) with { Raise = .6f, EndFade = .3f },
                RigAnimator.Action.Hit => BodyHit,
                _ => new(),
            },
        };

    /// <summary>Returns the reaction to a hit from the side.</summary>
    public static ActionPose SideHit(string state) => Clip(state, .25f, 0, .45f, .72f) with { EndFade = .2f, Overlay = true };

    /// <summary>
    /// Returns an action by four times in its clip, from 0 to 1: where it begins, the top of the windup, the hit, and where it ends. The
    /// top is 0 for an action that runs evenly from its beginning to the hit.
    /// </summary>
    private static ActionPose Clip(string state, float start, float top, float contact, float end) =>
        new() { State = state, Start = start, Top = top, Contact = contact, End = end };

    private static RigProfile HeroLike(string rig) => new(rig)
    {
        OverLegs = true,
        Gaits = [($"{rig}_Walk_Loop", .9f, 1.2f), ($"{rig}_Jog_Fwd_Loop", 1.47f, 2), ($"{rig}_Sprint_Loop", 1.92f, 4)],
        MaxCadence = 4.2f, WeaponHand = "RightHand", MoveBlade = BladePaths.Carry, HitArm = BodyHitArm, Death = HeroDeath,
        HitRecoil = 24, Breath = 1.6f, Pose = SwordsmanPose,
    };

    private static RigProfile GiantBody(string rig) => new(rig)
    {
        BaseScale = 2.1f, Gaits = [($"{rig}_Walk", 1.86f, 1.86f)], MaxCadence = 2.4f, Death = new("Death", .33f, .9f, .58f, 1.25f, .75f),
        ThrowArm = "LeftArm", WeaponHand = "RightHand", HandRock = .85f, Pose = GiantPose,
    };

    private static ActionPose SwordsmanPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Light1 => Clip("Light1", start: .12f, top: .21f, contact: .255f, end: .37f) with
            { Raise = .75f, Swing = .06f, EndFade = .32f, Blade = BladePaths.Cleave },
        RigAnimator.Action.Light2 => Clip("Light2", .4f, .44f, .48f, .56f) with
            { Raise = .75f, Swing = .06f, EndFade = .32f, Blade = BladePaths.Backhand },
        RigAnimator.Action.Light3 => Clip("Light3", .68f, .78f, .85f, .88f) with
            { Raise = .75f, Swing = .07f, Follow = .2f, EndFade = .4f, Blade = BladePaths.Overhead },
        RigAnimator.Action.Heavy => Clip("Heavy", .15f, .66f, .85f, .88f) with
            { HoldDrift = .05f, Follow = .2f, EndFade = .4f, Blade = BladePaths.Overhead },
        RigAnimator.Action.Whirlwind => Clip("Whirlwind", .04f, 0, .29f, .74f),
        RigAnimator.Action.Dodge => Clip("Dodge", .08f, 0, .62f, .8f) with { Follow = .15f, StartFade = .05f, Blade = BladePaths.Tucked },
        RigAnimator.Action.Hit => Clip("Hit", .05f, 0, .3f, .7f) with
            { Overlay = true, UpperOnly = true, Blade = BladePaths.Flinch },
        _ => new(),
    };

    private static ActionPose AxemanPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Light1 => Axe("Light1", top: .455f, contact: .682f, end: .773f, BladePaths.AxeChop) with
            { Raise = 1, Swing = .12f, EndFade = .4f, StartFade = .35f },
        RigAnimator.Action.Light2 => Axe("Light2", .125f, .171f, .25f, BladePaths.AxeBackhand) with
            { Raise = 1, Swing = .1f, EndFade = .3f, Settle = 1, SettleSeconds = 1.1f },
        RigAnimator.Action.Light3 => Axe("Light3", .175f, .225f, .325f, BladePaths.AxeOverhead) with
            { Raise = .85f, Swing = .1f, EndFade = .3f, Settle = 1, SettleSeconds = .9f },
        RigAnimator.Action.Heavy => Axe("Heavy", .435f, .739f, .913f, BladePaths.AxeSweep) with
            { HoldDrift = .02f, Follow = .25f, EndFade = .45f, StartFade = .25f },
        _ => SwordsmanPose(action),
    };

    private static ActionPose Axe(string state, float top, float contact, float end, BladeKey[] blade) =>
        Clip(state, 0, top, contact, end) with { Overlay = true, UpperOnly = true, Blade = blade };

    private static ActionPose AbrekPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Light1 =>
            Kinzhal("Light1", start: .115f, top: 0, contact: .231f, end: .731f, BladePaths.KinzhalGuard, settleSeconds: .25f),
        RigAnimator.Action.Light2 => Kinzhal("Light2", .133f, 0, .25f, .833f, BladePaths.KinzhalCross, .2f),
        RigAnimator.Action.Light3 => Kinzhal("Light3", 0, .156f, .25f, .344f, BladePaths.KinzhalHook, .4f) with
            { Raise = .8f, Swing = .06f },
        RigAnimator.Action.Throw => Kinzhal("Throw", .032f, .258f, .339f, .55f, BladePaths.KinzhalThrow, .4f) with
            { Raise = .8f, Swing = .06f },
        RigAnimator.Action.Lunge => Kinzhal("Lunge", .147f, 0, .279f, .46f, BladePaths.KinzhalLunge, .5f),
        _ => SwordsmanPose(action),
    };

    private static ActionPose Kinzhal(
        string state, float start, float top, float contact, float end, BladeKey[] blade, float settleSeconds) =>
        Clip(state, start, top, contact, end) with
            { EndFade = .35f, Overlay = true, Blade = blade, Settle = 1, SettleSeconds = settleSeconds };

    private static ActionPose BowmanPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Dodge => Clip("Dodge", .08f, 0, .62f, .8f) with { Follow = .15f },
        RigAnimator.Action.Throw => Clip("Draw", 0, .379f, .517f, .69f) with
            { HoldDrift = .1f, Follow = .2f, EndFade = .5f, Overlay = true },
        RigAnimator.Action.Hit => Clip("Hit", .05f, 0, .3f, .7f) with { EndFade = .25f, Overlay = true, UpperOnly = true },
        _ => new(),
    };

    private static ActionPose GiantPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Slam => Slam("Slam", follow: .22f, endFade: .4f),
        RigAnimator.Action.Throw => Clip("Throw", .05f, .3f, .46f, .52f) with { Raise = .6f, Follow = .3f, EndFade = .4f },
        RigAnimator.Action.Heave => new() { Top = 1, Contact = 2, End = 3, Raise = .5f, Follow = .6f, Overlay = true },
        RigAnimator.Action.Roar => Clip("Roar", .02f, 0, .31f, .42f) with { EndFade = .3f },
        _ => new(),
    };

    private static ActionPose SeskaPose(RigAnimator.Action action) => action switch
    {
        RigAnimator.Action.Light1 => Slam("Slam", follow: .08f, endFade: .2f) with { Blade = BladePaths.SweepFromRight },
        RigAnimator.Action.Light2 => Slam("SlamLeft", .08f, .2f) with { Blade = BladePaths.SweepFromLeft },
        RigAnimator.Action.Heavy => Clip("Slam", .1f, .2f, .2f, .1f) with { Raise = 1, EndFade = .2f, Blade = BladePaths.GuardUp },
        RigAnimator.Action.Whirlwind => Clip("Roar", .02f, .2f, .24f, .3f) with { Raise = .6f, EndFade = .35f },
        RigAnimator.Action.Lunge => Slam("Slam", .1f, .25f) with { Blade = BladePaths.Thrust },
        _ => GiantPose(action),
    };

    private static ActionPose Slam(string state, float follow, float endFade) =>
        Clip(state, .1f, .28f, .335f, .36f) with { Raise = .6f, Follow = follow, EndFade = endFade };
}
