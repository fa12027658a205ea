using Content.Armies.BakedPoses;
using Content.Clips;
using Content.Motion;
using Content.Rigging;
using static Content.Armies.BakedPoses.AnimationScripts;
using static Content.Motion.Key;

namespace Content.Armies.Figures;

/// <summary>
/// The animations of each kind of fighter in a battle: clips of the roguelike's kinsmen and foes at the pace of an army, and a few that
/// only an army needs. <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class BattleAnimations
{
    /// <summary>Where the left hand of a swordsman holds his shield.</summary>
    private static readonly HandPlace Shield = new HandPlace(.30f, -.46f, .80f, extent: .62f).Bent(-1, -.5f, .1f);

    /// <summary>The same while he strikes or is struck. He leans forward then, and his chin would go through a shield held as high.</summary>
    private static readonly HandPlace LoweredShield = new HandPlace(-.20f, -.70f, .75f, .80f).Bent(-1, -.5f, -.3f);

    private static readonly Stance OnGuard = new()
    {
        Hips = new(0, -.09f, 0), HipsTurn = new(2, 24, 0), Back = new(8, -8, 0), Look = new(2, 0, 0),
        LeftFoot = new(X: -.17f, Z: .18f, Yaw: -6), RightFoot = new(.18f, -.19f, 44),
        RightHand = new HandPlace(.62f, -.12f, .30f, .66f).Pointing(.05f, .92f, .34f).Cutting(0, -.35f, .93f), LeftHand = Shield,
    };

    /// <summary>A builder who works at a wall: his left hand steadies what the right one drives in.</summary>
    private static readonly Stance AtWork = new()
    {
        Hips = new(0, -.10f, .02f), HipsTurn = new(8, 20, 0), Back = new(18, -8, 0), Look = new(22, 0, 0),
        LeftFoot = new(-.16f, .20f, -6), RightFoot = new(.18f, -.16f, 40),
        RightHand = new HandPlace(.25f, -.30f, .90f, .86f).Pointing(0, .35f, .93f).Cutting(0, -.93f, .35f),
        LeftHand = new HandPlace(-.05f, -.55f, .80f, .82f),
    };

    private static readonly KeyedClip Guard = Sway("Guard", OnGuard, seconds: 1.9f);

    private static readonly KeyedClip Hammering = new("Toil", Seconds: 1.15f, Loops: true, Lead: .02f,
        Pass(0, AtWork), Rest(.34f, AtWork with
        {
            Hips = new(.02f, -.05f, -.04f), HipsTurn = new(-2, 34, 0), Back = new(-8, 10, -4), Look = new(18, 0, 0),
            RightHand = new HandPlace(.55f, .80f, .10f, .78f).Pointing(.15f, .55f, -.80f).Cutting(0, .8f, .55f).Bent(1, .2f, 0),
        }),
        Contact(.56f, AtWork with
        {
            Hips = new(-.01f, -.14f, .06f), HipsTurn = new(12, 6, 0), Back = new(30, -12, 2), Look = new(26, 0, 0),
            RightHand = new HandPlace(.06f, -.42f, .90f, .95f).Pointing(-.05f, -.12f, .99f).Cutting(0, -.99f, -.12f),
        }, Flow.Crash),
        Pass(.66f, AtWork with
        {
            Back = new(26, -12, 2), RightHand = new HandPlace(.08f, -.32f, .92f, .90f).Pointing(0, .10f, .99f).Cutting(0, -.99f, .1f),
        }),
        Pass(1, AtWork));

    public static AnimationScript[] Swordsman(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Guard, body, rows: 18),
        GaitAt(FighterAct.Run, "Kinsman_Run", body, speed: 4.4f, seconds: .70f, Shield),
        GaitAt(FighterAct.Walk, "Kinsman_Walk", body, speed: 1.9f, seconds: .92f, Shield),
        Blow(FighterAct.Strike, Shielded(Clip("Kinsman", "Light1")), Guard, body, seconds: 1.25f),
        Blow(FighterAct.Backhand, Shielded(Clip("Kinsman", "Light2")), Guard, body, seconds: 1.25f),
        Flinch(Shielded(Clip("Kinsman", "Hit")), body, seconds: .42f),
        Fall(FighterAct.Fall, Clip("Kinsman", "Death"), body, lieSeconds: .62f, restSeconds: 1.5f),
        Fall(FighterAct.Collapse, ShieldDown(Clip("Swordsman", "Death")), body, lieSeconds: .70f, restSeconds: 1.5f),
    ];

    public static AnimationScript[] Builder(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Kinsman", "Idle"), body, rows: 40),
        GaitAt(FighterAct.Run, "Kinsman_Run", body, speed: 4.2f, seconds: .72f),
        GaitAt(FighterAct.Walk, "Kinsman_Walk", body, speed: 1.8f, seconds: .95f),
        Blow(FighterAct.Strike, Clip("Kinsman", "Light1"), Sway("Guard", AtWork, 2), body, seconds: 1.5f, weight: 1.2f),
        Cycle(FighterAct.Work, Hammering, body, rows: 24),
        Flinch(Clip("Kinsman", "Hit"), body, seconds: .45f),
        Fall(FighterAct.Fall, Clip("Kinsman", "Death"), body, lieSeconds: .66f, restSeconds: 1.5f),
    ];

    public static AnimationScript[] Archer(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Bowman", "Idle"), body, rows: 40),
        GaitAt(FighterAct.Run, "Bowman_Archer_Run", body, speed: 4.4f, seconds: .74f),
        GaitAt(FighterAct.Walk, "Bowman_Walk_Loop", body, speed: 1.9f, seconds: .95f),
        // The archer takes the next arrow right after a shot, and draws when the next shot is due.
        Shot(Clip("Bowman", "Draw"), body, seconds: 1.9f, rows: 36,
            (At: 0, Clip: .172f), (.20f, .379f), (.285f, .479f), (HitShare, .517f), (.36f, .56f), (.50f, .69f),
            (.501f, 0), (.62f, .06f), (.86f, .172f), (1, .172f)),
        Flinch(Clip("Bowman", "Hit"), body, seconds: .45f),
        Fall(FighterAct.Fall, Clip("Bowman", "Death"), body, lieSeconds: .55f, restSeconds: 1.4f),
    ];

    public static AnimationScript[] Thrall(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Thrall", "Idle"), body, rows: 24),
        GaitAt(FighterAct.Run, "Thrall_Run", body, speed: 4.2f, seconds: .66f),
        GaitAt(FighterAct.Walk, "Thrall_Walk", body, speed: 1.7f, seconds: .80f),
        Blow(FighterAct.Strike, Clip("Thrall", "Lunge"), Clip("Thrall", "Idle"), body, seconds: 1.3f),
        Flinch(Clip("Thrall", "Hit"), body, seconds: .45f),
        Fall(FighterAct.Fall, Clip("Thrall", "Death"), body, lieSeconds: .60f, restSeconds: 1.4f),
        Fall(FighterAct.Collapse, Clip("Slinger", "Death"), body, lieSeconds: .60f, restSeconds: 1.4f),
    ];

    public static AnimationScript[] Slinger(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Slinger", "Idle"), body, rows: 24),
        GaitAt(FighterAct.Run, "Slinger_Run", body, speed: 4.2f, seconds: .70f),
        GaitAt(FighterAct.Walk, "Slinger_Walk", body, speed: 1.8f, seconds: .85f),
        Shot(Clip("Slinger", "Throw"), body, seconds: 2.1f, rows: 40,
            (At: 0, Clip: .25f), (.14f, .29f), (HitShare, .465f), (.42f, .52f), (.58f, .52f), (.581f, .05f), (.70f, .11f), (1, .25f)),
        Flinch(Clip("Slinger", "Hit"), body, seconds: .45f),
        Fall(FighterAct.Fall, Clip("Slinger", "Death"), body, lieSeconds: .60f, restSeconds: 1.4f),
    ];

    public static AnimationScript[] Reaper(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Axeman", "Idle"), body, rows: 40),
        GaitAt(FighterAct.Run, "Axeman_Walk_Carry_Loop", body, speed: 3.8f, seconds: .92f),
        GaitAt(FighterAct.Walk, "Thrall_Walk", body, speed: 1.9f, seconds: 1),
        Blow(FighterAct.Strike, Clip("Axeman", "Heavy"), Clip("Axeman", "Idle"), body, seconds: 2.1f, weight: 1.6f, rows: 36),
        Flinch(Clip("Axeman", "Hit"), body, seconds: .5f),
        Fall(FighterAct.Fall, Clip("Axeman", "Death"), body, lieSeconds: .75f, restSeconds: 1.7f),
    ];

    public static AnimationScript[] Giant(Skeleton body) =>
    [
        Cycle(FighterAct.Stand, Clip("Giant", "Idle"), body, rows: 40),
        GaitAt(FighterAct.Walk, "Giant_Walk", body, speed: 2.3f, seconds: 1.5f, rows: 30),
        Blow(FighterAct.Strike, Clip("Giant", "Slam"), Clip("Giant", "Idle"), body, seconds: 3, weight: 1.7f, rows: 40),
        Fall(FighterAct.Fall, Clip("Giant", "Death"), body, lieSeconds: 1, restSeconds: 2.1f, rows: 36),
    ];

    private static KeyedClip Clip(string rig, string name) => (KeyedClip)AllBodyClips.All[rig][name];

    /// <summary>Plays a gait of the roguelike at another speed.</summary>
    /// <param name="speed">Metres a second over the ground.</param>
    /// <param name="seconds">Seconds that two steps take.</param>
    /// <param name="shield">Where the left hand holds a shield, if it does. That arm then hardly swings.</param>
    private static AnimationScript GaitAt(
        FighterAct act, string name, Skeleton body, float speed, float seconds, HandPlace? shield = null, int rows = 20)
    {
        var gait = AllBodyClips.All.Values.SelectMany(rig => rig.Clips).OfType<Gait>().First(clip => clip.Name == name);
        gait = gait with { BodyScale = 1, Speed = speed, Seconds = seconds, SlowGait = null };
        if (shield is { } held) gait = gait with { Carriage = gait.Carriage with { LeftHand = held }, Arms = (6, gait.Arms.Right) };
        return Cycle(act, gait, body, rows, speed);
    }

    /// <summary>Returns a clip in which the left hand holds a shield all the time.</summary>
    private static KeyedClip Shielded(KeyedClip clip) =>
        clip with { Keys = [.. clip.Keys.Select(key => key with { Stance = key.Stance with { LeftHand = LoweredShield } })] };

    /// <summary>Lets the shield of a fighter who falls on his face lie flat, not on its edge.</summary>
    private static KeyedClip ShieldDown(KeyedClip clip) => clip with
    {
        Keys = [.. clip.Keys.Select(static key => key.Beat is not (Beat.Contact or Beat.End) ? key
            : key with { Stance = key.Stance with { LeftHand = new HandPlace(-.75f, -.4f, .05f, .9f).Bent(0, -1, 0) } })],
    };

    /// <summary>Waits for an opening: a breath, and the weight on one foot and then on the other.</summary>
    private static KeyedClip Sway(string name, Stance stance, float seconds) => new(name, seconds, true, 0,
        Pass(0, stance), Pass(.25f, stance.Moved(new(.025f, .012f, .01f), new(0, 3, 0), new(-3, -3, 0), new(0, 4, 0))),
        Pass(.5f, stance.Moved(new(0, -.012f, 0), back: new(2, 0, 0))),
        Pass(.75f, stance.Moved(new(-.025f, .012f, -.01f), new(0, -3, 0), new(-3, 3, 0), new(0, -4, 0))),
        Pass(1, stance));
}
