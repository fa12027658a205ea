using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the stone giant. He moves like a landslide: slow to begin, then all at once, and slow to come to rest. His knuckles hang
/// at his knees, and the club rests on the ground. Moments are shares of a clip; <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Giant
{
    private static readonly Stance Looming = new()
    {
        Hips = new(0, -.05f, 0), HipsTurn = new(4, 10, 0), Back = new(10, -6, 0), Look = new(14, 0, 0),
        LeftFoot = new(X: -.27f, Z: .12f, Yaw: -14), RightFoot = new(.27f, -.10f, 26),
        RightHand = new HandPlace(.42f, -.90f, .28f, extent: .90f).Pointing(.30f, -.42f, .85f).Cutting(0, -.9f, -.4f),
        LeftHand = new HandPlace(-.35f, -.95f, .28f, .90f),
    };

    /// <summary>The top of a blow, with body and club raised as high as they go.</summary>
    private static readonly Stance Towering = Looming with
    {
        Hips = new(0, -.01f, -.06f), HipsTurn = new(-10, 6, 0), Back = new(-30, 4, 0), Look = new(0, 0, 0),
        LeftFoot = new(-.28f, .18f, -14), RightFoot = new(.28f, -.14f, 30),
        RightHand = new HandPlace(.55f, .80f, -.05f, .68f).Pointing(-.35f, .72f, -.60f).Cutting(0, .85f, .5f).Bent(1, .1f, .3f),
        LeftHand = new HandPlace(-.60f, .80f, .10f, .66f).Bent(-1, .1f, .3f),
    };

    private static readonly Stance Smashed = Looming with
    {
        Hips = new(0, -.20f, .02f), HipsTurn = new(24, -4, 0), Back = new(40, -8, 0), Look = new(34, 0, 0),
        LeftFoot = new(-.29f, .20f, -14), RightFoot = new(.28f, -.16f, 30, 14),
        RightHand = new HandPlace(-.05f, -.40f, .90f, .95f).Pointing(-.08f, -.20f, .97f).Cutting(0, -.97f, -.2f),
        LeftHand = new HandPlace(-.30f, -.66f, .70f, .95f),
    };

    public static readonly BodyClips Rig = new("Giant",
        Moves.Stand(Looming, seconds: 6.4f, depth: 1.9f, restless: 1.6f),
        new Gait("Giant_Walk", Speed: 1.86f, Seconds: 1.6f)
        {
            BodyScale = 2.1f, ContactShare = .52f, Width = .19f, ToesOut = 16, Lift = .15f, Sole = (-8, 30), Weight = (.014f, .075f),
            Hips = (10, 8),
            Shoulders = (15, 5),
            Arms = (20, 10),
            Carriage = new()
            {
                Hips = new(0, -.03f, 0), HipsTurn = new(7, 0, 0), Back = new(13, 0, 0), Look = new(14, 0, 0),
                RightHand = new HandPlace(.45f, -.88f, .10f, .86f).Pointing(.25f, -.20f, .95f).Cutting(0, -.95f, -.2f),
                LeftHand = new(-.38f, -.92f, .15f, .90f),
            },
        },
        new KeyedClip("Slam", Seconds: 1, Loops: false, Lead: .008f,
            Start(.10f, Looming.Moved(new(0, -.05f, .02f), new(6, 0, 0), new(10, 0, 0))),
            Pass(.19f, Looming with
            {
                Hips = new(.01f, -.10f, -.02f), HipsTurn = new(4, 12, 0), Back = new(6, 6, -4),
                RightHand = new HandPlace(.85f, .10f, .35f, .84f).Pointing(.35f, .85f, .25f).Cutting(0, -.2f, 1),
                LeftHand = new(-.80f, .10f, .50f, .84f),
            }),
            Top(.28f, Towering),
            Pass(.312f, Looming with
            {
                Hips = new(0, -.05f, .03f), HipsTurn = new(8, 0, 0), Back = new(6, 0, 0), Look = new(14, 0, 0),
                LeftFoot = new(-.29f, .20f, -14), RightFoot = new(.28f, -.15f, 30, 6),
                RightHand = new HandPlace(.22f, .75f, .62f, .96f).Pointing(0, .80f, .60f).Cutting(0, -.6f, .8f),
                LeftHand = new(-.35f, .70f, .65f, .94f),
            }),
            Contact(.335f, Smashed, Flow.Crash),
            End(.36f, Smashed.Moved(new(0, -.03f, .01f), new(4, 0, 0), new(6, 0, 0), new(-6, 0, 0)))),
        Moves.Hurl(Looming),
        Moves.Bellow(Looming),
        Moves.Flinch("Hit", Looming, (Start: .22f, Contact: .40f, End: .66f), back: new(-20, -18, -8), arms: .7f),
        Moves.Topple(Looming));
}
