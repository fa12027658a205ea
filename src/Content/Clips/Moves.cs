using System.Numerics;
using Content.Motion;
using Content.Rigging;
using static Content.Motion.Key;

namespace Content.Clips;

/// <summary>Animations that many bodies share, each from a stance of its own.</summary>
internal static class Moves
{
    /// <summary>Curled up like a ball; hands and knees before the chest.</summary>
    public static readonly Stance Curled = new()
    {
        Hips = new(0, 0, .15f), Back = new(80, 0, 0), Look = new(70, -30, 48),
        RightFoot = new(X: .10f, Z: .22f, Yaw: 5, Heel: 20, Lift: .46f), LeftFoot = new(-.10f, .18f, -5, 20, .44f),
        RightHand = new HandPlace(.10f, -.65f, .70f, extent: .66f).Pointing(.3f, .5f, .3f), LeftHand = new(-.10f, -.65f, .70f, .66f),
    };

    public static readonly Stance FaceDown = new()
    {
        Tumble = new(90, 0, 0), Back = new(-8, 6, 0), Look = new(-10, 50, 0),
        RightFoot = new(.22f, -.17f, 40, 80, -.10f), LeftFoot = new(-.12f, -.19f, -40, 80, -.04f),
        RightHand = new HandPlace(.75f, .62f, .05f, .84f).Pointing(.2f, .9f, .1f), LeftHand = new(-.72f, -.40f, .05f, .74f),
    };

    public static readonly Stance OnTheBack = new()
    {
        Tumble = new(-90, 0, 0), Back = new(4, 0, 0), Look = new(-6, 30, 6),
        RightFoot = new(.24f, -.17f, 40, 30), LeftFoot = new(-.14f, -.13f, -14, 16, .10f),
        RightHand = new HandPlace(.90f, .10f, -.10f, .88f).Pointing(.8f, .5f, 0), LeftHand = new(-.62f, -.70f, -.05f, .80f),
    };

    /// <summary>
    /// Four breaths, the weight on one leg and then on the other, with a look to either side. The hands rise and fall with the chest.
    /// </summary>
    /// <param name="seconds">Seconds that two breaths take.</param>
    /// <param name="depth">Depth of a breath; 1 is a calm man's.</param>
    /// <param name="restless">How far the weight shifts and the head turns; 1 is a calm man's.</param>
    /// <param name="later">Another stance on the same feet, for four more breaths.</param>
    public static KeyedClip Stand(Stance stance, float seconds, float depth = 1, float restless = 1, Stance? later = null)
    {
        if (later is null) return new("Idle", Seconds: seconds * 2, Loops: true, Lead: 0, [.. Breaths(stance, from: 0, to: 1), Pass(1, stance)]);
        return new("Idle", seconds * 4.5f, true, 0,
            [.. Breaths(stance, 0, .44f), Rest(.44f, stance), .. Breaths(later, .5f, .94f), Rest(.94f, later), Pass(1, stance)]);

        IEnumerable<Key> Breaths(Stance around, float from, float to)
        {
            (float At, float Air, float Shift, float Look)[] beats =
            [
                (0, 0, 0, 0), (.10f, 1, .2f, .3f), (.22f, -.3f, .9f, 1.5f), (.34f, 1, 1, 1.4f), (.46f, -.3f, .8f, 0),
                (.59f, 1, -.2f, -.3f), (.71f, -.3f, -.8f, -1.6f), (.84f, 1, -.7f, -1.2f),
            ];
            return beats.Select(beat => Pass(float.Lerp(from, to, beat.At), Breath(around, beat.Air, beat.Shift, beat.Look)));
        }

        Stance Breath(Stance around, float breath, float weightShift, float look)
        {
            Vector3 aside = new(.022f * restless, 0, .006f * restless), sway = new(0, 2.5f * restless, 1.4f * restless);
            return around.Moved(
                new Vector3(0, .012f * depth, 0) * breath + aside * weightShift, sway * weightShift,
                new Vector3(-3.2f * depth, 0, 0) * breath - sway * weightShift, new Vector3(0, 9 * restless, 0) * look) with
            {
                LeftHand = Float(around.LeftHand, breath - weightShift * .5f), RightHand = Float(around.RightHand, breath + weightShift),
            };
        }

        HandPlace Float(HandPlace hand, float breath) => hand with
        {
            Direction = Vector3.Normalize(hand.Direction) + new Vector3(0, .030f, .018f) * breath * depth,
            Points = hand.Points is { } points ? Vector3.Normalize(points) + new Vector3(0, .05f, 0) * breath * depth : null,
        };
    }

    /// <summary>A body thrown back by a blow: the trunk first, then the head, while the feet stay.</summary>
    /// <param name="back">Degrees by which the trunk is thrown back: pitch, yaw and roll.</param>
    /// <param name="arms">How far the arms fly up; 1 is an armed man's.</param>
    public static KeyedClip Flinch(string name, Stance stance, (float Start, float Contact, float End) times, Vector3 back,
        float arms = 1)
    {
        var hipsShift = new Vector3(-back.Z * .0012f, -.025f, back.X * .0018f);
        var thrown = stance.Moved(hipsShift, back * .15f, back, back * .9f) with
        {
            RightHand = stance.RightHand with
            {
                Direction = Vector3.Normalize(stance.RightHand.Direction) + new Vector3(.35f, .45f, .15f) * arms,
                Extent = stance.RightHand.Extent * .94f,
            },
            LeftHand = stance.LeftHand with
            {
                Direction = Vector3.Normalize(stance.LeftHand.Direction) + new Vector3(-.30f, .55f, .35f) * arms,
                Extent = stance.LeftHand.Extent * .85f,
            },
        };
        return new(name, 1, false, .02f,
            Start(times.Start, stance), Contact(times.Contact, thrown, Flow.Rest),
            Pass(float.Lerp(times.Contact, times.End, .5f), stance.Moved(hipsShift * -.25f, default, back * -.18f, back * .1f)),
            End(times.End, stance));
    }

    /// <summary>A roll over the shoulder, back onto the feet.</summary>
    public static KeyedClip Roll(Stance stance)
    {
        var crouched = stance.Moved(new(0, -.24f, .02f), new(16, 0, 0), new(24, 0, 0), new(6, 0, 0));
        return new("Dodge", 1, false, 0,
            Start(.08f, crouched.Moved(new(0, 0, .06f), new(10, 0, 0), new(10, 0, 0), new(24, 0, 0)) with
            {
                RightHand = new HandPlace(.30f, -.55f, .70f, .80f).Pointing(.3f, .62f, .3f),
                LeftHand = new(-.20f, -.60f, .80f, .84f),
            }),
            Pass(.20f, Curled with { Tumble = new(80, 0, 0), Hips = new(0, -.20f, .15f),
                LeftFoot = new(-.12f, -.25f, 0, 40, .10f) }),
            Pass(.34f, Curled with { Tumble = new(180, 0, 0) }), Pass(.48f, Curled with { Tumble = new(280, 0, 0) }),
            Contact(.62f, crouched with { Tumble = new(360, 0, 0) }, Flow.Pass),
            End(.80f, stance with { Tumble = new(360, 0, 0) }));
    }

    /// <summary>One full turn to the left on the left foot, the weapon at arm's length.</summary>
    /// <param name="after">The stance in which the turn ends.</param>
    /// <param name="low">Metres by which the body crouches more than usual.</param>
    /// <param name="shield">The place of the left hand, if it doesn't fly out.</param>
    public static KeyedClip Whirl(Stance stance, Stance after, float low = 0, HandPlace? shield = null)
    {
        var spinning = stance with
        {
            Hips = new(0, -.15f - low, 0), HipsTurn = new(4, 0, 0), Back = new(8, -8, 4), Look = new(2, -24, 0),
            RightFoot = new(.34f, -.06f, 30, 0, .06f), LeftFoot = new(-.02f, -.10f, 0, 24),
        };
        return new("Whirlwind", 1, false, .010f,
            Start(.04f, stance with
            {
                Hips = new(0, -.12f - low, 0), HipsTurn = new(0, 30, 0), Back = new(6, 34, 0), Look = new(0, 20, 0),
                RightFoot = new(.15f, .14f, 40), LeftFoot = new(-.04f, -.10f, -20),
                RightHand = new HandPlace(.80f, .10f, -.55f, .84f).Pointing(.75f, .10f, -.65f).Cutting(.6f, .1f, .7f),
                LeftHand = shield ?? new(-.05f, -.25f, .90f, .62f),
            }),
            Contact(.29f, spinning with
            {
                Tumble = new(0, -170, 0),
                RightHand = new HandPlace(.96f, -.10f, .35f, .97f).Pointing(.95f, -.05f, .30f).Cutting(-.3f, 0, .95f),
                LeftHand = shield ?? new(-.95f, .10f, -.15f, .90f),
            }, Flow.Pass),
            Pass(.52f, spinning with
            {
                Tumble = new(0, -320, 0), Hips = new(0, -.13f - low, 0), Back = new(6, -14, 3), Look = new(0, -16, 0),
                RightFoot = new(.26f, .12f, 20, 0, .05f), LeftFoot = new(-.04f, -.10f, -14, 20),
                RightHand = new HandPlace(.72f, -.12f, .68f, .95f).Pointing(.55f, -.05f, .80f).Cutting(-.8f, 0, .55f),
                LeftHand = shield ?? new(-.90f, -.10f, -.30f, .84f),
            }),
            End(.74f, after with { Tumble = new(0, -360, 0) }));
    }

    /// <summary>A giant lifts a boulder from the ground and hurls it over his left shoulder.</summary>
    public static KeyedClip Hurl(Stance stance) => new("Throw", 1, false, .012f,
        Start(.05f, stance),
        Pass(.14f, stance with
        {
            Hips = new(-.03f, -.20f, 0), HipsTurn = new(22, -14, 4), Back = new(44, -16, 8), Look = new(30, -6, 0),
            LeftHand = new HandPlace(-.20f, -.95f, .35f, .95f),
        }),
        Pass(.22f, stance with
        {
            Hips = new(-.02f, -.14f, -.03f), HipsTurn = new(4, -24, 2), Back = new(6, -20, 6), Look = new(12, 0, 0),
            LeftHand = new HandPlace(-.72f, -.05f, .40f, .74f).Bent(-.8f, -.8f, -.2f),
        }),
        Top(.30f, stance with
        {
            Hips = new(-.05f, -.09f, -.08f), HipsTurn = new(-8, -36, 4), Back = new(-22, -30, 8), Look = new(4, 6, 0),
            RightFoot = stance.RightFoot with { Z = stance.RightFoot.Z + .10f, Heel = 14 },
            LeftHand = new HandPlace(-.62f, .72f, -.40f, .78f).Bent(-1, .1f, .1f),
            RightHand = stance.RightHand with { Direction = new(.45f, -.35f, .85f) },
        }),
        Pass(.39f, stance with
        {
            Hips = new(-.02f, -.06f, .02f), HipsTurn = new(4, -4, 0), Back = new(-4, -6, 2), Look = new(10, 0, 0),
            LeftHand = new HandPlace(-.35f, .98f, .05f, .90f).Bent(-1, .2f, .2f),
        }),
        Contact(.46f, stance with
        {
            Hips = new(.02f, -.11f, .06f), HipsTurn = new(14, 22, -2), Back = new(20, 16, -4), Look = new(14, 0, 0),
            LeftFoot = stance.LeftFoot with { Heel = 16 },
            LeftHand = new HandPlace(-.12f, .72f, .72f, .96f),
            RightHand = stance.RightHand with { Direction = new(.80f, -.55f, -.25f) },
        }),
        End(.52f, stance with
        {
            Hips = new(.03f, -.17f, .08f), HipsTurn = new(20, 32, -3), Back = new(34, 26, -6), Look = new(18, 6, 0),
            LeftFoot = stance.LeftFoot with { Heel = 24 },
            LeftHand = new HandPlace(.20f, -.35f, .92f, .95f),
            RightHand = stance.RightHand with { Direction = new(.85f, -.40f, -.45f) },
        }));

    /// <summary>A giant draws breath and roars: the chest opens first, then the arms, and the head last.</summary>
    public static KeyedClip Bellow(Stance stance) => new("Roar", 1, false, .02f,
        Start(.02f, stance),
        Pass(.12f, stance.Moved(new(0, -.09f, .02f), new(10, 0, 0), new(24, 0, 0), new(20, 0, 0)) with
        {
            LeftHand = new HandPlace(-.15f, -.80f, .60f, .80f),
            RightHand = stance.RightHand with { Direction = new(.25f, -.80f, .55f) },
        }),
        Pass(.22f, stance.Moved(new(0, .01f, -.03f), new(-10, 0, 0), new(-26, 0, 0), new(-26, 0, 0)) with
        {
            LeftHand = new HandPlace(-.90f, -.25f, .25f, .82f).Bent(-.4f, -.9f, -.4f),
            RightHand = stance.RightHand with { Direction = new(.90f, -.25f, .25f), Extent = .82f },
        }),
        Contact(.31f, stance.Moved(new(0, .02f, -.05f), new(-14, 0, 0), new(-38, 0, 0), new(-44, 0, 0)) with
        {
            LeftHand = new HandPlace(-.92f, .10f, -.20f, .90f).Bent(-.3f, -.9f, -.4f),
            RightHand = stance.RightHand with { Direction = new(.92f, .10f, -.20f), Extent = .90f },
        }, Flow.Rest),
        End(.42f, stance.Moved(new(0, -.01f, -.03f), new(-8, 0, 0), new(-28, 0, 0), new(-34, 0, 0)) with
        {
            LeftHand = new HandPlace(-.92f, -.10f, -.15f, .88f).Bent(-.3f, -.9f, -.4f),
            RightHand = stance.RightHand with { Direction = new(.92f, -.10f, -.15f), Extent = .88f },
        }));

    /// <summary>A giant sways, sinks to his knees and falls on his face.</summary>
    public static KeyedClip Topple(Stance stance) => new("Death", 1, false, 0,
        Start(.33f, stance.Moved(new(0, .01f, -.06f), new(-8, 0, 0), new(-24, 8, 4), new(-26, 8, 6)) with
        {
            LeftHand = new(-.85f, -.15f, .35f, .84f), RightHand = stance.RightHand with { Direction = new(.85f, -.15f, .35f) },
        }),
        Pass(.42f, stance with
        {
            Hips = new(0, -.32f, .04f), HipsTurn = new(4, 0, 2), Back = new(18, 0, 4), Look = new(34, 0, 8),
            LeftFoot = new(-.26f, -.22f, -10, 66), RightFoot = new(.26f, -.26f, 10, 66),
            LeftHand = new(-.40f, -.90f, .20f, .92f), RightHand = stance.RightHand with { Direction = new(.50f, -.85f, .20f) },
        }),
        Pass(.50f, FaceDown with
        {
            Tumble = new(34, 0, 6), Back = new(10, 0, 0), Look = new(26, 0, 0),
            LeftFoot = new(-.24f, -.26f, -10, 66, .24f), RightFoot = new(.24f, -.26f, 10, 66, .24f),
            LeftHand = new(-.60f, .10f, .75f, .90f), RightHand = new HandPlace(.75f, .10f, .60f, .92f).Pointing(.3f, .6f, .7f),
        }),
        Contact(.58f, OnTheFace, Flow.Crash),
        Pass(.62f, OnTheFace.Moved(back: new(-5, 0, 0), look: new(-8, 0, 0))),
        End(.75f, OnTheFace with { Look = new(-4, 62, 0), Back = new(-2, 6, 0) }));

    private static readonly Stance OnTheFace = FaceDown with
    {
        Back = new(-2, 4, 0), RightFoot = new(.32f, -.16f, 40, 80, -.10f), LeftFoot = new(-.26f, -.18f, -40, 80, -.05f),
        RightHand = new HandPlace(.70f, .70f, .15f, .94f).Pointing(.3f, .9f, .1f), LeftHand = new(-.85f, .10f, .15f, .90f),
    };
}
