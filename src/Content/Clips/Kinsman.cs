using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of a kinsman, a herdsman with his father's sword: square and honest, without flourish. Moments are shares of a clip;
/// <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Kinsman
{
    private static readonly Stance Ready = new()
    {
        Hips = new(0, -.06f, 0), HipsTurn = new(0, 22, 0), Back = new(5, -6, 0), Look = new(1, 0, 0),
        LeftFoot = new(X: -.16f, Z: .15f, Yaw: -6), RightFoot = new(.16f, -.16f, 44),
        RightHand = new HandPlace(.42f, -.60f, .55f, extent: .72f).Pointing(-.10f, .62f, .78f).Cutting(0, -.75f, .65f),
        LeftHand = new HandPlace(-.40f, -.75f, .50f, .74f),
    };

    /// <summary>The stance between two fights: the weight on one leg, the sword hanging beside it.</summary>
    private static readonly Stance Waiting = new()
    {
        Hips = new(.035f, -.035f, 0), HipsTurn = new(1, 14, 3), Back = new(3, -8, -4), Look = new(1, 0, 1),
        LeftFoot = new(-.15f, .10f, -14), RightFoot = new(.13f, -.07f, 32),
        RightHand = new HandPlace(.36f, -.92f, .14f, .92f).Pointing(.34f, -.62f, .70f).Cutting(0, -.75f, -.65f),
        LeftHand = new HandPlace(-.22f, -.84f, .34f, .78f).Bent(-1, -.2f, -.4f),
    };

    /// <summary>The stance of a longer wait, leaning on the sword.</summary>
    private static readonly Stance Leaning = Waiting with
    {
        Hips = new(-.03f, -.035f, .005f), HipsTurn = new(1, 8, -3), Back = new(6, -6, 4), Look = new(0, 8, -1),
        RightHand = new HandPlace(-.27f, -.82f, .49f, .96f).Pointing(.02f, -.98f, .18f).Cutting(.9f, 0, .1f).Bent(1, -.1f, -.2f),
        LeftHand = new HandPlace(.38f, -.76f, .53f, .95f).Bent(-1, -.1f, -.2f),
    };

    private static readonly HandPlace RunningSword =
        new HandPlace(.42f, -.86f, -.06f, .84f).Pointing(.34f, -.42f, .84f).Cutting(0, -.9f, -.4f).Bent(.6f, -.3f, -.9f);

    public static readonly BodyClips Rig = new("Kinsman",
        Moves.Stand(Waiting, seconds: 4.8f, depth: 1.1f, restless: 1.3f, Leaning),
        new Gait("Kinsman_Walk", Speed: 1.03f, Seconds: 1.05f)
        {
            Lift = .08f, Arms = (26, 12), Shoulders = (9, 2),
            Carriage = new()
            {
                Hips = new(0, -.05f, 0), HipsTurn = new(3, 0, 0), Back = new(4, 0, 0),
                RightHand = new HandPlace(.36f, -.88f, .10f, .88f).Pointing(.20f, -.35f, .90f).Cutting(0, -.9f, -.35f),
                LeftHand = new(-.32f, -.92f, .06f, .90f),
            },
        },
        new Gait("Kinsman_Run", Speed: 2.6f, Seconds: 1.05f)
        {
            ContactShare = .34f, FootOffset = -.05f, Width = .10f, Lift = .22f, Sole = (-6, 54), Weight = (-.04f, .02f), Hips = (10, 5),
            Shoulders = (14, 4),
            Arms = (46, 20),
            Carriage = new()
            {
                Hips = new(0, -.08f, .03f), HipsTurn = new(8, 0, 0), Back = new(10, 0, 0), Look = new(2, 0, 0),
                RightHand = RunningSword, LeftHand = new HandPlace(-.26f, -.84f, .20f, .72f).Bent(-.5f, -.5f, -1),
            },
        },
        new KeyedClip("Light1", Seconds: 1, Loops: false, Lead: .02f,
            Start(.18f, Ready),
            Pass(.238f, Ready with
            {
                Hips = new(.02f, -.06f, -.05f), HipsTurn = new(-2, 34, 0), Back = new(-10, 14, -5), Look = new(0, 4, 0),
                RightHand = new HandPlace(.70f, .66f, .02f, .78f).Pointing(.25f, .75f, -.60f).Cutting(.1f, .6f, .75f)
                    .Bent(1, .1f, -.2f),
                LeftHand = new(-.30f, -.10f, .95f, .80f),
            }),
            Pass(.266f, Ready with
            {
                Hips = new(.01f, -.08f, .04f), HipsTurn = new(4, 12, 0), Back = new(4, 4, -2),
                RightFoot = new(.16f, .06f, 30, 0, .08f), LeftFoot = new(-.16f, .02f, -6),
                RightHand = new HandPlace(.50f, .50f, .65f, .88f).Pointing(.25f, .85f, .40f).Cutting(-.25f, -.35f, .9f),
            }),
            Contact(.29f, Ready with
            {
                Hips = new(-.01f, -.14f, .08f), HipsTurn = new(8, -22, 0), Back = new(18, -10, 3), Look = new(5, 0, 0),
                RightFoot = new(.15f, .34f, 10), LeftFoot = new(-.17f, -.30f, -36, 26),
                RightHand = new HandPlace(-.05f, -.12f, 1, .96f).Pointing(-.25f, -.20f, .95f).Cutting(-.5f, -.85f, -.25f),
                LeftHand = new(-.80f, -.45f, .10f, .74f),
            }),
            Pass(.335f, Ready with
            {
                Hips = new(-.02f, -.16f, .08f), HipsTurn = new(8, -34, 0), Back = new(24, -22, 5), Look = new(6, -4, 0),
                RightFoot = new(.15f, .34f, 10), LeftFoot = new(-.17f, -.30f, -38, 28),
                RightHand = new HandPlace(-.62f, -.60f, .55f, .88f).Pointing(-.80f, -.50f, .30f).Cutting(-.4f, -.2f, -.9f),
                LeftHand = new(-.85f, -.40f, -.10f, .76f),
            }),
            End(.42f, Ready with
            {
                Hips = new(-.01f, -.10f, .03f), HipsTurn = new(4, -26, 0), Back = new(14, -14, 3),
                RightFoot = new(.15f, .24f, 10), LeftFoot = new(-.16f, -.22f, -38, 8),
                RightHand = new HandPlace(-.45f, -.75f, .45f, .80f).Pointing(-.60f, -.50f, .60f).Cutting(-.3f, -.6f, -.75f),
            })),
        new KeyedClip("Light2", 1, false, .02f,
            Start(.20f, Ready with
            {
                HipsTurn = new(4, -26, 0), Back = new(12, -14, 3), RightFoot = new(.15f, .22f, 10),
                LeftFoot = new(-.16f, -.20f, -38, 6),
                RightHand = new HandPlace(-.45f, -.35f, .65f, .74f).Pointing(-.70f, .10f, .60f).Cutting(-.2f, .9f, -.3f),
            }),
            Pass(.24f, Ready with
            {
                Hips = new(-.02f, -.10f, -.01f), HipsTurn = new(2, -40, 0), Back = new(10, -32, 5), Look = new(2, -8, 0),
                RightFoot = new(.15f, .22f, 8), LeftFoot = new(-.16f, -.16f, -38),
                RightHand = new HandPlace(-.62f, .15f, .50f, .66f).Pointing(-.75f, .45f, -.45f).Cutting(-.3f, .2f, .9f)
                    .Bent(.4f, -.2f, .9f),
                LeftHand = new(-.35f, -.60f, .50f, .62f),
            }),
            Contact(.285f, Ready with
            {
                Hips = new(.01f, -.13f, .07f), HipsTurn = new(6, -4, 0), Back = new(10, 8, 0), Look = new(2, 0, 0),
                RightFoot = new(.16f, .16f, 26), LeftFoot = new(-.15f, .14f, -18, 0, .04f),
                RightHand = new HandPlace(.28f, 0, 1, .96f).Pointing(.25f, -.05f, .97f).Cutting(.95f, .05f, -.25f),
                LeftHand = new(-.70f, -.55f, .15f, .70f),
            }),
            Pass(.34f, Ready with
            {
                Hips = new(.02f, -.13f, .06f), HipsTurn = new(4, 22, 0), Back = new(4, 24, -4), Look = new(0, 4, 0),
                RightFoot = new(.17f, -.02f, 40), LeftFoot = new(-.16f, .30f, -6),
                RightHand = new HandPlace(.88f, .12f, .45f, .94f).Pointing(.90f, .15f, .30f).Cutting(.3f, .1f, -.95f),
                LeftHand = new(-.75f, -.45f, .30f, .74f),
            }),
            End(.45f, Ready with
            {
                Hips = new(.01f, -.09f, .02f), HipsTurn = new(2, 26, 0), Back = new(4, 14, -3),
                RightFoot = new(.17f, -.10f, 44), LeftFoot = new(-.16f, .22f, -6),
                RightHand = new HandPlace(.82f, -.10f, .35f, .84f).Pointing(.70f, .35f, .30f).Cutting(.3f, .2f, -.9f),
            })),
        Moves.Flinch("Hit", Ready, (Start: .22f, Contact: .40f, End: .66f), back: new(-28, -20, -9)),
        new KeyedClip("Death", 1, false, 0,
            Start(.30f, Ready.Moved(new(0, -.03f, -.05f), new(-8, 0, 0), new(-20, 14, 8), new(-22, 18, 8))),
            Pass(.38f, Ready with
            {
                Hips = new(.02f, -.22f, -.08f), HipsTurn = new(-6, 14, 4), Back = new(14, 14, 10), Look = new(22, 14, 12),
                LeftFoot = new(-.16f, .14f, -6, 10), RightFoot = new(.16f, -.18f, 44, 46),
                RightHand = new HandPlace(.70f, -.70f, .10f, .88f).Pointing(.7f, -.5f, .3f),
                LeftHand = new(-.05f, -.45f, .50f, .50f),
            }),
            Pass(.49f, Moves.OnTheBack with
            {
                Tumble = new(-44, 0, 14), Hips = new(0, 0, -.10f), Back = new(34, 0, 0), Look = new(30, 0, 0),
                RightFoot = new(.16f, .28f, 20, 10, .32f), LeftFoot = new(-.14f, .32f, -10, 10, .36f),
            }),
            Contact(.58f, Moves.OnTheBack, Flow.Crash),
            Pass(.61f, Moves.OnTheBack with { Back = new(9, 0, 0), Look = new(8, 34, 6) }),
            End(.75f, Moves.OnTheBack with
            {
                // The legs lie straight, since a coat would stand up like a board over a raised knee.
                Hips = new(0, .03f, 0), Look = new(-8, 52, 8), RightFoot = new(.22f, -.17f, 50), LeftFoot = new(-.16f, -.17f, -40),
            })));
}
