using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of a thrall, a starved man: bent by years of loads, half lame in one leg, the cleaver too heavy for him. He throws himself
/// after each blow and has to catch himself. Moments are shares of a clip; <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Thrall
{
    private static readonly Stance Bent = new()
    {
        Hips = new(-.02f, -.13f, .02f), HipsTurn = new(10, 12, -4), Back = new(28, -4, 7), Look = new(4, 6, 10),
        LeftFoot = new(X: -.15f, Z: .12f, Yaw: -14), RightFoot = new(.14f, -.14f, 30),
        RightHand = new HandPlace(.42f, -.92f, .10f, extent: .94f).Pointing(.30f, -.62f, .72f).Cutting(.1f, -.7f, -.6f),
        LeftHand = new HandPlace(-.22f, -.85f, .50f, .80f),
    };

    private static readonly Stance Dragging = new()
    {
        Hips = new(0, -.11f, .04f), HipsTurn = new(12, 0, -3), Back = new(30, 0, 6), Look = new(4, 0, 9),
        RightHand = new HandPlace(.44f, -.92f, -.10f, .95f).Pointing(.35f, -.62f, -.70f).Cutting(.2f, -.7f, .6f),
        LeftHand = new(-.18f, -.80f, .60f, .74f),
    };

    public static readonly BodyClips Rig = new("Thrall",
        Moves.Stand(Bent, seconds: 2.8f, depth: 2.2f, restless: 2.4f),
        new Gait("Thrall_Walk", Speed: 1.06f, Seconds: .9f)
        {
            ContactShare = .64f, Width = .10f, ToesOut = 14, Lift = .06f, Sole = (-4, 34), Weight = (.014f, .035f), Hips = (7, 6),
            Shoulders = (12, 4), Arms = (16, 12), Limp = 1, Carriage = Dragging,
        },
        new Gait("Thrall_Run", Speed: 2.67f, Seconds: .9f)
        {
            ContactShare = .36f, FootOffset = -.06f, Width = .10f, ToesOut = 12, Lift = .29f, Sole = (-2, 54), Weight = (-.035f, .035f),
            Hips = (10, 6),
            Shoulders = (18, 6), Arms = (34, 24), Limp = .45f,
            Carriage = Dragging with
            {
                Hips = new(0, -.12f, .07f), HipsTurn = new(16, 0, -2), Back = new(32, 0, 4), Look = new(0, 0, 7),
                RightHand = new HandPlace(.72f, -.55f, -.35f, .88f).Pointing(.55f, .25f, -.75f).Cutting(.3f, .6f, .6f),
                LeftHand = new(-.25f, -.45f, .90f, .84f),
            },
        },
        new KeyedClip("Lunge", Seconds: 1, Loops: false, Lead: .02f,
            Start(.02f, Bent),
            Top(.20f, Bent with
            {
                Hips = new(.03f, -.06f, -.07f), HipsTurn = new(-2, 26, 4), Back = new(-6, 34, -10), Look = new(-4, 4, -8),
                LeftFoot = new(-.15f, .20f, -10, -10, .05f), RightFoot = new(.15f, -.16f, 40),
                RightHand = new HandPlace(.62f, .85f, -.20f, .88f).Pointing(.05f, .50f, -.85f).Cutting(0, .85f, .5f).Bent(1, .2f, 0),
                LeftHand = new(-.30f, .20f, .90f, .86f),
            }),
            Pass(.245f, Bent with
            {
                Hips = new(.01f, -.10f, .05f), HipsTurn = new(8, 6, 0), Back = new(12, 10, -2), Look = new(2, 0, 0),
                LeftFoot = new(-.15f, .38f, -8, -6, .03f), RightFoot = new(.15f, -.24f, 36, 24),
                RightHand = new HandPlace(.40f, .75f, .55f, .94f).Pointing(.10f, .90f, .40f).Cutting(-.1f, -.4f, .9f),
            }),
            Contact(.275f, Bent with
            {
                Hips = new(-.02f, -.19f, .15f), HipsTurn = new(16, -16, -2), Back = new(24, -18, 4), Look = new(0, 0, 4),
                LeftFoot = new(-.15f, .40f, -8), RightFoot = new(.15f, -.32f, 34, 44),
                RightHand = new HandPlace(0, -.25f, 1, .97f).Pointing(-.15f, -.45f, .88f).Cutting(-.2f, -.85f, -.45f),
                LeftHand = new(-.80f, -.20f, -.40f, .88f),
            }),
            Pass(.335f, Bent with
            {
                Hips = new(-.04f, -.25f, .18f), HipsTurn = new(18, -30, -4), Back = new(32, -34, 8), Look = new(0, -4, 6),
                LeftFoot = new(-.15f, .40f, -8), RightFoot = new(.14f, -.30f, 32, 52),
                RightHand = new HandPlace(-.50f, -.72f, .55f, .92f).Pointing(-.85f, -.20f, .42f).Cutting(-.4f, -.3f, -.85f),
                LeftHand = new(-.75f, .30f, -.65f, .90f),
            }),
            End(.45f, Bent with
            {
                Hips = new(-.03f, -.19f, .10f), HipsTurn = new(16, -8, -4), Back = new(40, -16, 8), Look = new(10, 0, 8),
                LeftFoot = new(-.15f, .30f, -10), RightFoot = new(.14f, -.12f, 30, 10),
                RightHand = new HandPlace(-.48f, -.78f, .42f, .90f).Pointing(-.90f, -.16f, .36f).Cutting(-.3f, -.6f, -.7f),
            })),
        Moves.Flinch("Hit", Bent, (Start: .22f, Contact: .40f, End: .66f), back: new(-46, 24, 10), arms: 1.3f),
        Moves.Flinch("HitSide", Bent, (Start: .25f, Contact: .45f, End: .72f), back: new(-10, 30, -44), arms: 1.3f),
        Moves.Flinch("HitSideWire", Bent, (Start: .25f, Contact: .45f, End: .72f), back: new(-10, -30, 44), arms: 1.3f),
        new KeyedClip("Death", 1, false, 0,
            Start(.30f, Bent.Moved(new(0, .04f, -.05f), new(-16, 0, 0), new(-46, 16, 8), new(-30, 14, 6)) with
            {
                RightHand = new(.80f, .10f, .40f, .80f), LeftHand = new(-.75f, .25f, .40f, .84f),
            }),
            Pass(.37f, Bent with
            {
                Hips = new(.02f, -.30f, 0), HipsTurn = new(0, 20, 6), Back = new(10, 10, 14), Look = new(26, 10, 20),
                LeftFoot = new(-.15f, .06f, -14, 30), RightFoot = new(.14f, -.16f, 30, 64),
                RightHand = new(.60f, -.60f, .20f, .84f), LeftHand = new(-.40f, -.50f, .40f, .66f),
            }),
            Pass(.47f, Crumpled with { Tumble = new(24, 30, -44), Back = new(40, 0, 0) }),
            Contact(.56f, Crumpled, Flow.Crash),
            Pass(.60f, Crumpled.Moved(back: new(-8, 0, 0), look: new(10, 0, 0))),
            End(.76f, Crumpled with
            {
                Back = new(16, -14, 0), Look = new(24, -26, 0), RightFoot = new(.10f, -.04f, 10, 60, .12f),
                LeftFoot = new(-.08f, .10f, -10, 60, .22f),
            })));

    /// <summary>Lying on the right side, one knee drawn up, an arm under the head.</summary>
    private static Stance Crumpled => new()
    {
        Tumble = new(0, 40, -86), Back = new(22, -8, 0), Look = new(26, -14, 0),
        RightFoot = new(.10f, -.02f, 10, 60, .14f), LeftFoot = new(-.08f, .04f, -10, 60, .24f),
        RightHand = new HandPlace(.15f, .60f, .75f, .90f).Pointing(.02f, .80f, .60f).Cutting(0, .6f, -.8f),
        LeftHand = new(.10f, -.35f, .80f, .60f),
    };
}
