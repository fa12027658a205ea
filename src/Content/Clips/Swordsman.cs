/*
 * Defines the clips of a light swordsman: standing, three gaits, three linked cuts, a heavy blow
 * and the clips for whirling, rolling, being hit and dying. Everything grows from SabreLow: the
 * other named poses are copies of it, or copies of copies, and the clips use them whole or with a
 * few members replaced. The named poses are where clips meet, since one ends where the next begins
 * or two share the same blow, so changing one of them moves several clips at once. The gaits stand
 * apart, with carriages of their own. Rig is put together once, from the named poses above it.
 */
using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the hero with the sabre, who fights like a dancer: upright, with quick feet, the sabre always in motion. Moments are
/// shares of a clip; <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Swordsman
{
    /// <summary>
    /// The root of the poses below, and so the first field: static fields are set in written order,
    /// and each later pose copies one that must already exist. The right foot leads here (.17
    /// against -.18), and the back turns by 18 against the hips' -24, which keeps the chest nearly
    /// to the front. A copy replaces whole members, never single numbers. A pose that gives a new
    /// LeftHand therefore loses the Bent of this one unless it repeats it, as SabreCrossed does
    /// with its own values, and one that gives a new RightHand loses Pointing and Cutting as well.
    /// </summary>
    private static readonly Stance SabreLow = new()
    {
        Hips = new(.01f, -.055f, -.01f), HipsTurn = new(0, -24, 0), Back = new(2, 18, 0), Look = new(0, 0, 0),
        RightFoot = new(X: .12f, Z: .17f, Yaw: 10), LeftFoot = new(-.15f, -.18f, -48),
        RightHand = new HandPlace(.50f, -.80f, .30f, extent: .86f).Pointing(.30f, -.45f, .85f).Cutting(.1f, -.9f, -.4f),
        LeftHand = new HandPlace(.02f, -.95f, .22f, .80f).Bent(-1, -.1f, -.5f),
    };

    /// <summary>The stance after the first cut: wound up to the left, the blade past the left hip.</summary>
    private static readonly Stance SabreCrossed = SabreLow with
    {
        Hips = new(-.02f, -.13f, .05f), HipsTurn = new(4, -46, 0), Back = new(14, -18, 4), Look = new(4, -8, 0),
        RightFoot = new(.13f, .27f, 6), LeftFoot = new(-.17f, -.24f, -52, 14),
        RightHand = new HandPlace(-.62f, -.62f, .42f, .84f).Pointing(-.70f, -.60f, -.30f).Cutting(-.3f, .1f, -.9f),
        LeftHand = new HandPlace(-.50f, -.55f, .20f, .62f).Bent(-1, -.2f, -.6f),
    };

    /// <summary>
    /// The highest point before the downward cut: the hips rise from -.055 to .005, the sabre
    /// points straight up, and the leading foot is in the air while the rear heel lifts to 26.
    /// Light3 and Heavy both reach it at .78. Light3 uses it as its Top, where the movement turns,
    /// whereas Heavy only passes through, because its own Top at .66 and Rest at .71 have already
    /// wound the blow up. Change it and both clips change, so check each of them against the poses
    /// before and after.
    /// </summary>
    private static readonly Stance SabreOverhead = SabreLow with
    {
        Hips = new(0, .005f, .03f), HipsTurn = new(-4, -18, 0), Back = new(-14, 14, 0), Look = new(-2, 0, 0),
        RightFoot = new(.12f, .25f, 8, 0, .07f), LeftFoot = new(-.15f, -.26f, -40, 26),
        RightHand = new HandPlace(.16f, 1, .10f, .94f).Pointing(.05f, 1, .05f).Cutting(0, 0, 1).Bent(1, .2f, .2f),
        LeftHand = new HandPlace(-.40f, .05f, .85f, .80f),
    };

    /// <summary>
    /// The moment the downward cut lands, at .85 in both Light3 and Heavy. The hips drop from .005
    /// to -.21 and move forward to .12, the leading foot reaches .40, and the arm is almost
    /// straight at .97. Light3 uses the pose as it is. Heavy goes deeper by replacing only the hips
    /// and feet: hips at -.26 and .16, feet at .46 and -.46 instead of .40 and -.42. The arms, back
    /// and look stay common to both, so the two blows differ in their lunge and not in the cut
    /// itself.
    /// </summary>
    private static readonly Stance SabreChopped = SabreLow with
    {
        Hips = new(.01f, -.21f, .12f), HipsTurn = new(8, -30, 0), Back = new(24, 4, 0), Look = new(8, 0, 0),
        RightFoot = new(.12f, .40f, 6), LeftFoot = new(-.16f, -.42f, -42, 34),
        RightHand = new HandPlace(-.05f, -.12f, 1, .97f).Pointing(-.05f, -.30f, .95f).Cutting(0, -.95f, -.3f),
        LeftHand = new HandPlace(-.75f, -.25f, -.45f, .82f),
    };

    /// <summary>
    /// The follow-through, .03 after the cut lands. It copies SabreChopped and not SabreLow, so it
    /// inherits the lunge: both feet and the turn of the hips stay the same, and nothing slides
    /// between Contact and End. Only the upper body goes on, with the back bending from 24 to 30,
    /// the hand falling from -.12 to -.55 and the blade tipping from -.30 to -.80. Heavy replaces
    /// the feet at Contact, so it has to give the same feet again at End; if only one of the two
    /// were changed, the feet would skid.
    /// </summary>
    private static readonly Stance SabreGrounded = SabreChopped with
    {
        Hips = new(.01f, -.25f, .13f), Back = new(30, 0, 0), Look = new(6, 0, 0),
        RightHand = new HandPlace(-.10f, -.55f, .82f, .95f).Pointing(-.10f, -.80f, .60f).Cutting(0, -.6f, -.8f),
        LeftHand = new HandPlace(-.80f, -.05f, -.60f, .86f),
    };

    /// <summary>
    /// Each gait lasts 1.6, so Speed sets the stride: .9, 1.47 and 1.92 cover 1.44, 2.35 and 3.07
    /// in one clip. The light cuts form a chain: Light1 ends at .37 in SabreCrossed, Light2 starts
    /// at .40 from that pose with only the sword hand changed, and Light3 starts at .68, after
    /// Light2 has ended at .56. Edit the end of one and the start of the next together. In Death he
    /// sinks to his knees (hips at -.40), tips forward by 40 and lands in Moves.FaceDown at .62;
    /// End turns only his back and head.
    /// </summary>
    public static readonly BodyClips Rig = new("Swordsman",
        Moves.Stand(SabreLow, seconds: 5.2f),
        new Gait("Swordsman_Walk_Loop", Speed: .9f, Seconds: 1.6f)
        {
            Carriage = new()
            {
                Hips = new(0, -.045f, 0), HipsTurn = new(2, 0, 0), Back = new(2, 0, 0),
                RightHand = new HandPlace(.42f, -.85f, -.05f, .90f).Pointing(.60f, .15f, -.80f).Cutting(.2f, -.9f, -.2f),
                LeftHand = new HandPlace(-.30f, -.92f, .10f, .92f),
            },
        },
        new Gait("Swordsman_Jog_Fwd_Loop", Speed: 1.47f, Seconds: 1.6f)
        {
            ContactShare = .40f, FootOffset = -.04f, Lift = .24f, Sole = (-6, 58), Weight = (-.03f, .015f), Hips = (9, 4),
            Shoulders = (16, 3),
            Arms = (44, 26),
            Carriage = new()
            {
                Hips = new(0, -.07f, .02f), HipsTurn = new(6, 0, 0), Back = new(8, 0, 0), Look = new(2, 0, 0),
                RightHand = new HandPlace(.45f, -.78f, -.05f, .84f).Pointing(.60f, .15f, -.80f).Cutting(.2f, -.9f, -.2f),
                LeftHand = new HandPlace(-.25f, -.85f, .20f, .72f).Bent(-.5f, -.5f, -.9f),
            },
        },
        new Gait("Swordsman_Sprint_Loop", Speed: 1.92f, Seconds: 1.6f)
        {
            ContactShare = .30f, FootOffset = -.07f, Lift = .35f, Sole = (-2, 66), Weight = (-.035f, .01f), Hips = (12, 4),
            Shoulders = (20, 3),
            Arms = (58, 30),
            Carriage = new()
            {
                Hips = new(0, -.08f, .04f), HipsTurn = new(10, 0, 0), Back = new(14, 0, 0), Look = new(2, 0, 0),
                RightHand = new HandPlace(.48f, -.74f, -.12f, .80f).Pointing(.60f, .15f, -.80f).Cutting(.2f, -.9f, -.2f),
                LeftHand = new HandPlace(-.22f, -.82f, .25f, .70f).Bent(-.4f, -.5f, -1),
            },
        },
        new KeyedClip("Light1", Seconds: 1, Loops: false, Lead: .010f,
            Start(.12f, SabreLow with
            {
                HipsTurn = new(0, -14, 0), Back = new(0, 24, 0),
                RightHand = new HandPlace(.80f, -.25f, .40f, .84f).Pointing(.85f, .10f, .50f).Cutting(.3f, .9f, -.4f),
                LeftHand = new HandPlace(-.35f, -.55f, .60f, .74f),
            }),
            Top(.21f, SabreLow with
            {
                Hips = new(.02f, -.07f, -.05f), HipsTurn = new(-4, 8, 0), Back = new(-8, 34, -6), Look = new(0, 4, 0),
                RightFoot = new(.13f, .26f, 8, -8, .05f), LeftFoot = new(-.16f, -.26f, -46),
                RightHand = new HandPlace(.72f, .62f, -.10f, .78f).Pointing(.35f, .85f, -.40f).Cutting(.1f, .4f, .9f)
                    .Bent(1, .1f, -.1f),
                LeftHand = new HandPlace(-.35f, -.15f, .90f, .84f),
            }),
            Pass(.235f, SabreLow with
            {
                Hips = new(.01f, -.10f, .04f), HipsTurn = new(2, -22, 0), Back = new(6, 18, -2),
                RightFoot = new(.13f, .36f, 6, -4, .02f), LeftFoot = new(-.16f, -.34f, -46, 16),
                RightHand = new HandPlace(.48f, .42f, .70f, .86f).Pointing(.20f, .75f, .60f).Cutting(-.3f, -.4f, .85f),
                LeftHand = new HandPlace(-.55f, -.35f, .60f, .70f),
            }),
            Contact(.255f, SabreLow with
            {
                Hips = new(0, -.14f, .09f), HipsTurn = new(6, -38, 0), Back = new(14, 2, 2), Look = new(4, 0, 0),
                RightFoot = new(.13f, .38f, 6), LeftFoot = new(-.16f, -.38f, -48, 26),
                RightHand = new HandPlace(-.05f, -.12f, 1, .96f).Pointing(-.25f, -.30f, .92f).Cutting(-.5f, -.8f, -.1f),
                LeftHand = new HandPlace(-.70f, -.50f, .15f, .66f),
            }),
            Pass(.30f, SabreCrossed with
            {
                Hips = new(-.01f, -.16f, .09f), RightFoot = new(.13f, .36f, 6), LeftFoot = new(-.16f, -.36f, -50, 26),
                RightHand = new HandPlace(-.55f, -.50f, .70f, .90f).Pointing(-.75f, -.55f, .35f).Cutting(-.5f, -.3f, -.8f),
            }),
            End(.37f, SabreCrossed)),
        new KeyedClip("Light2", 1, false, .010f,
            Start(.40f, SabreCrossed with
            {
                RightHand = new HandPlace(-.58f, .05f, .62f, .66f).Pointing(-.60f, .60f, -.50f).Cutting(-.5f, -.3f, .3f),
            }),
            Top(.44f, SabreCrossed with
            {
                Hips = new(-.02f, -.12f, .03f), HipsTurn = new(2, -44, 0), Back = new(8, -22, 3),
                RightFoot = new(.13f, .30f, 4, -6, .04f), LeftFoot = new(-.16f, -.28f, -50, 10),
                RightHand = new HandPlace(-.50f, .12f, .80f, .74f).Pointing(-.85f, .30f, .40f).Cutting(.3f, -.2f, .9f),
                LeftHand = new HandPlace(-.20f, -.50f, .70f, .60f),
            }),
            Contact(.48f, SabreLow with
            {
                Hips = new(.02f, -.14f, .09f), HipsTurn = new(4, -14, 0), Back = new(8, 14, 0), Look = new(2, 0, 0),
                RightFoot = new(.14f, .38f, 14), LeftFoot = new(-.17f, -.36f, -46, 24),
                RightHand = new HandPlace(.30f, .02f, 1, .96f).Pointing(.25f, -.10f, .96f).Cutting(.95f, .1f, -.2f),
                LeftHand = new HandPlace(-.60f, -.45f, .30f, .70f),
            }),
            Pass(.52f, SabreLow with
            {
                Hips = new(.03f, -.13f, .08f), HipsTurn = new(2, 2, 0), Back = new(2, 28, -4), Look = new(0, 4, 0),
                RightFoot = new(.14f, .37f, 18), LeftFoot = new(-.17f, -.34f, -42, 22),
                RightHand = new HandPlace(.85f, .12f, .55f, .95f).Pointing(.85f, .15f, .40f).Cutting(.4f, .2f, -.85f),
                LeftHand = new HandPlace(-.85f, -.25f, .10f, .80f),
            }),
            End(.56f, SabreLow with
            {
                Hips = new(.03f, -.10f, .03f), HipsTurn = new(0, 4, 0), Back = new(-4, 36, -6), Look = new(0, 6, 0),
                RightFoot = new(.14f, .28f, 16), LeftFoot = new(-.16f, -.24f, -44, 8),
                RightHand = new HandPlace(.92f, .34f, .05f, .88f).Pointing(.75f, .45f, -.30f).Cutting(0, .5f, -.85f),
                LeftHand = new HandPlace(-.85f, -.05f, .35f, .82f),
            })),
        new KeyedClip("Light3", 1, false, .015f,
            Start(.68f, SabreLow with
            {
                Hips = new(.02f, -.09f, 0), HipsTurn = new(-2, -4, 0), Back = new(-8, 22, -4),
                RightFoot = new(.14f, .24f, 12), LeftFoot = new(-.16f, -.22f, -44, 6),
                RightHand = new HandPlace(.50f, .85f, -.15f, .74f).Pointing(.10f, .50f, -.86f).Cutting(0, .9f, .5f).Bent(1, .3f, .2f),
                LeftHand = new HandPlace(-.60f, .15f, .70f, .80f),
            }),
            Top(.78f, SabreOverhead),
            Contact(.85f, SabreChopped),
            End(.88f, SabreGrounded)),
        new KeyedClip("Heavy", 1, false, .015f,
            Start(.15f, SabreLow with
            {
                RightHand = new HandPlace(.60f, -.30f, .60f, .82f).Pointing(.60f, .20f, .75f).Cutting(.2f, -.9f, .1f),
            }),
            Pass(.45f, SabreLow with
            {
                Hips = new(0, -.08f, -.06f), HipsTurn = new(-4, 2, 0), Back = new(-8, 26, -3), Look = new(0, 0, 0),
                RightFoot = new(.12f, .24f, 8, -10, .02f), LeftFoot = new(-.16f, -.20f, -52),
                RightHand = new HandPlace(.60f, .75f, .05f, .78f).Pointing(.30f, .75f, -.50f).Cutting(.2f, .5f, .8f)
                    .Bent(1, .2f, .1f),
                LeftHand = new HandPlace(-.35f, -.10f, .90f, .90f),
            }),
            Top(.66f, SabreLow with
            {
                Hips = new(0, -.16f, -.12f), HipsTurn = new(-8, 16, 0), Back = new(-14, 34, -4), Look = new(2, -2, 0),
                RightFoot = new(.11f, .30f, 8, 12), LeftFoot = new(-.17f, -.20f, -56),
                RightHand = new HandPlace(.48f, .86f, -.25f, .70f).Pointing(.10f, .55f, -.83f).Cutting(0, .8f, .55f)
                    .Bent(1, .3f, .2f),
                LeftHand = new HandPlace(-.22f, .06f, 1, .95f),
            }),
            Rest(.71f, SabreLow with
            {
                Hips = new(0, -.20f, -.14f), HipsTurn = new(-9, 20, 0), Back = new(-17, 38, -4), Look = new(3, -2, 0),
                RightFoot = new(.11f, .30f, 8, 18), LeftFoot = new(-.17f, -.20f, -56),
                RightHand = new HandPlace(.46f, .84f, -.32f, .68f).Pointing(.10f, .45f, -.89f).Cutting(0, .9f, .45f)
                    .Bent(1, .3f, .2f),
                LeftHand = new HandPlace(-.20f, .08f, 1, .97f),
            }),
            Pass(.78f, SabreOverhead),
            Contact(.85f, SabreChopped with
            {
                Hips = new(.01f, -.26f, .16f), RightFoot = new(.12f, .46f, 6), LeftFoot = new(-.16f, -.46f, -42, 40),
            }),
            End(.88f, SabreGrounded with
            {
                Hips = new(.01f, -.31f, .17f), RightFoot = new(.12f, .46f, 6), LeftFoot = new(-.16f, -.46f, -42, 40),
            })),
        Moves.Whirl(SabreLow, SabreCrossed with { Hips = new(0, -.10f, .01f), Back = new(8, -8, 2) }),
        Moves.Roll(SabreLow),
        Moves.Flinch("Hit", SabreLow, (Start: .05f, Contact: .30f, End: .70f), back: new(-30, 26, 10)),
        new KeyedClip("Death", 1, false, 0,
            Start(.46f, SabreLow with
            {
                Hips = new(0, -.10f, -.04f), HipsTurn = new(-6, -10, 0), Back = new(-16, 20, 4), Look = new(-20, 10, 6),
                RightHand = new HandPlace(.80f, -.20f, .30f, .80f).Pointing(.70f, -.2f, .60f),
            }),
            Pass(.52f, SabreLow with
            {
                Hips = new(0, -.40f, .02f), HipsTurn = new(0, -10, 0), Back = new(16, 10, 6), Look = new(20, 0, 8),
                RightFoot = new(.14f, -.16f, 12, 62), LeftFoot = new(-.15f, -.24f, -12, 62),
                RightHand = new HandPlace(.60f, -.70f, .40f, .86f).Pointing(.60f, -.40f, .70f),
                LeftHand = new HandPlace(-.30f, -.60f, .60f, .70f),
            }),
            Pass(.57f, SabreLow with
            {
                Tumble = new(40, 0, 20), Hips = new(0, -.30f, .10f), HipsTurn = new(0, 0, 0), Back = new(20, 10, 0),
                Look = new(20, 10, 0),
                RightFoot = new(.14f, -.20f, 12, 60, .08f), LeftFoot = new(-.15f, -.24f, -12, 60, .10f),
            }),
            Contact(.62f, Moves.FaceDown, Flow.Crash),
            End(.66f, Moves.FaceDown with { Back = new(-2, 8, 0), Look = new(-16, 54, 0) })));
}
