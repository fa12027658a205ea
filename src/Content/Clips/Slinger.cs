/*
 * Describes a light body that whirls a sling, throws and runs, as a fixed list of clips. Wary is
 * the root pose: Rig hands it to Moves for standing and for the hit, and copies it for the throw,
 * while Whirling turns it into points on a circle for the wind-up. The two gaits spell out their
 * own carriages, so a change to Wary does not reach them. The death starts from Wary too, but then
 * goes over to Moves.OnTheBack, the lying pose, and changes how far the body has tumbled from key
 * to key.
 */
using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of a thrall who keeps his distance: on his toes, ducking, ready to run. Moments are shares of a clip; <see cref="Stance"/>
/// explains the numbers of a pose.
/// </summary>
public static class Slinger
{
    /// <summary>
    /// Must come before Rig, which reads it both directly and through Whirling while it is being
    /// set. The sling hangs down here (-.92), and both heels are a little raised. Whirling
    /// overrides nearly all of it: x and z give the point on the circle, scaled by .25 around a
    /// centre at .40 and .05. For x = .7 and z = -.7 the hand is at .40 + .175 = .575 and .05 -
    /// .175 = -.125, at a height of .95. Cutting (z, 0, -x) is square to Pointing, since x times z
    /// and z times -x cancel out.
    /// </summary>
    private static readonly Stance Wary = new()
    {
        Hips = new(.01f, -.15f, -.02f), HipsTurn = new(6, 34, 0), Back = new(24, -18, 2), Look = new(0, 0, 4),
        LeftFoot = new(X: -.13f, Z: .20f, Yaw: 0, Heel: 10), RightFoot = new(.15f, -.20f, 52, 8),
        RightHand = new HandPlace(.50f, -.72f, -.15f, extent: .80f).Pointing(.25f, -.92f, .10f).Cutting(.1f, 0, 1),
        LeftHand = new HandPlace(-.25f, -.35f, .85f, .70f),
    };

    /// <summary>A moment of the whirl, in which the sling circles above the head: the hand draws a small circle, and the wrist leads.</summary>
    private static Stance Whirling(float x, float z, float lean) => Wary with
    {
        Hips = new(.01f, -.10f, -.03f), HipsTurn = new(0, 44, 0), Back = new(4, lean, -4), Look = new(0, 0, 0),
        LeftFoot = new(-.12f, .24f, 4), RightFoot = new(.15f, -.22f, 62),
        RightHand = new HandPlace(.40f + x * .25f, .95f, .05f + z * .25f, .84f).Pointing(x, .18f, z).Cutting(z, 0, -x)
            .Bent(1, .1f, 0),
        LeftHand = new(-.15f, .10f, 1, .92f),
    };

    /// <summary>
    /// The order of the Whirling keys in Throw makes the circle: right and back, left and back,
    /// left and front, right and front, then right and back again. Cutting points along that path,
    /// so running the points the other way would turn the sling against its own motion. The last
    /// one leads into Top, where the hand is far behind (-.60), and by Contact at .465 it has come
    /// forward to .85. In Death the body tips backwards by -26, -66 and -90, landing at .58 with
    /// Flow.Crash; -88 at .61 is a small rebound before it settles at -90 again. The turn of -20
    /// stays the same throughout, or the body would spin as it falls.
    /// </summary>
    public static readonly BodyClips Rig = new("Slinger",
        Moves.Stand(Wary, seconds: 2.6f, depth: 1.8f, restless: 2.2f),
        new Gait("Slinger_Walk", Speed: 1.01f, Seconds: 1)
        {
            ContactShare = .60f, Width = .07f, Lift = .10f, Sole = (4, 40), Weight = (.012f, .025f), Hips = (9, 4),
            Shoulders = (10, 3), Arms = (16, 10),
            Carriage = new()
            {
                Hips = new(0, -.13f, .02f), HipsTurn = new(10, 0, 0), Back = new(26, 0, 0), Look = new(0, 0, 4),
                RightHand = new HandPlace(.45f, -.78f, .05f, .82f).Pointing(.20f, -.95f, .05f).Cutting(0, 0, 1),
                LeftHand = new(-.25f, -.55f, .70f, .70f),
            },
        },
        new Gait("Slinger_Run", Speed: 2.5f, Seconds: 1)
        {
            ContactShare = .33f, FootOffset = -.06f, Width = .08f, Lift = .34f, Sole = (4, 62), Weight = (-.035f, .02f), Hips = (12, 5),
            Shoulders = (18, 5),
            Arms = (40, 22),
            Carriage = new()
            {
                Hips = new(0, -.12f, .06f), HipsTurn = new(15, 0, 0), Back = new(30, 0, 0), Look = new(0, 0, 2),
                RightHand = new HandPlace(.62f, -.60f, -.20f, .74f).Pointing(.30f, -.70f, -.60f).Cutting(0, -.6f, .7f),
                LeftHand = new HandPlace(-.25f, -.65f, .55f, .70f).Bent(-.6f, -.5f, -.9f),
            },
        },
        new KeyedClip("Throw", Seconds: 1, Loops: false, Lead: .01f,
            Start(.05f, Wary),
            Pass(.11f, Whirling(.7f, -.7f, lean: 16)), Pass(.15f, Whirling(-.7f, -.7f, 12)), Pass(.18f, Whirling(-.7f, .7f, 6)),
            Pass(.21f, Whirling(.7f, .7f, 8)), Pass(.25f, Whirling(.9f, -.4f, 18)),
            Top(.29f, Wary with
            {
                Hips = new(.03f, -.14f, -.10f), HipsTurn = new(-6, 52, 0), Back = new(-8, 30, -8), Look = new(-2, 0, 0),
                LeftFoot = new(-.12f, .28f, 4, -12, .05f), RightFoot = new(.15f, -.22f, 66),
                RightHand = new HandPlace(.75f, .45f, -.60f, .92f).Pointing(.30f, .10f, -.95f).Cutting(.3f, .9f, .2f),
                LeftHand = new(-.20f, .25f, 1, .96f),
            }),
            Pass(.39f, Wary with
            {
                Hips = new(.01f, -.12f, .05f), HipsTurn = new(6, 16, 0), Back = new(6, 14, -2),
                LeftFoot = new(-.13f, .40f, 0), RightFoot = new(.15f, -.26f, 50, 26),
                RightHand = new HandPlace(.55f, .85f, .10f, .92f).Pointing(.30f, .75f, -.55f).Cutting(-.1f, .6f, .8f),
                LeftHand = new(-.60f, -.10f, .80f, .80f),
            }),
            Contact(.465f, Wary with
            {
                Hips = new(-.02f, -.17f, .13f), HipsTurn = new(14, -18, 0), Back = new(26, -12, 4), Look = new(4, 0, 0),
                LeftFoot = new(-.13f, .40f, 0), RightFoot = new(.15f, -.30f, 40, 50),
                RightHand = new HandPlace(.15f, .55f, .85f, .97f).Pointing(.05f, .35f, .94f).Cutting(0, -.94f, .35f),
                LeftHand = new(-.85f, -.40f, .15f, .74f),
            }),
            End(.52f, Wary with
            {
                Hips = new(-.03f, -.22f, .16f), HipsTurn = new(18, -28, 0), Back = new(38, -22, 6), Look = new(8, -6, 0),
                LeftFoot = new(-.13f, .40f, 0), RightFoot = new(.15f, -.30f, 38, 56),
                RightHand = new HandPlace(-.25f, -.45f, .85f, .95f).Pointing(-.15f, -.75f, .60f).Cutting(0, -.6f, -.75f),
                LeftHand = new(-.85f, -.30f, -.25f, .80f),
            })),
        Moves.Flinch("Hit", Wary, (Start: .22f, Contact: .40f, End: .66f), back: new(-44, -20, -10), arms: 1.3f),
        new KeyedClip("Death", 1, false, 0,
            Start(.30f, Wary.Moved(new(0, .05f, -.06f), new(-18, 0, 0), new(-44, -12, -8), new(-26, -10, -8)) with
            {
                RightHand = new(.85f, .30f, .20f, .86f), LeftHand = new(-.70f, .45f, .40f, .88f),
            }),
            Pass(.38f, Moves.OnTheBack with
            {
                Tumble = new(-26, -20, 0), Hips = new(0, -.10f, -.14f), Back = new(-10, 0, 0), Look = new(-14, 0, 0),
                RightFoot = new(.14f, .26f, 10, 0, .10f), LeftFoot = new(-.14f, .34f, -10, -10, .22f),
                RightHand = new(.85f, .30f, .10f, .88f), LeftHand = new(-.80f, .40f, .20f, .88f),
            }),
            Pass(.48f, Moves.OnTheBack with
            {
                Tumble = new(-66, -20, 0), Back = new(16, 0, 0), Look = new(20, 0, 0),
                RightFoot = new(.16f, .30f, 20, 10, .26f), LeftFoot = new(-.14f, .36f, -10, 10, .40f),
            }),
            Contact(.58f, Moves.OnTheBack with { Tumble = new(-90, -20, 0) }, Flow.Crash),
            Pass(.61f, Moves.OnTheBack with
            {
                Tumble = new(-88, -20, 0), Back = new(10, 0, 0), LeftFoot = new(-.14f, .08f, -10, 10, .22f),
            }),
            End(.75f, Moves.OnTheBack with
            {
                Tumble = new(-90, -20, 0), Look = new(-10, -50, -8), LeftFoot = new(-.22f, -.10f, -50, 24, .10f),
            })));
}
