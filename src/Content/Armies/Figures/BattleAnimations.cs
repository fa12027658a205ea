using Content.Armies.BakedPoses;
using Content.Clips;
using Content.Motion;
using Content.Rigging;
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
        Pass(0, AtWork), Key.Rest(.34f, AtWork with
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
        AnimationScripts.Cycle(FighterAct.Stand, Guard, body, rows: 18),
        GaitAt(FighterAct.Run, "Kinsman_Run", body, speed: 4.4f, seconds: .70f, Shield),
        GaitAt(FighterAct.Walk, "Kinsman_Walk", body, 1.9f, .92f, Shield),
        AnimationScripts.Blow(FighterAct.Strike, Shielded(Clip("Kinsman", "Light1")), Guard, body, seconds: 1.25f),
        AnimationScripts.Blow(FighterAct.Backhand, Shielded(Clip("Kinsman", "Light2")), Guard, body, 1.25f),
        AnimationScripts.Once(FighterAct.Flinch, Shielded(Clip("Kinsman", "Hit")), body, from: .22f, to: .66f, seconds: .42f, rows: 10),
        AnimationScripts.Fall(
            FighterAct.Fall, Clip("Kinsman", "Death"), body, (From: .30f, Lies: .58f, Rests: .75f), lieSeconds: .62f, restSeconds: 1.5f),
        AnimationScripts.Fall(FighterAct.Collapse, ShieldDown(Clip("Swordsman", "Death")), body, (.46f, .62f, .66f), .70f, 1.5f),
    ];

    public static AnimationScript[] Builder(Skeleton body) =>
    [
        AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Kinsman"]["Idle"], body, 40),
        GaitAt(FighterAct.Run, "Kinsman_Run", body, 4.2f, .72f),
        GaitAt(FighterAct.Walk, "Kinsman_Walk", body, 1.8f, .95f),
        AnimationScripts.Blow(FighterAct.Strike, Clip("Kinsman", "Light1"), Sway("Guard", AtWork, 2), body, seconds: 1.5f, weight: 1.2f),
        AnimationScripts.Cycle(FighterAct.Work, Hammering, body, 24),
        AnimationScripts.Once(FighterAct.Flinch, Clip("Kinsman", "Hit"), body, .22f, .66f, .45f, 10),
        AnimationScripts.Fall(FighterAct.Fall, Clip("Kinsman", "Death"), body, (.30f, .58f, .75f), .66f, 1.5f),
    ];

    public static AnimationScript[] Archer(Skeleton body) =>
    [
        AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Bowman"]["Idle"], body, 40),
        GaitAt(FighterAct.Run, "Bowman_Archer_Run", body, 4.4f, .74f),
        GaitAt(FighterAct.Walk, "Bowman_Walk_Loop", body, 1.9f, .95f),
        // The archer takes the next arrow right after a shot, and draws when the next shot is due. Each moment has its place in the
        // attack, its place in the clip, and the share of a guard, which shooting doesn't need.
        AnimationScripts.ByBeats(FighterAct.Shoot, Clip("Bowman", "Draw"), null, body, seconds: 1.9f, rows: 36,
            (0, .172f, 0), (.20f, .379f, 0), (.285f, .479f, 0), (AnimationScripts.HitShare, .517f, 0), (.36f, .56f, 0), (.50f, .69f, 0),
            (.501f, 0, 0), (.62f, .06f, 0), (.86f, .172f, 0), (1, .172f, 0)),
        AnimationScripts.Once(FighterAct.Flinch, Clip("Bowman", "Hit"), body, .05f, .70f, .45f, 10),
        AnimationScripts.Fall(FighterAct.Fall, Clip("Bowman", "Death"), body, (.46f, .62f, .66f), .55f, 1.4f),
    ];

    public static AnimationScript[] Thrall(Skeleton body) =>
    [
        AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Thrall"]["Idle"], body, 24),
        GaitAt(FighterAct.Run, "Thrall_Run", body, 4.2f, .66f),
        GaitAt(FighterAct.Walk, "Thrall_Walk", body, 1.7f, .80f),
        AnimationScripts.Blow(FighterAct.Strike, Clip("Thrall", "Lunge"), (KeyedClip)AllBodyClips.All["Thrall"]["Idle"], body, 1.3f),
        AnimationScripts.Once(FighterAct.Flinch, Clip("Thrall", "Hit"), body, .22f, .66f, .45f, 10),
        AnimationScripts.Fall(FighterAct.Fall, Clip("Thrall", "Death"), body, (.30f, .56f, .76f), .60f, 1.4f),
        AnimationScripts.Fall(FighterAct.Collapse, Clip("Slinger", "Death"), body, (.30f, .58f, .75f), .60f, 1.4f),
    ];

    public static AnimationScript[] Slinger(Skeleton body) =>
    [
        AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Slinger"]["Idle"], body, 24),
        GaitAt(FighterAct.Run, "Slinger_Run", body, 4.2f, .70f),
        GaitAt(FighterAct.Walk, "Slinger_Walk", body, 1.8f, .85f),
        AnimationScripts.ByBeats(FighterAct.Shoot, Clip("Slinger", "Throw"), null, body, 2.1f, 40,
            (0, .25f, 0), (.14f, .29f, 0), (AnimationScripts.HitShare, .465f, 0), (.42f, .52f, 0), (.58f, .52f, 0),
            (.581f, .05f, 0), (.70f, .11f, 0), (1, .25f, 0)),
        AnimationScripts.Once(FighterAct.Flinch, Clip("Slinger", "Hit"), body, .22f, .66f, .45f, 10),
        AnimationScripts.Fall(FighterAct.Fall, Clip("Slinger", "Death"), body, (.30f, .58f, .75f), .60f, 1.4f),
    ];

    public static AnimationScript[] Reaper(Skeleton body) =>
    [
        AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Axeman"]["Idle"], body, 40),
        GaitAt(FighterAct.Run, "Axeman_Walk_Carry_Loop", body, 3.8f, .92f),
        GaitAt(FighterAct.Walk, "Thrall_Walk", body, 1.9f, 1),
        AnimationScripts.Blow(FighterAct.Strike, Clip("Axeman", "Heavy"), (KeyedClip)AllBodyClips.All["Axeman"]["Idle"], body, 2.1f, 1.6f, 36),
        AnimationScripts.Once(FighterAct.Flinch, Clip("Axeman", "Hit"), body, .05f, .70f, .5f, 10),
        AnimationScripts.Fall(FighterAct.Fall, Clip("Axeman", "Death"), body, (.46f, .62f, .66f), .75f, 1.7f),
    ];

    public static AnimationScript[] Giant(Skeleton body)
    {
        var walk = (Gait)AllBodyClips.All["Giant"]["Giant_Walk"] with { BodyScale = 1, Speed = 2.3f, Seconds = 1.5f };
        return
        [
            AnimationScripts.Cycle(FighterAct.Stand, (KeyedClip)AllBodyClips.All["Giant"]["Idle"], body, 40),
            AnimationScripts.Cycle(FighterAct.Walk, walk, body, 30, walk.Speed),
            AnimationScripts.Blow(FighterAct.Strike, Clip("Giant", "Slam"), (KeyedClip)AllBodyClips.All["Giant"]["Idle"], body, 3, 1.7f, 40),
            AnimationScripts.Fall(FighterAct.Fall, Clip("Giant", "Death"), body, (.33f, .58f, .75f), 1, 2.1f, 36),
        ];
    }

    private static KeyedClip Clip(string rig, string name) => (KeyedClip)AllBodyClips.All[rig][name];

    /// <summary>Plays a gait of the roguelike at another speed.</summary>
    /// <param name="speed">Metres a second over the ground.</param>
    /// <param name="seconds">Seconds that two steps take.</param>
    /// <param name="shield">Where the left hand holds a shield, if it does. That arm then hardly swings.</param>
    private static AnimationScript GaitAt(FighterAct act, string name, Skeleton body, float speed, float seconds, HandPlace? shield = null)
    {
        var gait = AllBodyClips.All.Values.SelectMany(rig => rig.Clips).OfType<Gait>().First(clip => clip.Name == name);
        gait = gait with { Speed = speed, Seconds = seconds, SlowGait = null };
        if (shield is { } held) gait = gait with { Carriage = gait.Carriage with { LeftHand = held }, Arms = (6, gait.Arms.Right) };
        return AnimationScripts.Cycle(act, gait, body, rows: 20, speed);
    }

    /// <summary>Returns a clip in which the left hand holds a shield all the time.</summary>
    private static KeyedClip Shielded(KeyedClip clip) =>
        clip with { Keys = [.. clip.Keys.Select(key => key with { Stance = key.Stance with { LeftHand = Shield } })] };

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
