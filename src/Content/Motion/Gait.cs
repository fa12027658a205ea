using System.Numerics;
using Content.Rigging;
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
    public float Width { get; init; } = .085f;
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
        if (OtherCarriage is var (other, part)) carriage = PostureRow.Between(carriage, body.Resolve(other), part);
        var stride = Speed * Seconds / (body.Scale * BodyScale);

        // The hips are lowered until both feet can reach the ground at every moment.
        var sink = Frames.Max(share => body.HipDrop(At(share, stride, carriage)));
        return share => At(share, stride, carriage with { Hips = carriage.Hips - new Vector3(0, sink, 0) });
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

    private Posture At(float share, float stride, Posture carriage)
    {
        // Waves over one round: the first peaks when the left foot is in front, the second when it carries the body. The third has a
        // peak over each standing foot.
        float forward = Cos(share * Tau), carries = Cos((share - ContactShare / 2) * Tau), over = Cos((share - ContactShare / 2) * 2 * Tau);
        var fall = Limp * Math.Max(0, carries);
        return carriage with
        {
            Hips = carriage.Hips + new Vector3(-Weight.Out * carries, Weight.Rise * over - .05f * fall, 0),
            HipsTurn = carriage.HipsTurn + new Vector3(0, Hips.Turn * forward, Hips.Drop * -carries + 5 * fall),
            Back = carriage.Back
                + new Vector3(Shoulders.Nod * -over + 6 * fall, -(Hips.Turn + Shoulders.Turn) * forward, Hips.Drop * carries),
            LeftArm = Swung(carriage.LeftArm, -Arms.Left * Cos((share - .04f) * Tau)),
            RightArm = Swung(carriage.RightArm, Arms.Right * Cos((share - .04f) * Tau)),
            LeftFoot = Tread(share, stride, -1), RightFoot = Tread(share + .5f, stride, 1),
        };
    }

    /// <summary>Returns where a foot is, counted from the moment it lands.</summary>
    private FootPlace Tread(float share, float stride, float side)
    {
        share -= Floor(share);
        float way = stride * ContactShare, front = way / 2 + FootOffset, limp = side < 0 ? Limp : 0;
        float x = side * Width, yaw = side * ToesOut;
        if (share < ContactShare)
        {
            var stood = share / ContactShare;
            var landing = 1 - Smooth(stood / .22f);
            var leaving = Math.Clamp((stood - .55f) / .45f, 0, 1);
            return new(x, front - way * stood, yaw, Sole.Lands * landing + Sole.Leaves * leaving * leaving);
        }
        var flown = (share - ContactShare) / (1 - ContactShare);

        // A foot leaves and meets the ground at nearly the ground's own speed. In long strides, that alone would carry it too far.
        var walks = Math.Clamp((ContactShare - .34f) / .2f, 0, 1);
        var pull = stride * (1 - ContactShare) * float.Lerp(.45f, .95f, walks);
        float squared = flown * flown, cubed = squared * flown;
        var z = front - way + way * (3 * squared - 2 * cubed)
            - pull * (cubed - 2 * squared + flown) - pull * (cubed - squared);

        // The foot is highest soon after it left the ground; then the knee comes through and the foot reaches down.
        float rises = 1.3f, sinks = float.Lerp(1.8f, 1.5f, walks), highest = rises / (rises + sinks);
        var height = Lift * (1 - .6f * limp) * Pow(flown / highest, rises) * Pow((1 - flown) / (1 - highest), sinks);
        var sole = float.Lerp(Sole.Leaves * (1 + .5f * Smooth(flown / .25f)), Sole.Lands, Smooth((flown - .15f) / .8f));
        return new(x * (1 - .25f * Sin(flown * PI)), z, yaw, sole, height);
    }

    /// <summary>Swings an arm forward. The hand turns along only in part.</summary>
    private static Arm Swung(Arm arm, float forward) =>
        arm.Turned(PoseSolver.Degrees(new(-forward, 0, 0)), PoseSolver.Degrees(new(-forward * .35f, 0, 0)))
            with { Extent = arm.Extent - Math.Max(0, forward) * .0016f };

    private static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
