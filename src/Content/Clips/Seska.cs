/*
 * Makes the clips of a large body with a long blade from one pose and one blow that can come from
 * either side. Setting Rig, the only public member, runs Sweep twice, with side 1 and -1; Sweep
 * takes its first two poses from Raised and copies Waiting for the others. Waiting therefore
 * shapes both blows, the Roar clip and whatever Moves makes of it, but not the walk, whose
 * carriage is written out on its own. All of this happens once, and the result is a fixed list of
 * clips.
 */
using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>
/// Animations of the giantess in mail. She fences with a long stride, the great sword on her shoulder until it falls; hips turn before
/// shoulders, and shoulders before the blade. Moments are shares of a clip; <see cref="Stance"/> explains the numbers of a pose.
/// </summary>
public static class Seska
{
    /// <summary>
    /// Has to be set before Rig, which reads it directly and also through Sweep and Raised; only
    /// the order of the fields matters, not where the methods stand. The left foot is ahead (.20)
    /// and the right one behind (-.18, turned out by 44). The blows keep that footing on both
    /// sides, because foot places are not multiplied by side; at Top only the yaw shifts, by 10
    /// times side.
    /// </summary>
    private static readonly Stance Waiting = new()
    {
        Hips = new(0, -.07f, 0), HipsTurn = new(2, 22, 0), Back = new(4, -4, 0), Look = new(10, 0, 0),
        LeftFoot = new(X: -.19f, Z: .20f, Yaw: -8), RightFoot = new(.20f, -.18f, 44),
        RightHand = new HandPlace(.62f, -.48f, .50f, extent: .60f).Pointing(.28f, .74f, -.60f).Cutting(.1f, .6f, .75f),
        LeftHand = new HandPlace(-.30f, -.50f, .80f, .74f),
    };

    /// <summary>
    /// The opening pose of a sweep, with side 1 for a blow from her right and -1 for one from her
    /// left. Side flips sideways shifts and turns but not heights or forward leans: 1 gives hips
    /// .02 and a turn of 24, -1 gives -.02 and -24, and both keep -.06 and -2. The sword hand can't
    /// be flipped that way, as the right arm must reach across the body, so the left has its own
    /// place with a shorter extent (.62 against .80) and a bent elbow. Other values would scale the
    /// turns, and 0 would pick the left hand place without any turn. Feet, look and left hand stay
    /// as in Waiting.
    /// </summary>
    private static Stance Raised(float side) => Waiting with
    {
        Hips = new(.02f * side, -.06f, -.02f), HipsTurn = new(-2, 24 * side, 0), Back = new(-2, 16 * side, -3 * side),
        RightHand = side > 0
            ? new HandPlace(.80f, .15f, .10f, .80f).Pointing(.70f, .60f, -.40f).Cutting(.2f, .3f, .9f)
            : new HandPlace(-.50f, .10f, .60f, .62f).Pointing(-.70f, .60f, -.40f).Cutting(-.2f, .3f, .9f).Bent(.4f, -.3f, .9f),
    };

    /// <summary>
    /// A sweep from one side. The other side's is its mirror image, except that the same hand holds the sword. She bends down, since
    /// the blade would otherwise pass over the heads of men.
    /// </summary>
    private static KeyedClip Sweep(string name, float side) => new(name, Seconds: 1, Loops: false, Lead: .008f,
        Start(.10f, Raised(side)),

        // The game holds the clip here, with the blade raised, while she guards.
        Rest(.20f, Raised(side).Moved(new(0, -.03f, -.01f), new(0, 5 * side, 0), new(0, 5 * side, 0))),
        Top(.28f, Waiting with
        {
            Hips = new(.04f * side, -.14f, -.05f), HipsTurn = new(2, 40 * side, 0), Back = new(2, 38 * side, -6 * side),
            Look = new(10, 6 * side, 0),
            LeftFoot = new(-.19f, .22f, -8 + 10 * side), RightFoot = new(.21f, -.20f, 44 + 10 * side),
            RightHand = side > 0
                ? new HandPlace(.95f, .12f, -.30f, .92f).Pointing(1, .15f, -.25f).Cutting(.2f, 0, 1)
                : new HandPlace(-.72f, .05f, .55f, .70f).Pointing(-1, .15f, -.25f).Cutting(-.2f, 0, 1).Bent(.2f, -.3f, 1),
            LeftHand = new(side > 0 ? -.10f : -.80f, side > 0 ? -.20f : -.50f, side > 0 ? .95f : -.20f, .80f),
        }),
        Pass(.312f, Waiting with
        {
            Hips = new(.01f * side, -.16f, .03f), HipsTurn = new(8, 8 * side, 0), Back = new(10, 14 * side, -2 * side),
            Look = new(12, 0, 0),
            LeftFoot = new(-.20f, .26f, -8), RightFoot = new(.21f, -.20f, 44, 10),
            RightHand = side > 0
                ? new HandPlace(.85f, -.45f, .55f, .96f).Pointing(.72f, -.24f, .66f).Cutting(-.66f, 0, .75f)
                : new HandPlace(-.30f, -.45f, .90f, .86f).Pointing(-.72f, -.24f, .66f).Cutting(.66f, 0, .75f),
        }),
        Contact(.335f, Waiting with
        {
            Hips = new(-.01f * side, -.22f, .06f), HipsTurn = new(12, -14 * side, 0), Back = new(20, -8 * side, 2 * side),
            Look = new(16, 0, 0),
            LeftFoot = new(-.20f, .26f, -8), RightFoot = new(.21f, -.20f, 40, 16),
            RightHand = new HandPlace(.06f + .12f * -side, -.75f, .75f, .97f).Pointing(0, -.30f, .95f).Cutting(-side, 0, 0),
            LeftHand = new(-.85f, -.20f, .20f, .84f),
        }),
        Pass(.348f, Waiting with
        {
            Hips = new(-.03f * side, -.18f, .06f), HipsTurn = new(10, -26 * side, 0), Back = new(14, -24 * side, 4 * side),
            Look = new(13, -6 * side, 0),
            LeftFoot = new(-.20f, .26f, -8), RightFoot = new(.21f, -.20f, 38, 18),
            RightHand = side > 0
                ? new HandPlace(-.55f, -.62f, .70f, .90f).Pointing(-.70f, -.24f, .67f).Cutting(-.7f, 0, -.7f)
                : new HandPlace(.70f, -.62f, .60f, .95f).Pointing(.70f, -.24f, .67f).Cutting(.7f, 0, -.7f),
            LeftHand = new(-.90f, -.10f, -.05f, .86f),
        }),
        End(.36f, Waiting with
        {
            Hips = new(-.03f * side, -.16f, .05f), HipsTurn = new(8, -32 * side, 0), Back = new(12, -34 * side, 5 * side),
            Look = new(12, -8 * side, 0),
            LeftFoot = new(-.20f, .26f, -8), RightFoot = new(.21f, -.20f, 38, 18),
            RightHand = side > 0
                ? new HandPlace(-.80f, -.38f, .50f, .80f).Pointing(-.95f, -.12f, .30f).Cutting(-.3f, 0, -.95f).Bent(.3f, -.6f, .7f)
                : new HandPlace(.95f, -.35f, .25f, .95f).Pointing(.95f, -.12f, .30f).Cutting(.3f, 0, -.95f),
            LeftHand = new(-.90f, 0, -.25f, .88f),
        }));

    /// <summary>
    /// Slam carries the sword hand from .95 on her right at Top to -.80 at End, and SlamLeft from
    /// -.72 to .95. At Contact the hand is near the middle, at .06 - .12 = -.06 or .06 + .12 = .18,
    /// and the blade cuts towards -side. Both share one set of moments, so retiming Sweep retimes
    /// both. Roar, despite its name, is another swing of the blade: the hand starts behind her
    /// (-.80) and comes round to .20 and then .50 in front, while the back unwinds from 44 to -24.
    /// It strikes at .24, earlier than the sweeps at .335.
    /// </summary>
    public static readonly BodyClips Rig = new("Seska",
        Moves.Stand(Waiting, seconds: 4.6f, depth: 1.3f, restless: 1.6f),
        new Gait("Seska_Walk", Speed: 1.86f, Seconds: 1.4f)
        {
            BodyScale = 2.1f, ContactShare = .54f, Width = .13f, ToesOut = 8, Lift = .13f, Sole = (-10, 38), Weight = (.014f, .035f),
            Hips = (12, 6),
            Shoulders = (10, 2),
            Arms = (22, 8),
            Carriage = new()
            {
                Hips = new(0, -.06f, .01f), HipsTurn = new(5, 0, 0), Back = new(6, 0, 0), Look = new(10, 0, 0),
                RightHand = new HandPlace(.60f, -.52f, .50f, .58f).Pointing(.26f, .70f, -.66f).Cutting(.1f, .65f, .7f),
                LeftHand = new(-.38f, -.85f, .25f, .84f),
            },
        },
        Sweep("Slam", 1),
        Sweep("SlamLeft", -1),
        Moves.Hurl(Waiting),
        new KeyedClip("Roar", 1, false, .008f,
            Start(.02f, Waiting),
            Top(.20f, Waiting with
            {
                Hips = new(.02f, -.20f, -.02f), HipsTurn = new(6, 34, 0), Back = new(10, 44, -6), Look = new(10, -10, 0),
                LeftFoot = new(-.20f, .16f, 10), RightFoot = new(.22f, -.14f, 60),
                RightHand = new HandPlace(.55f, -.10f, -.80f, .90f).Pointing(.35f, 0, -.90f).Cutting(.9f, 0, .35f),
                LeftHand = new(.10f, -.20f, .95f, .70f),
            }),
            Contact(.24f, Waiting with
            {
                Hips = new(0, -.18f, 0), HipsTurn = new(6, -10, 0), Back = new(12, -16, 4), Look = new(12, -20, 0),
                LeftFoot = new(-.10f, .06f, 0, 16), RightFoot = new(.28f, -.04f, 30, 10),
                RightHand = new HandPlace(.85f, -.55f, .20f, .95f).Pointing(.90f, -.30f, .30f).Cutting(-.3f, 0, .95f),
                LeftHand = new(-.95f, .10f, -.10f, .90f),
            }, Flow.Pass),
            End(.30f, Waiting with
            {
                Hips = new(-.01f, -.15f, .02f), HipsTurn = new(4, -14, 0), Back = new(10, -24, 4), Look = new(10, -12, 0),
                LeftFoot = new(-.22f, .14f, -4), RightFoot = new(.20f, -.12f, 36),
                RightHand = new HandPlace(.70f, -.50f, .50f, .94f).Pointing(.75f, -.30f, .60f).Cutting(-.6f, 0, .75f),
                LeftHand = new(-.85f, -.10f, .30f, .84f),
            })),
        Moves.Topple(Waiting));
}
