using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the hero with axe and shield: slow to start, hard to stop. Blows are played on the upper body alone, while the legs do
/// something else, so the back does the work and hips and feet keep their pose. Moments are shares of a clip; <see cref="Stance"/>
/// explains the numbers of a pose.
/// </summary>
public static class Axeman
{
    private static readonly HandPlace Shield =
        new HandPlace(.45f, -.52f, .72f, extent: .60f).Bent(-1, -.55f, .1f);

    private static readonly HandPlace ShoulderedAxe =
        new HandPlace(.58f, .06f, .80f, .36f).Pointing(.10f, .45f, -.90f).Cutting(0, .9f, .45f).Bent(.40f, -.80f, .45f);

    private static readonly Stance Ready = new()
    {
        Hips = new(-.01f, -.07f, .01f), HipsTurn = new(2, 22, 0), Back = new(8, -8, 0), Look = new(2, 0, 0),
        LeftFoot = new(X: -.18f, Z: .17f, Yaw: -8), RightFoot = new(.19f, -.17f, 48),
        RightHand = new HandPlace(.48f, -.78f, .32f, .84f).Pointing(.25f, -.55f, .80f).Cutting(.05f, -.85f, -.5f),
        LeftHand = Shield,
    };

    private static readonly Stance Chopped = Ready with
    {
        Back = new(30, -36, 4), Look = new(10, -4, 0),
        RightHand = new HandPlace(-.28f, -.72f, .72f, .93f).Pointing(-.25f, -.75f, .60f).Cutting(-.2f, -.6f, -.75f),
    };

    private static readonly Stance OpenedRight = Ready with
    {
        Back = new(-2, 34, -8), Look = new(0, 8, 0),
        RightHand = new HandPlace(.86f, .30f, .10f, .86f).Pointing(.45f, .85f, -.30f).Cutting(.3f, .4f, .8f).Bent(1, -.3f, -.3f),
    };

    public static readonly BodyClips Rig = new("Axeman",
        Moves.Stand(Ready, seconds: 5.6f, depth: 1.5f, restless: .8f),
        new Gait("Axeman_Walk_Carry_Loop", Speed: .6f, Seconds: 5.1f)
        {
            ContactShare = .34f, FootOffset = -.05f, Width = .11f, ToesOut = 14, Lift = .30f, Sole = (-8, 58), Weight = (-.055f, .035f),
            Hips = (10, 6),
            Shoulders = (14, 5), Arms = (8, 5),
            Carriage = new()
            {
                Hips = new(0, -.09f, .03f), HipsTurn = new(7, 0, 0), Back = new(9, 0, 0), Look = new(4, 0, 0),
                RightHand = ShoulderedAxe, LeftHand = Shield,
            },
            SlowGait = new("Axeman_Stalk", Speed: 1.1f, Seconds: 1.3f)
            {
                ContactShare = .60f, Width = .12f, ToesOut = 14, Lift = .10f, Sole = (-12, 40), Weight = (.016f, .035f), Hips = (7, 5),
                Shoulders = (8, 3), Arms = (6, 4),
                Carriage = new()
                {
                    Hips = new(0, -.05f, .01f), HipsTurn = new(3, 0, 0), Back = new(4, 0, 0), Look = new(2, 0, 0),
                    RightHand = ShoulderedAxe, LeftHand = Shield,
                },
            },
        },
        new KeyedClip("Light1", Seconds: 1, Loops: false, Lead: .02f,
            Start(0, Ready with { RightHand = new HandPlace(.55f, -.30f, .62f, .70f).Pointing(.10f, .80f, .60f)
                .Cutting(0, -.6f, .8f) }),
            Pass(.20f, Ready with
            {
                Back = new(0, 18, -4),
                RightHand = new HandPlace(.75f, .28f, .32f, .70f).Pointing(.20f, .90f, -.30f).Cutting(0, .3f, .9f)
                    .Bent(1, -.3f, -.1f),
            }),
            Top(.455f, Ready with
            {
                Back = new(-14, 34, -8), Look = new(0, 4, 0),
                RightHand = new HandPlace(.72f, .66f, -.15f, .76f).Pointing(.30f, .50f, -.80f).Cutting(.1f, .8f, .55f)
                    .Bent(1, .2f, -.1f),
            }),
            Pass(.59f, Ready with
            {
                Back = new(-2, 16, -2),
                RightHand = new HandPlace(.52f, .80f, .35f, .88f).Pointing(.40f, .90f, .10f).Cutting(-.2f, -.05f, 1)
                    .Bent(1, .1f, .1f),
            }),
            Pass(.636f, Ready with
            {
                Back = new(10, 0, 0),
                RightHand = new HandPlace(.35f, .45f, .80f, .94f).Pointing(.20f, .85f, .50f).Cutting(-.2f, -.45f, .85f),
            }),
            Contact(.682f, Ready with
            {
                Back = new(22, -22, 2), Look = new(8, 0, 0),
                RightHand = new HandPlace(.02f, -.15f, 1, .97f).Pointing(-.10f, -.35f, .93f).Cutting(-.2f, -.9f, -.35f),
            }),
            End(.773f, Chopped)),
        new KeyedClip("Light2", 1, false, .01f,
            Start(0, Chopped),
            Top(.125f, Ready with
            {
                Back = new(10, -46, 6), Look = new(4, -10, 0),
                RightHand = new HandPlace(-.62f, .02f, .55f, .66f).Pointing(-.85f, -.05f, -.45f).Cutting(-.4f, .2f, .85f)
                    .Bent(.3f, -.3f, .9f),
            }),
            Pass(.146f, Ready with
            {
                Back = new(10, -24, 3),
                RightHand = new HandPlace(-.40f, .05f, .85f, .82f).Pointing(-.90f, .10f, .20f).Cutting(.2f, 0, .95f)
                    .Bent(.4f, -.6f, .4f),
            }),
            Contact(.171f, Ready with
            {
                Back = new(12, 6, 0),
                RightHand = new HandPlace(.25f, -.02f, 1, .96f).Pointing(.10f, .05f, 1).Cutting(1, 0, -.1f),
            }),
            Pass(.198f, Ready with
            {
                Back = new(6, 26, -5),
                RightHand = new HandPlace(.85f, .10f, .55f, .95f).Pointing(.85f, .20f, .45f).Cutting(.5f, .1f, -.85f),
            }),
            End(.25f, OpenedRight),
            Pass(.567f, Ready with
            {
                Back = new(2, 14, -3),
                RightHand = new HandPlace(.80f, -.30f, .15f, .80f).Pointing(.60f, .50f, -.60f).Cutting(.4f, .3f, .8f),
            }),
            Settle(1, Ready)),
        new KeyedClip("Light3", 1, false, .01f,
            Start(0, OpenedRight),
            Top(.175f, Ready with
            {
                Back = new(-22, 14, 0), Look = new(-6, 0, 0),
                RightHand = new HandPlace(.28f, .95f, -.22f, .78f).Pointing(0, .30f, -.95f).Cutting(0, .95f, .3f).Bent(1, .3f, .3f),
                LeftHand = Shield with { Direction = new(-.05f, -.20f, .95f), Extent = .80f },
            }),
            Pass(.20f, Ready with
            {
                Back = new(2, 6, 0),
                RightHand = new HandPlace(.15f, .80f, .60f, .94f).Pointing(0, .90f, .45f).Cutting(0, -.4f, .9f),
            }),
            Contact(.225f, Ready with
            {
                Back = new(32, -8, 0), Look = new(14, 0, 0),
                RightHand = new HandPlace(-.05f, -.30f, .98f, .97f).Pointing(0, -.40f, .92f).Cutting(0, -.9f, -.4f),
            }, Flow.Crash),
            End(.325f, Ready with
            {
                Back = new(36, -8, 0), Look = new(14, 0, 0),
                RightHand = new HandPlace(-.05f, -.42f, .92f, .95f).Pointing(0, -.50f, .85f).Cutting(0, -.85f, -.5f),
            }),
            Pass(.50f, Ready with
            {
                Back = new(26, -6, 0), Look = new(8, 0, 0),
                RightHand = new HandPlace(.05f, -.48f, .85f, .90f).Pointing(.05f, -.50f, .85f).Cutting(0, -.85f, -.5f),
            }),
            Settle(1, Ready)),
        new KeyedClip("Heavy", 1, false, .02f,
            Start(0, Ready with { RightHand = new HandPlace(.70f, -.10f, .45f, .70f).Pointing(.20f, .90f, -.30f)
                .Cutting(0, .3f, .9f) }),
            Top(.435f, Ready with
            {
                Back = new(-2, 40, -8), Look = new(2, 2, 0),
                RightHand = new HandPlace(.90f, .26f, -.45f, .80f).Pointing(.35f, .15f, -.90f).Cutting(.9f, .1f, .35f)
                    .Bent(.8f, .3f, -.4f),
                LeftHand = Shield with { Direction = new(-.10f, -.25f, .95f), Extent = .84f },
            }),
            Rest(.455f, Ready with
            {
                Back = new(-3, 44, -9), Look = new(2, 2, 0),
                RightHand = new HandPlace(.86f, .28f, -.55f, .80f).Pointing(.35f, .15f, -.90f).Cutting(.9f, .1f, .35f)
                    .Bent(.8f, .3f, -.4f),
                LeftHand = Shield with { Direction = new(-.10f, -.25f, .95f), Extent = .84f },
            }),
            Pass(.565f, Ready with
            {
                Back = new(6, 26, -4),
                RightHand = new HandPlace(.98f, .10f, -.05f, .92f).Pointing(.95f, .20f, -.20f).Cutting(.2f, 0, 1),
            }),
            Pass(.652f, Ready with
            {
                Back = new(14, 4, 0),
                RightHand = new HandPlace(.78f, -.05f, .62f, .96f).Pointing(.80f, -.10f, .60f).Cutting(-.6f, 0, .8f),
            }),
            Contact(.739f, Ready with
            {
                Back = new(16, -24, 4), Look = new(4, -4, 0),
                RightHand = new HandPlace(-.10f, -.08f, 1, .97f).Pointing(-.50f, -.05f, .85f).Cutting(-.85f, 0, -.5f),
            }),
            Pass(.826f, Ready with
            {
                Back = new(14, -42, 6), Look = new(4, -12, 0),
                RightHand = new HandPlace(-.55f, .08f, .82f, .95f).Pointing(-.95f, -.05f, .20f).Cutting(-.2f, 0, -1)
                    .Bent(.3f, -.7f, .6f),
            }),
            End(.913f, Ready with
            {
                Back = new(12, -50, 7), Look = new(4, -14, 0),
                RightHand = new HandPlace(-.58f, .22f, .78f, .93f).Pointing(-.75f, -.10f, -.60f).Cutting(.5f, -.5f, -.7f)
                    .Bent(.2f, -.7f, .7f),
            })),
        Moves.Whirl(Ready, Ready with { Back = new(14, -30, 4) }, low: .03f, Shield),
        Moves.Roll(Ready),
        Moves.Flinch("Hit", Ready, (Start: .05f, Contact: .30f, End: .70f), back: new(-22, 20, 8), arms: .6f),
        new KeyedClip("Death", 1, false, 0,
            Start(.46f, Ready.Moved(new(0, -.04f, -.04f), new(-4, 0, 0), new(-16, 10, 0), new(-20, 0, 4))),
            Pass(.52f, Ready with
            {
                Hips = new(0, -.40f, .04f), HipsTurn = new(2, 4, 0), Back = new(22, 0, 4), Look = new(34, 0, 8),
                LeftFoot = new(-.18f, -.26f, -10, 66), RightFoot = new(.18f, -.26f, 10, 66),
                RightHand = new HandPlace(.50f, -.85f, .25f, .95f).Pointing(.6f, -.6f, .5f),
                LeftHand = Shield with { Extent = .88f },
            }),
            Pass(.57f, Moves.FaceDown with
            {
                Tumble = new(38, 0, -6), Back = new(16, 0, 0), Look = new(34, 0, 0),
                LeftFoot = new(-.18f, -.30f, -10, 66, .34f), RightFoot = new(.18f, -.30f, 10, 66, .34f),
            }),
            Contact(.62f, Moves.FaceDown, Flow.Crash),
            End(.66f, Moves.FaceDown with { Back = new(-4, 8, 0), Look = new(-14, 56, 0) })));
}
