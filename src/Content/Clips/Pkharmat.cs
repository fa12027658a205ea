/*
 * Builds the clips of one large body as plain data, once, during static initialisation. One
 * resting pose, AtTheForge, is the root: the shared Moves take it whole, and the poses of the
 * hammer blow are copies of it with some members replaced, so a change there runs through all of
 * those clips. The gait alone writes its carriage from nothing and has to be changed separately to
 * match. Rig gathers the results, and Rigs lists it among the other bodies.
 */
using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the giant smith, who swings his hammer like a craftsman: a short lift, and its weight does the rest. Moments are shares
/// of a clip; <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Pkharmat
{
    /// <summary>
    /// Must stay above Rig: static fields are set in the order in which they are written, and Rig
    /// reads this pose while it is being set. The hammer points almost straight up (.92), and its
    /// cutting direction lies nearly square to that: 0 + .92 times .2 - .20 times .95 is about
    /// -.006. Turn both together, or the tool loses that angle.
    /// </summary>
    private static readonly Stance AtTheForge = new()
    {
        Hips = new(.01f, -.07f, 0), HipsTurn = new(6, 18, 0), Back = new(18, -10, -2), Look = new(12, 0, 0),
        LeftFoot = new(X: -.27f, Z: .14f, Yaw: -12), RightFoot = new(.28f, -.12f, 32),
        RightHand = new HandPlace(.62f, -.55f, .45f, extent: .66f).Pointing(.18f, .92f, -.20f).Cutting(0, .2f, .95f).Bent(.7f, -.7f, -.5f),
        LeftHand = new HandPlace(-.40f, -.82f, .45f, .80f),
    };

    /// <summary>
    /// A copied pose replaces whole members: a new RightHand drops the old Pointing, Cutting and
    /// Bent, while members left out, such as the feet at .20, stay as at the forge. In Slam the
    /// hammer takes .18 of the clip from Start to Top and only .055 from there to Contact, the hand
    /// falling from .98 to -.30 while the hips sink from .01 to -.20. Contact and End place both
    /// feet alike, so they don't slide as the blow settles.
    /// </summary>
    public static readonly BodyClips Rig = new("Pkharmat",
        Moves.Stand(AtTheForge, seconds: 4.8f, depth: 2.4f, restless: 1),
        new Gait("Pkharmat_Walk", Speed: 1.86f, Seconds: 1.6f)
        {
            BodyScale = 2.1f, ContactShare = .54f, Width = .20f, ToesOut = 18, Lift = .10f, Sole = (-4, 26), Weight = (.010f, .08f),
            Hips = (8, 8),
            Shoulders = (16, 5),
            Arms = (16, 6),
            Carriage = new()
            {
                Hips = new(0, -.04f, .01f), HipsTurn = new(10, 0, 0), Back = new(20, 0, 0), Look = new(12, 0, 0),
                RightHand = new HandPlace(.55f, -.30f, .55f, .50f).Pointing(.25f, .62f, -.75f).Cutting(0, .75f, .62f)
                    .Bent(.7f, -.8f, -.2f),
                LeftHand = new(-.42f, -.88f, .18f, .86f),
            },
        },
        new KeyedClip("Slam", Seconds: 1, Loops: false, Lead: .008f,
            Start(.10f, AtTheForge),
            Pass(.20f, AtTheForge with
            {
                Hips = new(.03f, -.04f, -.04f), HipsTurn = new(-4, 28, 0), Back = new(-4, 14, -6),
                RightHand = new HandPlace(.75f, .60f, .05f, .80f).Pointing(.15f, .80f, -.50f).Cutting(0, .5f, .85f).Bent(1, -.1f, 0),
                LeftHand = new(-.30f, -.10f, .95f, .88f),
            }),
            Top(.28f, AtTheForge with
            {
                Hips = new(.02f, .01f, -.07f), HipsTurn = new(-8, 24, 0), Back = new(-24, 16, -4), Look = new(4, 0, 0),
                LeftFoot = new(-.27f, .20f, -12, -8, .04f),
                RightHand = new HandPlace(.40f, .98f, -.15f, .92f).Pointing(.05f, .62f, -.78f).Cutting(0, .78f, .62f)
                    .Bent(1, .2f, .2f),
                LeftHand = new(-.35f, .45f, .85f, .90f),
            }),
            Pass(.312f, AtTheForge with
            {
                Hips = new(0, -.05f, .03f), HipsTurn = new(10, 8, 0), Back = new(8, 4, 0), Look = new(14, 0, 0),
                LeftFoot = new(-.28f, .24f, -12), RightFoot = new(.28f, -.14f, 32, 8),
                RightHand = new HandPlace(.20f, .72f, .65f, .97f).Pointing(0, .85f, .52f).Cutting(0, -.5f, .85f),
                LeftHand = new(-.60f, .10f, .70f, .84f),
            }),
            Contact(.335f, AtTheForge with
            {
                Hips = new(-.01f, -.20f, .05f), HipsTurn = new(24, -8, 0), Back = new(38, -12, 2), Look = new(36, 0, 0),
                LeftFoot = new(-.28f, .24f, -12), RightFoot = new(.28f, -.15f, 32, 16),
                RightHand = new HandPlace(-.05f, -.30f, .95f, .95f).Pointing(-.05f, -.25f, .96f).Cutting(0, -.97f, -.22f),
                LeftHand = new(-.70f, -.55f, -.20f, .88f),
            }, Flow.Crash),
            End(.36f, AtTheForge with
            {
                Hips = new(-.01f, -.22f, .06f), HipsTurn = new(26, -8, 0), Back = new(42, -12, 2), Look = new(34, 0, 0),
                LeftFoot = new(-.28f, .24f, -12), RightFoot = new(.28f, -.15f, 32, 16),
                RightHand = new HandPlace(-.05f, -.34f, .94f, .94f).Pointing(-.05f, -.25f, .96f).Cutting(0, -.97f, -.2f),
                LeftHand = new(-.72f, -.45f, -.30f, .90f),
            })),
        Moves.Hurl(AtTheForge),
        Moves.Bellow(AtTheForge),
        Moves.Topple(AtTheForge));
}
