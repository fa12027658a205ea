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

    /// <summary>
    /// Steps a second by which the cadence must change within a second for feet to pass each other without a step, since the body then
    /// changes its gait.
    /// </summary>
    private const float SuddenChange = 10;

    private readonly Transform actor;
    private readonly List<Transform> feet = [], hands = [];
    private readonly List<double> stepTimes = [];
    private readonly Transform? leftFoot, rightFoot;
    private readonly Vector3[] footPositions, handPositions;
    private Vector3 bodyPosition, facing;
    private float footTravel, bodyTravel, sampledSeconds, topHandSpeed, handReach, lastCadence;
    private int leadingFoot;

    public BodyTracker(SceneObject subject)
    {
        actor = subject.Transform;
        foreach (var bone in subject.GetAllInChildren<Transform>())
        {
            if (bone.Name is "LeftFoot" or "RightFoot") feet.Add(bone);
            if (bone.Name is "LeftHand" or "RightHand") hands.Add(bone);
        }
        (leftFoot, rightFoot) = (feet.Find(static bone => bone.Name == "LeftFoot"), feet.Find(static bone => bone.Name == "RightFoot"));
        footPositions = [.. feet.Select(static foot => foot.Position)];
        handPositions = [.. hands.Select(hand => actor.PointToLocal(hand.Position))];
        (bodyPosition, facing) = (actor.Position, actor.Forward);
    }

    public string Feet => string.Join(',', feet.Select(static foot => foot.Name));

    /// <summary>Steps a second, over the last four steps.</summary>
    public float StepRate => stepTimes.Count < 5 ? 0 : 4 / MathF.Max((float)(stepTimes[^1] - stepTimes[^5]), .001f);

    /// <summary>Metres a second at which the slower foot slid, or -1 if nothing was measured.</summary>
    public float FootSpeed => sampledSeconds > 0 && feet.Count > 0 ? footTravel / sampledSeconds : -1;

    public float BodySpeed => sampledSeconds > 0 ? bodyTravel / sampledSeconds : 0;

    /// <summary>Highest speed of a hand in metres a second, and the metres by which it was ahead of the body then.</summary>
    public (float Speed, float Reach) Hand => (topHandSpeed, handReach);

    /// <summary>Height of the higher hand in the body's own space.</summary>
    public float HandTop => hands.Select(hand => actor.PointToLocal(hand.Position).Y).Append(0).Max();

    /// <summary>Degrees by which the hips are turned against the body.</summary>
    public float HipsYaw => Yaw("LeftUpLeg", "RightUpLeg");

    /// <summary>Metres by which each foot is ahead of the body.</summary>
    public float[] FeetAhead => [.. feet.Select(foot => actor.PointToLocal(foot.Position).Z)];

    /// <param name="cadence">Steps a second that the body's animation plays, or 0 to count no steps.</param>
    public void Sample(float seconds, float cadence)
    {
        var bodyStep = FlatLength(actor.Position - bodyPosition);
        (bodyPosition, bodyTravel, sampledSeconds) = (actor.Position, bodyTravel + bodyStep, sampledSeconds + seconds);
        var stillerFootStep = float.PositiveInfinity;
        for (var i = 0; i < feet.Count; i++)
        {
            stillerFootStep = MathF.Min(stillerFootStep, FlatLength(feet[i].Position - footPositions[i]));
            footPositions[i] = feet[i].Position;
        }
        if (feet.Count > 0) footTravel += stillerFootStep;
        for (var i = 0; i < hands.Count; i++)
        {
            var position = actor.PointToLocal(hands[i].Position);
            var speed = seconds > 0 ? Vector3.Distance(position, handPositions[i]) / seconds : 0;
            handPositions[i] = position;
            if (speed > topHandSpeed) (topHandSpeed, handReach) = (speed, position.Z);
        }
        var turnedDegrees = Angles.Between(facing, actor.Forward);
        facing = actor.Forward;
        var changesGait = MathF.Abs(cadence - lastCadence) > SuddenChange * seconds;
        lastCadence = cadence;
        CountSteps(cadence > 0, changesGait || turnedDegrees > Turning * seconds);
    }

    /// <summary>Starts to measure speeds anew, for the next picture.</summary>
    public void Forget() => (footTravel, bodyTravel, sampledSeconds, topHandSpeed) = (0, 0, 0, 0);

    public float Height(params ReadOnlySpan<string> boneNames)
    {
        var (sum, count) = (0f, 0);
        foreach (var name in boneNames)
        {
            if (actor.Descendant(name).OrNull() is not { } bone) continue;
            sum += actor.PointToLocal(bone.Position).Y;
            count++;
        }
        return count > 0 ? sum / count : 0;
    }

    /// <summary>Returns the degrees by which the line from a left bone to a right one is turned against the body.</summary>
    public float Yaw(string leftName, string rightName)
    {
        if (actor.Descendant(leftName).OrNull() is not { } leftBone || actor.Descendant(rightName).OrNull() is not { } rightBone) return 0;
        var leftToRight = actor.PointToLocal(rightBone.Position) - actor.PointToLocal(leftBone.Position);
        return MathF.Atan2(-leftToRight.Z, leftToRight.X) * 180 / MathF.PI;
    }

    /// <summary>Returns 1 if the left foot is ahead, -1 if the right one is, or the value before while they pass each other.</summary>
    public int LeadingFoot(int previous)
    {
        if (leftFoot == null || rightFoot == null) return 0;
        var leftLead = actor.PointToLocal(leftFoot.Position).Z - actor.PointToLocal(rightFoot.Position).Z;
        return leftLead > StepHysteresis ? 1 : leftLead < -StepHysteresis ? -1 : previous;
    }

    /// <summary>
    /// Returns the metres from a point, such as a stone that was just thrown, to where this body holds its stone, or else to its nearer
    /// hand.
    /// </summary>
    public float GapToHand(Vector3 point) => actor.Descendant("HandRock").OrNull() is { } heldStone
        ? Vector3.Distance(heldStone.Position, point)
        : hands.Select(hand => Vector3.Distance(hand.Position, point)).DefaultIfEmpty(float.MaxValue).Min();

    private static float FlatLength(Vector3 offset) => (offset with { Y = 0 }).Length();

    private void CountSteps(bool isWalking, bool feetOnlyPass)
    {
        if (!isWalking || leftFoot == null || rightFoot == null)
        {
            leadingFoot = 0;
            stepTimes.Clear();
            return;
        }
        var leadingNow = LeadingFoot(leadingFoot);
        if (leadingFoot != 0 && leadingNow != leadingFoot)
        {
            // Steps before and after such a moment have no common rate.
            if (feetOnlyPass) stepTimes.Clear();
            else stepTimes.Add(Clock.Now);
        }
        leadingFoot = leadingNow;
    }
}
