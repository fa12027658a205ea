using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the outlaw with two daggers: low, crossing steps, always ready to spring. Moments are shares of a clip;
/// <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class AbrekHero
{
    private static readonly HandPlace OffHand =
        new HandPlace(-.42f, -.48f, .72f, extent: .70f).Pointing(-.15f, -.25f, .95f).Cutting(-.2f, -.9f, -.25f).Bent(-1, -.5f, -.3f);

    private static readonly Stance Prowling = new()
    {
        Hips = new(0, -.17f, .02f), HipsTurn = new(8, -26, 0), Back = new(22, 18, 0), Look = new(2, 0, 0),
        RightFoot = new(X: .14f, Z: .21f, Yaw: 8), LeftFoot = new(-.17f, -.22f, -44, 18),
        RightHand = new HandPlace(.42f, -.42f, .80f, .72f).Pointing(.20f, -.25f, .95f).Cutting(.1f, -.9f, -.3f), LeftHand = OffHand,
    };

    private static readonly HandPlace Forward =
        new HandPlace(.30f, -.32f, .90f, .66f).Pointing(.10f, .25f, .96f).Cutting(0, -.95f, .25f).Bent(1, -.5f, -.4f);

    private static Gait Run(string name, float speed) => new(name, speed, 1.8f)
    {
        Carriage = new()
        {
            Hips = new(0, -.12f, .05f), HipsTurn = new(14, 0, 0), Back = new(22, 0, 0), Look = new(2, 0, 0),
            RightHand = new HandPlace(.55f, -.74f, -.10f, .80f).Pointing(.25f, -.55f, .80f).Cutting(.1f, -.8f, -.55f),
            LeftHand = new HandPlace(-.55f, -.74f, -.10f, .80f).Pointing(-.25f, -.55f, .80f).Cutting(-.1f, -.8f, -.55f),
        },
    };

    public static readonly BodyClips Rig = new("AbrekHero",
        Moves.Stand(Prowling, seconds: 3.6f, depth: 1.1f, restless: 1.8f),
        Run("AbrekHero_Walk_Loop", .9f) with
        {
            ContactShare = .58f, Width = .06f, Lift = .12f, Sole = (-8, 44), Weight = (.012f, .03f), Hips = (11, 4),
            Shoulders = (10, 2), Arms = (16, 16),
        },
        Run("AbrekHero_Jog_Fwd_Loop", 1.47f) with
        {
            ContactShare = .37f, FootOffset = -.05f, Lift = .26f, Sole = (-2, 60), Weight = (-.03f, .012f), Hips = (12, 4),
            Shoulders = (14, 3),
            Arms = (30, 30),
        },
        Run("AbrekHero_Sprint_Loop", 1.92f) with
        {
            ContactShare = .28f, FootOffset = -.08f, Width = .06f, Lift = .44f, Sole = (0, 70), Weight = (-.04f, .01f), Hips = (14, 4),
            Shoulders = (18, 4),
            Arms = (34, 34),
        },
        // Blows are played on the upper body alone, while the legs do something else. If the hips turned with a blow here, the arm
        // would miss its mark there.
        new KeyedClip("Light1", Seconds: 1, Loops: false, Lead: .02f,
            Start(.115f, Prowling with
            {
                HipsTurn = new(6, -26, 0), Back = new(18, 48, 0),
                RightHand = new HandPlace(.50f, -.35f, .45f, .50f).Pointing(.10f, .25f, .96f).Cutting(0, -.95f, .25f)
                    .Bent(.7f, -.5f, -.8f),
            }),
            Contact(.231f, Prowling with
            {
                Hips = new(0, -.20f, .13f), HipsTurn = new(12, -26, 0), Back = new(28, -36, 0),
                RightFoot = new(.12f, .40f, 4), LeftFoot = new(-.17f, -.36f, -50, 36),
                RightHand = new HandPlace(-.02f, .05f, 1, .98f).Pointing(.05f, .10f, 1).Cutting(0, -1, .1f),
                LeftHand = OffHand with { Direction = new(-.70f, -.45f, .35f), Extent = .62f },
            }, Flow.Crash),
            Pass(.36f, Prowling with
            {
                Hips = new(0, -.19f, .10f), HipsTurn = new(10, -26, 0), Back = new(20, -16, 0),
                RightFoot = new(.12f, .36f, 4), LeftFoot = new(-.17f, -.34f, -50, 32),
                RightHand = new HandPlace(.02f, -.05f, 1, .90f).Pointing(.08f, .16f, .98f).Cutting(0, -1, .15f),
            }),
            End(.731f, Prowling with { RightHand = Forward }), Settle(1, Prowling)),
        new KeyedClip("Light2", 1, false, .02f,
            Start(.133f, Prowling with
            {
                HipsTurn = new(8, -40, 0), Back = new(20, -4, 4),
                RightHand = new HandPlace(-.30f, -.30f, .60f, .48f).Pointing(.05f, .15f, .98f).Cutting(.4f, -.9f, .1f)
                    .Bent(.9f, -.4f, -.1f),
            }),
            Contact(.25f, Prowling with
            {
                Hips = new(.02f, -.21f, .12f), HipsTurn = new(12, -30, 0), Back = new(24, 16, -4),
                RightFoot = new(.13f, .38f, 8), LeftFoot = new(-.17f, -.34f, -46, 34),
                RightHand = new HandPlace(.16f, .02f, 1, .98f).Pointing(0, .05f, 1).Cutting(.5f, -.85f, 0),
                LeftHand = OffHand with { Direction = new(-.85f, -.25f, .20f), Extent = .74f },
            }, Flow.Crash),
            Pass(.433f, Prowling with
            {
                Hips = new(.01f, -.20f, .08f), Back = new(22, 16, -2), RightFoot = new(.13f, .32f, 8),
                LeftFoot = new(-.17f, -.30f, -46, 28),
                RightHand = new HandPlace(.24f, -.06f, .95f, .88f).Pointing(.05f, .10f, 1).Cutting(.2f, -.95f, .1f),
            }),
            End(.833f, Prowling with { RightHand = Forward }), Settle(1, Prowling)),
        new KeyedClip("Light3", 1, false, .02f,
            Start(0, Prowling with { RightHand = Forward }),
            Top(.156f, Prowling with
            {
                Hips = new(.02f, -.16f, -.03f), HipsTurn = new(2, 6, 0), Back = new(8, 44, -6), Look = new(0, 4, 0),
                RightHand = new HandPlace(.92f, .15f, -.15f, .82f).Pointing(.85f, .35f, -.40f).Cutting(.3f, .1f, .9f)
                    .Bent(.8f, -.3f, -.6f),
            }),
            Pass(.22f, Prowling with
            {
                Hips = new(.01f, -.19f, .06f), HipsTurn = new(8, -16, 0), Back = new(18, 18, -2),
                RightFoot = new(.13f, .32f, 6, 0, .03f), LeftFoot = new(-.17f, -.28f, -46, 26),
                RightHand = new HandPlace(.88f, .10f, .50f, .92f).Pointing(.90f, .10f, .40f).Cutting(-.4f, 0, .9f),
            }),
            Contact(.25f, Prowling with
            {
                Hips = new(0, -.22f, .12f), HipsTurn = new(12, -42, 0), Back = new(24, -8, 3),
                RightFoot = new(.13f, .38f, 4), LeftFoot = new(-.17f, -.34f, -50, 34),
                RightHand = new HandPlace(.08f, .04f, 1, .95f).Pointing(-.20f, 0, .98f).Cutting(-.98f, 0, -.2f),
                LeftHand = OffHand with { Direction = new(-.80f, -.30f, -.10f), Extent = .80f },
            }),
            Pass(.29f, Prowling with
            {
                Hips = new(-.01f, -.22f, .11f), HipsTurn = new(12, -54, 0), Back = new(24, -24, 5),
                RightFoot = new(.13f, .38f, 4), LeftFoot = new(-.17f, -.34f, -52, 34),
                RightHand = new HandPlace(-.55f, -.08f, .78f, .88f).Pointing(-.70f, -.10f, .70f).Cutting(-.7f, 0, -.7f),
            }),
            End(.344f, Prowling with
            {
                Hips = new(-.01f, -.20f, .08f), HipsTurn = new(10, -54, 0), Back = new(22, -30, 5), Look = new(2, -8, 0),
                RightFoot = new(.13f, .32f, 4), LeftFoot = new(-.17f, -.30f, -52, 28),
                RightHand = new HandPlace(-.70f, -.25f, .50f, .74f).Pointing(-.60f, -.35f, .70f).Cutting(-.6f, -.2f, -.7f),
            }),
            Pass(.50f, Prowling with { RightHand = new HandPlace(-.10f, -.40f, .80f, .70f).Pointing(-.30f, -.30f, .90f)
                .Cutting(-.2f, -.9f, -.3f) }),
            Settle(1, Prowling)),
        new KeyedClip("Heavy", 1, false, .015f,
            Start(.15f, Prowling),
            Top(.66f, Prowling with
            {
                Hips = new(0, -.10f, -.08f), HipsTurn = new(-4, -10, 0), Back = new(-10, 12, 0), Look = new(2, 0, 0),
                RightFoot = new(.14f, .24f, 8, 12), LeftFoot = new(-.17f, -.20f, -46),
                RightHand = new HandPlace(.50f, .85f, -.10f, .80f).Pointing(.10f, .55f, -.83f).Cutting(0, .8f, .55f)
                    .Bent(1, .3f, .2f),
                LeftHand = new HandPlace(-.50f, .85f, -.10f, .80f).Pointing(-.10f, .55f, -.83f).Cutting(0, .8f, .55f)
                    .Bent(-1, .3f, .2f),
            }),
            Pass(.78f, Prowling with
            {
                Hips = new(0, -.04f, .04f), HipsTurn = new(0, -16, 0), Back = new(-4, 10, 0),
                RightFoot = new(.14f, .34f, 8, 0, .06f), LeftFoot = new(-.17f, -.26f, -44, 30),
                RightHand = new HandPlace(.30f, .95f, .20f, .94f).Pointing(.05f, 1, .05f).Cutting(0, 0, 1),
                LeftHand = new HandPlace(-.30f, .95f, .20f, .94f).Pointing(-.05f, 1, .05f).Cutting(0, 0, 1),
            }),
            Contact(.85f, Prowling with
            {
                Hips = new(0, -.28f, .15f), HipsTurn = new(14, -24, 0), Back = new(34, 12, 0), Look = new(8, 0, 0),
                RightFoot = new(.14f, .42f, 6), LeftFoot = new(-.17f, -.42f, -42, 40),
                RightHand = new HandPlace(.12f, -.20f, 1, .95f).Pointing(-.05f, -.30f, .95f).Cutting(0, -.95f, -.3f),
                LeftHand = new HandPlace(-.12f, -.20f, 1, .95f).Pointing(.05f, -.30f, .95f).Cutting(0, -.95f, -.3f),
            }),
            End(.88f, Prowling with
            {
                Hips = new(0, -.31f, .16f), HipsTurn = new(16, -24, 0), Back = new(40, 12, 0), Look = new(8, 0, 0),
                RightFoot = new(.14f, .42f, 6), LeftFoot = new(-.17f, -.42f, -42, 40),
                RightHand = new HandPlace(.10f, -.62f, .80f, .92f).Pointing(-.10f, -.80f, .60f).Cutting(0, -.6f, -.8f),
                LeftHand = new HandPlace(-.10f, -.62f, .80f, .92f).Pointing(.10f, -.80f, .60f).Cutting(0, -.6f, -.8f),
            })),
        new KeyedClip("Throw", 1, false, .015f,
            Start(.032f, Prowling with { RightHand = Forward }),
            Top(.258f, Prowling with
            {
                Hips = new(.01f, -.13f, -.05f), HipsTurn = new(0, 10, 0), Back = new(-6, 40, -8), Look = new(0, 2, 0),
                RightHand = new HandPlace(.62f, .60f, -.35f, .74f).Pointing(.30f, .50f, -.80f).Cutting(.2f, .8f, .5f)
                    .Bent(1, .1f, -.2f),
                LeftHand = OffHand with { Direction = new(-.15f, -.05f, 1), Extent = .86f },
            }),
            Contact(.339f, Prowling with
            {
                Hips = new(0, -.17f, .10f), HipsTurn = new(10, -38, 0), Back = new(20, 2, 2),
                RightFoot = new(.13f, .34f, 6), LeftFoot = new(-.17f, -.32f, -48, 32),
                RightHand = new HandPlace(.12f, .32f, .95f, .96f).Pointing(.20f, .40f, .90f).Cutting(0, -.9f, .4f),
                LeftHand = OffHand with { Direction = new(-.80f, -.40f, .10f), Extent = .66f },
            }),
            Pass(.452f, Prowling with
            {
                Hips = new(-.01f, -.20f, .11f), HipsTurn = new(12, -52, 0), Back = new(28, -18, 4),
                RightFoot = new(.13f, .34f, 6), LeftFoot = new(-.17f, -.32f, -50, 34),
                RightHand = new HandPlace(-.35f, -.35f, .85f, .92f).Pointing(.10f, -.30f, .95f).Cutting(0, -.95f, -.3f),
            }),
            End(.55f, Prowling with
            {
                Hips = new(0, -.19f, .07f), HipsTurn = new(10, -46, 0), Back = new(26, -10, 3),
                RightFoot = new(.13f, .28f, 6), LeftFoot = new(-.17f, -.28f, -48, 26),
                RightHand = new HandPlace(-.20f, -.62f, .70f, .84f).Pointing(.15f, -.42f, .90f).Cutting(0, -.9f, -.42f),
            }),
            Settle(1, Prowling)),
        new KeyedClip("Lunge", 1, false, .015f,
            Start(.147f, Prowling with
            {
                Hips = new(0, -.32f, -.04f), HipsTurn = new(18, -40, 0), Back = new(34, -24, 4), Look = new(0, -6, 0),
                RightFoot = new(.13f, .18f, 6), LeftFoot = new(-.16f, -.22f, -40, 40),
                RightHand = new HandPlace(-.55f, -.25f, .55f, .60f).Pointing(-.70f, .10f, .50f).Cutting(.5f, 0, .8f),
            }),
            Pass(.22f, Prowling with
            {
                Hips = new(0, .02f, .10f), HipsTurn = new(12, -44, 0), Back = new(10, -20, 3),
                RightFoot = new(.12f, .42f, 4, -14, .28f), LeftFoot = new(-.14f, -.46f, -30, 74, .16f),
                RightHand = new HandPlace(-.50f, .12f, .75f, .74f).Pointing(-.65f, .10f, .72f).Cutting(.7f, 0, .7f),
                LeftHand = OffHand with { Direction = new(-.80f, .10f, -.45f), Extent = .88f },
            }),
            Contact(.279f, Prowling with
            {
                Hips = new(.01f, -.16f, .18f), HipsTurn = new(16, -26, 0), Back = new(24, 6, 0),
                RightFoot = new(.13f, .50f, 6, 0, .01f), LeftFoot = new(-.16f, -.44f, -40, 60, .04f),
                RightHand = new HandPlace(.14f, .02f, 1, .98f).Pointing(.20f, .05f, 1).Cutting(1, 0, -.2f),
                LeftHand = OffHand with { Direction = new(-.90f, .05f, -.40f), Extent = .90f },
            }),
            Pass(.346f, Prowling with
            {
                Hips = new(.03f, -.26f, .18f), HipsTurn = new(14, -4, 0), Back = new(26, 26, -4), Look = new(2, 4, 0),
                RightFoot = new(.14f, .48f, 12), LeftFoot = new(-.17f, -.42f, -40, 46),
                RightHand = new HandPlace(.88f, .02f, .45f, .94f).Pointing(.90f, .10f, .30f).Cutting(.3f, 0, -.95f),
            }),
            End(.46f, Prowling with
            {
                Hips = new(.02f, -.26f, .12f), HipsTurn = new(12, -4, 0), Back = new(28, 30, -4), Look = new(2, 6, 0),
                RightFoot = new(.14f, .40f, 12), LeftFoot = new(-.17f, -.36f, -40, 40),
                RightHand = new HandPlace(.92f, -.15f, .05f, .86f).Pointing(.70f, .15f, -.10f).Cutting(.1f, 0, -.95f),
            }),
            Settle(1, Prowling)),
        Moves.Whirl(Prowling, Prowling, low: .08f),
        Moves.Roll(Prowling),
        Moves.Flinch("Hit", Prowling, (Start: .05f, Contact: .30f, End: .70f), back: new(-34, 24, 12)),
        new KeyedClip("Death", 1, false, 0,
            Start(.513f, Prowling.Moved(new(0, .04f, -.04f), new(-8, 10, 0), new(-26, 10, 8), new(-24, 12, 8))),
            Pass(.55f, Prowling with
            {
                Tumble = new(0, 40, 0), Hips = new(0, -.30f, 0), HipsTurn = new(4, 10, 6), Back = new(14, 12, 14),
                Look = new(24, 10, 16),
                RightFoot = new(.14f, .12f, 8, 30), LeftFoot = new(-.16f, -.20f, -40, 60),
                RightHand = new HandPlace(.20f, -.50f, .60f, .56f).Pointing(.2f, -.5f, .7f),
                LeftHand = new(-.60f, -.70f, .20f, .84f),
            }),
            Pass(.588f, OnTheSide with { Tumble = new(30, 70, 46), Back = new(26, 0, 0) }),
            Contact(.62f, OnTheSide, Flow.Crash),
            End(.66f, OnTheSide.Moved(back: new(-10, 6, 0), look: new(-14, 4, 0)))));

    /// <summary>Curled up on the left side, one arm stretched out.</summary>
    private static Stance OnTheSide => new()
    {
        Tumble = new(0, 90, 88), Back = new(26, 10, 0), Look = new(34, 10, 0),
        RightFoot = new(.10f, .34f, 10, 40, .34f), LeftFoot = new(-.08f, .12f, -10, 50, .16f),
        RightHand = new HandPlace(-.10f, -.35f, .80f, .74f).Pointing(-.05f, .3f, .9f),
        LeftHand = new HandPlace(-.15f, .80f, .45f, .90f).Pointing(0, .60f, .80f),
    };
}
