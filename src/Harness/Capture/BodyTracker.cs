using System.Numerics;

namespace Harness.Capture;

/// <summary>Measures how the feet and hands of a body move from frame to frame.</summary>
internal sealed class BodyTracker
{
    /// <summary>
    /// Metres by which a foot must be ahead to count as the leading one, since feet that pass each other could otherwise count twice.
    /// </summary>
    private const float StepHysteresis = .04f;

    /// <summary>Degrees a second above which the body turns so fast that feet pass each other without a step.</summary>
    private const float Turning = 360;

    private readonly Transform actor;
    private readonly List<Transform> feet = [], hands = [];
    private readonly List<double> steps = [];
    private readonly Transform? left, right;
    private readonly Vector3[] feetAt, handsAt;
    private Vector3 bodyAt, facing;
    private float footTravel, bodyTravel, time, peak, reach;
    private int lead;

    public BodyTracker(SceneObject subject)
    {
        actor = subject.Transform;
        foreach (var bone in subject.GetAllInChildren<Transform>())
        {
            if (bone.Name is "LeftFoot" or "RightFoot") feet.Add(bone);
            if (bone.Name is "LeftHand" or "RightHand") hands.Add(bone);
        }
        (left, right) = (feet.Find(static bone => bone.Name == "LeftFoot"), feet.Find(static bone => bone.Name == "RightFoot"));
        feetAt = [.. feet.Select(static foot => foot.Position)];
        handsAt = [.. hands.Select(hand => actor.PointToLocal(hand.Position))];
        (bodyAt, facing) = (actor.Position, actor.Forward);
    }

    public string Feet => string.Join(',', feet.Select(static foot => foot.Name));

    /// <summary>Steps a second, over the last four steps.</summary>
    public float StepRate => steps.Count < 5 ? 0 : 4 / MathF.Max((float)(steps[^1] - steps[^5]), .001f);

    public float FootSpeed => time > 0 && feet.Count > 0 ? footTravel / time : -1;

    public float BodySpeed => time > 0 ? bodyTravel / time : 0;

    public (float Speed, float Reach) Hand => (peak, reach);

    public float HandTop => hands.Select(hand => actor.PointToLocal(hand.Position).Y).Append(0).Max();

    /// <summary>Degrees by which the hips are turned against the body.</summary>
    public float HipsYaw => Yaw("LeftUpLeg", "RightUpLeg");

    /// <summary>Metres by which each foot is ahead of the body.</summary>
    public float[] FeetAhead => [.. feet.Select(foot => actor.PointToLocal(foot.Position).Z)];

    public void Sample(float seconds, bool stepping)
    {
        var moved = Flat(actor.Position - bodyAt);
        (bodyAt, bodyTravel, time) = (actor.Position, bodyTravel + moved, time + seconds);
        var least = float.PositiveInfinity;
        for (var i = 0; i < feet.Count; i++)
        {
            least = MathF.Min(least, Flat(feet[i].Position - feetAt[i]));
            feetAt[i] = feet[i].Position;
        }
        if (feet.Count > 0) footTravel += least;
        for (var i = 0; i < hands.Count; i++)
        {
            var at = actor.PointToLocal(hands[i].Position);
            var speed = seconds > 0 ? Vector3.Distance(at, handsAt[i]) / seconds : 0;
            handsAt[i] = at;
            if (speed > peak) (peak, reach) = (speed, at.Z);
        }
        var turned = Angles.Between(facing, actor.Forward);
        facing = actor.Forward;
        CountSteps(stepping, turned > Turning * seconds);
    }

    /// <summary>Starts to measure speeds anew, for the next picture.</summary>
    public void Forget() => (footTravel, bodyTravel, time, peak) = (0, 0, 0, 0);

    public float Height(params ReadOnlySpan<string> bones)
    {
        var (sum, count) = (0f, 0);
        foreach (var name in bones)
        {
            if (actor.Descendant(name).OrNull() is not { } bone) continue;
            sum += actor.PointToLocal(bone.Position).Y;
            count++;
        }
        return count > 0 ? sum / count : 0;
    }

    /// <summary>Returns the degrees by which the line from a left bone to a right one is turned against the body.</summary>
    public float Yaw(string left, string right)
    {
        if (actor.Descendant(left).OrNull() is not { } from || actor.Descendant(right).OrNull() is not { } to) return 0;
        var across = actor.PointToLocal(to.Position) - actor.PointToLocal(from.Position);
        return MathF.Atan2(-across.Z, across.X) * 180 / MathF.PI;
    }

    /// <summary>Returns 1 if the left foot is ahead, -1 if the right one is, or the value before while they pass each other.</summary>
    public int LeadingFoot(int before)
    {
        if (left == null || right == null) return 0;
        var ahead = actor.PointToLocal(left.Position).Z - actor.PointToLocal(right.Position).Z;
        return ahead > StepHysteresis ? 1 : ahead < -StepHysteresis ? -1 : before;
    }

    /// <summary>
    /// Returns the metres from a point, such as a stone that was just thrown, to where this body holds its stone, or else to its nearer
    /// hand.
    /// </summary>
    public float GapToHand(Vector3 point) => actor.Descendant("HandRock").OrNull() is { } held
        ? Vector3.Distance(held.Position, point)
        : hands.Select(hand => Vector3.Distance(hand.Position, point)).DefaultIfEmpty(float.MaxValue).Min();

    private static float Flat(Vector3 way) => (way with { Y = 0 }).Length();

    private void CountSteps(bool stepping, bool turns)
    {
        if (!stepping || left == null || right == null)
        {
            lead = 0;
            steps.Clear();
            return;
        }
        var now = LeadingFoot(lead);
        if (lead != 0 && now != lead && !turns) steps.Add(Clock.Now);
        lead = now;
    }
}
