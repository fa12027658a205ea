using System.Numerics;
using Content.Rigging;
using Engine.Numerics;
using static System.MathF;

namespace Content.Motion;

/// <summary>
/// A walk or run in place, two steps a round; the left foot lands at 0. A foot on the ground moves back at exactly the speed of the
/// body. Lengths are metres on a man of 1.8 m, angles are degrees.
/// </summary>
/// <param name="Speed">Metres a second over the ground at the clip's own pace.</param>
public sealed record Gait(string Name, float Speed, float Seconds) : Clip(Name, Seconds, true)
{
    /// <summary>
    /// The gait at slow speeds, if the body steps in another way there. It is for bodies of which the game knows only one gait.
    /// </summary>
    public Gait? SlowGait { get; init; }

    /// <summary>Factor by which the game enlarges these bodies. The speed is that of the enlarged body.</summary>
    public float BodyScale { get; init; } = 1;

    /// <summary>How trunk, head and hands are held between the steps.</summary>
    public required Stance Carriage { get; init; }

    /// <summary>Share of a round for which each foot is on the ground: more than half is a walk, less a run.</summary>
    public float ContactShare { get; init; } = .62f;

    /// <summary>Metres before the hips of the middle of a foot's way on the ground.</summary>
    public float FootOffset { get; init; }
    /// <summary>Metres to either side of the middle at which the feet tread.</summary>
    public float Width { get; init; } = .085f;
    /// <summary>Degrees that the toes point outwards.</summary>
    public float ToesOut { get; init; } = 8;

    /// <summary>Metres that the passing foot is lifted.</summary>
    public float Lift { get; init; } = .09f;

    /// <summary>Degrees of the sole when it lands (toes up is below 0) and when it leaves the ground.</summary>
    public (float Lands, float Leaves) Sole { get; init; } = (-16, 48);

    /// <summary>Metres that the hips rise above the standing foot (in a run they sink), and swing out over it.</summary>
    public (float Rise, float Out) Weight { get; init; } = (.022f, .022f);

    /// <summary>Degrees that the hips turn with the leg that steps forward, and drop on its side.</summary>
    public (float Turn, float Drop) Hips { get; init; } = (6, 4);

    /// <summary>Degrees that the shoulders turn against the hips, and that the back nods with each step.</summary>
    public (float Turn, float Nod) Shoulders { get; init; } = (10, 2);

    /// <summary>Degrees that the left and the right arm swing to and fro.</summary>
    public (float Left, float Right) Arms { get; init; } = (24, 18);

    /// <summary>How lame the left leg is, from 0 to 1: it is dragged, and the body falls onto it.</summary>
    public float Limp { get; init; }

    /// <summary>Another carriage that is mixed in, and its share.</summary>
    public (Stance Carriage, float Share)? OtherCarriage { get; init; }

    public override float[] Frames => [.. Enumerable.Range(0, 41).Select(i => i / 40f)];

    public override Func<float, Posture> On(Skeleton body)
    {
        var carriage = body.Resolve(Carriage);
        if (OtherCarriage is { } other) carriage = PostureRow.Between(carriage, body.Resolve(other.Carriage), other.Share);
        var stride = Speed * Seconds / (body.Scale * BodyScale);

        // The hips are lowered until both feet can reach the ground at every moment.
        var sink = Frames.Max(moment => body.HipDrop(At(moment, stride, carriage)));
        return moment => At(moment, stride, carriage with { Hips = carriage.Hips - new Vector3(0, sink, 0) });
    }

    /// <summary>
    /// Returns a gait between this one and a faster one. Mixed poses of a walk and a run would drag a foot that stands in one and flies
    /// in the other, so the numbers that make up the gaits are mixed instead.
    /// </summary>
    public Gait Mixed(Gait other, float share)
    {
        float Mix(float from, float to) => float.Lerp(from, to, share);
        (float, float) Both((float, float) from, (float, float) to) => (Mix(from.Item1, to.Item1), Mix(from.Item2, to.Item2));
        return new($"{Name} {share:0.##} {other.Name}", Mix(Speed, other.Speed), Mix(Seconds, other.Seconds))
        {
            BodyScale = BodyScale, Carriage = Carriage, OtherCarriage = (other.Carriage, share),
            ContactShare = Mix(ContactShare, other.ContactShare), FootOffset = Mix(FootOffset, other.FootOffset), Width = Mix(Width, other.Width),
            ToesOut = Mix(ToesOut, other.ToesOut), Lift = Mix(Lift, other.Lift), Limp = Mix(Limp, other.Limp),
            Sole = Both(Sole, other.Sole), Weight = Both(Weight, other.Weight), Hips = Both(Hips, other.Hips),
            Shoulders = Both(Shoulders, other.Shoulders), Arms = Both(Arms, other.Arms),
        };
    }

    private Posture At(float moment, float stride, Posture carriage)
    {
        // Waves over one round: the first peaks when the left foot is in front, the second when it carries the body. The third has a
        // peak over each standing foot.
        float leftAhead = Cos(moment * Tau), leftCarries = Cos((moment - ContactShare / 2) * Tau),
            overFoot = Cos((moment - ContactShare / 2) * 2 * Tau);
        var limping = Limp * Math.Max(0, leftCarries);
        return carriage with
        {
            Hips = carriage.Hips + new Vector3(-Weight.Out * leftCarries, Weight.Rise * overFoot - .05f * limping, 0),
            HipsTurn = carriage.HipsTurn + new Vector3(0, Hips.Turn * leftAhead, Hips.Drop * -leftCarries + 5 * limping),
            Back = carriage.Back
                + new Vector3(Shoulders.Nod * -overFoot + 6 * limping, -(Hips.Turn + Shoulders.Turn) * leftAhead, Hips.Drop * leftCarries),
            LeftArm = Swung(carriage.LeftArm, -Arms.Left * Cos((moment - .04f) * Tau)),
            RightArm = Swung(carriage.RightArm, Arms.Right * Cos((moment - .04f) * Tau)),
            LeftFoot = Tread(moment, stride, -1), RightFoot = Tread(moment + .5f, stride, 1),
        };
    }

    /// <summary>Returns where a foot is, counted from the moment it lands.</summary>
    private FootPlace Tread(float moment, float stride, float side)
    {
        moment -= Floor(moment);
        float contactLength = stride * ContactShare, landingZ = contactLength / 2 + FootOffset, limp = side < 0 ? Limp : 0;
        float x = side * Width, yaw = side * ToesOut;
        if (moment < ContactShare)
        {
            var contactProgress = moment / ContactShare;
            var landing = 1 - Smooth.Ease(contactProgress / .22f);
            var leaving = Math.Clamp((contactProgress - .55f) / .45f, 0, 1);
            return new(x, landingZ - contactLength * contactProgress, yaw, Sole.Lands * landing + Sole.Leaves * leaving * leaving);
        }
        var flightProgress = (moment - ContactShare) / (1 - ContactShare);

        // A foot leaves and meets the ground at nearly the ground's own speed. In long strides, that alone would carry it too far.
        var walkShare = Math.Clamp((ContactShare - .34f) / .2f, 0, 1);
        var endSpeed = stride * (1 - ContactShare) * float.Lerp(.45f, .95f, walkShare);
        float flightSquared = flightProgress * flightProgress, flightCubed = flightSquared * flightProgress;
        // A Hermite curve from the place where the foot leaves the ground to the one where it lands, with this speed at both ends.
        var z = landingZ - contactLength + contactLength * (3 * flightSquared - 2 * flightCubed)
            - endSpeed * (flightCubed - 2 * flightSquared + flightProgress) - endSpeed * (flightCubed - flightSquared);

        // The foot is highest soon after it left the ground; then the knee comes through and the foot reaches down.
        float riseExponent = 1.3f, fallExponent = float.Lerp(1.8f, 1.5f, walkShare), highest = riseExponent / (riseExponent + fallExponent);
        var height = Lift * (1 - .6f * limp) * Pow(flightProgress / highest, riseExponent) * Pow((1 - flightProgress) / (1 - highest), fallExponent);
        var sole = float.Lerp(Sole.Leaves * (1 + .5f * Smooth.Ease(flightProgress / .25f)), Sole.Lands, Smooth.Ease((flightProgress - .15f) / .8f));
        return new(x * (1 - .25f * Sin(flightProgress * PI)), z, yaw, sole, height);
    }

    /// <summary>Swings an arm forward. The hand turns along only in part.</summary>
    private static Arm Swung(Arm arm, float forward) =>
        arm.Turned(PoseSolver.Degrees(new(-forward, 0, 0)), PoseSolver.Degrees(new(-forward * .35f, 0, 0)))
            with { Extent = arm.Extent - Math.Max(0, forward) * .0016f };
}
