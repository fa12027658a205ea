using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the hero with the bow: tall, unhurried, and motionless while he aims. Moments are shares of a clip; <see cref="Stance"/>
/// explains the numbers of a pose.
/// </summary>
public static class Bowman
{
    private static readonly Stance Ready = new()
    {
        Hips = new(-.01f, -.035f, 0), HipsTurn = new(0, 26, 0), Back = new(0, -14, 0),
        LeftFoot = new(X: -.13f, Z: .15f, Yaw: -4), RightFoot = new(.14f, -.16f, 46),
        LeftHand = new HandPlace(-.28f, -.88f, .38f, extent: .90f).Pointing(-.15f, .62f, .78f).Cutting(.1f, -.75f, .6f),
        RightHand = new HandPlace(.30f, -.92f, .18f, .90f),
    };

    /// <summary>The game turns the trunk 20° to the right while he aims, so the arrow points straight ahead only in the game.</summary>
    private static readonly Stance Drawn = new()
    {
        Hips = new(.02f, -.045f, -.02f), HipsTurn = new(0, 58, 0), Back = new(-3, 2, 3), Look = new(0, -20, 0),
        LeftFoot = new(-.08f, .20f, 16), RightFoot = new(.12f, -.22f, 82),
        LeftHand = new HandPlace(-.10f, .08f, .97f, .98f).Pointing(0, 1, -.05f).Cutting(-.34f, 0, .94f),
        RightHand = new HandPlace(.27f, .46f, .85f, .36f).Bent(.9f, .25f, -.4f),
    };

    private static readonly Stance Nocked = Ready with
    {
        HipsTurn = new(0, 40, 0), Back = new(8, -22, 0), Look = new(10, -8, 0),
        LeftFoot = new(-.11f, .18f, 4), RightFoot = new(.13f, -.18f, 62),
        LeftHand = new HandPlace(-.18f, -.42f, .90f, .80f).Pointing(-.45f, .85f, .25f).Cutting(-.1f, -.25f, .95f),
        RightHand = new(-.50f, -.50f, .72f, .66f),
    };

    private static readonly Stance RunCarriage = new()
    {
        Hips = new(0, -.07f, .03f), HipsTurn = new(8, 0, 0), Back = new(12, 0, 0), Look = new(2, 0, 0),
        LeftHand = new HandPlace(-.40f, -.80f, .25f, .80f).Pointing(-.10f, .25f, .96f).Cutting(.1f, -.95f, .25f)
            .Bent(-.8f, -.3f, -.7f),
        RightHand = new HandPlace(.26f, -.84f, .20f, .70f).Bent(.4f, -.5f, -1),
    };

    public static readonly BodyClips Rig = new("Bowman",
        Moves.Stand(Ready, seconds: 6, depth: .9f, restless: 1.2f),
        new Gait("Bowman_Walk_Loop", Speed: .9f, Seconds: 1.3f)
        {
            Arms = (12, 24),
            Carriage = new()
            {
                Hips = new(0, -.04f, 0), HipsTurn = new(1, 0, 0), Back = new(1, 0, 0),
                LeftHand = new HandPlace(-.36f, -.86f, .25f, .88f).Pointing(-.10f, .30f, .94f).Cutting(.1f, -.95f, .3f),
                RightHand = new(.30f, -.92f, .10f, .92f),
            },
        },
        new Gait("Bowman_Archer_Run", Speed: 2.36f, Seconds: 1.3f)
        {
            ContactShare = .30f, FootOffset = -.06f, Lift = .40f, Sole = (-4, 64), Weight = (-.035f, .01f), Hips = (11, 4),
            Shoulders = (16, 3),
            Arms = (22, 54), Carriage = RunCarriage,
        },
        new KeyedClip("Draw", Seconds: 1, Loops: false, Lead: .012f,
            Start(0, Ready),
            Pass(.045f, Ready with { HipsTurn = new(0, 30, 0), RightHand = new(.90f, -.10f, .05f, .78f) }),
            Pass(.085f, Ready with
            {
                HipsTurn = new(0, 34, 0), Back = new(-4, -8, -4), Look = new(4, -4, 0),
                LeftHand = new HandPlace(-.25f, -.62f, .72f, .84f).Pointing(-.40f, .80f, .45f).Cutting(0, -.5f, .85f),
                RightHand = new HandPlace(.24f, .62f, -.42f, .62f).Pointing(0, -.7f, -.6f).Bent(1, .6f, .1f),
            }),
            Pass(.125f, Nocked with
            {
                HipsTurn = new(0, 38, 0), Back = new(2, -14, -3), Look = new(6, -6, 0),
                RightHand = new HandPlace(.20f, .42f, .62f, .62f).Bent(1, .2f, -.1f),
            }),
            Rest(.172f, Nocked),
            Pass(.26f, Drawn with
            {
                HipsTurn = new(0, 50, 0), Back = new(-2, -6, 1),
                LeftHand = new HandPlace(-.24f, .16f, .95f, .93f).Pointing(-.1f, 1, -.05f).Cutting(-.34f, 0, .94f),
                RightHand = new HandPlace(-.25f, .20f, .92f, .62f).Bent(1, .1f, -.3f),
            }),
            Top(.379f, Drawn),
            Rest(.479f, Drawn.Moved(new(.004f, -.006f, -.008f), back: new(-2, 2, 1))),
            Contact(.517f, Drawn.Moved(new(.004f, -.004f, -.006f), back: new(-1, 2, 1)), Flow.Rest),
            Pass(.538f, Drawn with
            {
                Hips = new(.01f, -.042f, 0), Back = new(-4, 6, 4),
                RightHand = new HandPlace(.55f, .42f, .50f, .42f).Bent(.5f, .1f, -.9f),
            }),
            Pass(.56f, Drawn with
            {
                Hips = new(.01f, -.04f, 0), Back = new(-6, 8, 4),
                LeftHand = new HandPlace(-.30f, .02f, .95f, .99f).Pointing(.10f, .95f, .30f).Cutting(-.34f, -.25f, .90f),
                RightHand = new HandPlace(.62f, .22f, -.25f, .78f).Pointing(.2f, .5f, .8f).Bent(.8f, -.3f, -.6f),
            }),
            End(.69f, Ready)),
        Moves.Roll(Ready),
        Moves.Flinch("Hit", Ready, (Start: .05f, Contact: .30f, End: .70f), back: new(-30, -22, -10)),
        new KeyedClip("Death", 1, false, 0,
            Start(.46f, Ready.Moved(new(0, -.04f, -.06f), new(-8, 0, 0), new(-22, -12, -8), new(-24, -14, -8)) with
            {
                RightHand = new(.10f, -.25f, .55f, .50f),
            }),
            Pass(.52f, Ready with
            {
                Tumble = new(0, 30, 0), Hips = new(0, -.22f, -.10f), HipsTurn = new(-10, 30, 0), Back = new(6, 10, -10),
                Look = new(20, 20, -10),
                LeftFoot = new(-.14f, .12f, -10, 14), RightFoot = new(.14f, -.20f, 46, 40),
                RightHand = new(-.05f, -.45f, .50f, .52f),
            }),
            Pass(.575f, Moves.OnTheBack with
            {
                Tumble = new(-48, 30, 0), Hips = new(0, 0, -.12f), Back = new(30, 0, 0), Look = new(30, 0, 0),
                RightFoot = new(.16f, .30f, 20, 10, .30f), LeftFoot = new(-.14f, .34f, -10, 10, .34f),
            }),
            Contact(.62f, Moves.OnTheBack with { Tumble = new(-88, 30, 0) }, Flow.Crash),
            End(.66f, Moves.OnTheBack with
            {
                Tumble = new(-90, 30, 0), Look = new(-8, 52, 10), LeftFoot = new(-.22f, .08f, -40, 20, .16f),
            })));
}
