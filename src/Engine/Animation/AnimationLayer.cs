using Engine.Numerics;

namespace Engine.Animation;

/// <summary>Plays a state on a whole body or on its upper half, and fades to it from the state before.</summary>
internal sealed class AnimationLayer(Animator animator, AnimationSet repertoire)
{
    /// <summary>Rounds of standing or moving after which they are counted anew, before single precision gets too coarse for them.</summary>
    private const float MostRounds = 4096;

    /// <summary>Seconds in which the shown gait changes from the slowest to the fastest where it depends on the rate.</summary>
    private const float GaitChangeSeconds = .15f;

    /// <summary>
    /// Most seconds of standing idle that a body which stops leaves out: a man's breath. Later in that clip, it looks aside and takes the
    /// stance of a longer wait.
    /// </summary>
    private const float MostIdleLead = 2.4f;

    private readonly BonePose[] fadeStart = new BonePose[repertoire.Bones.Count], fasterPose = new BonePose[repertoire.Bones.Count];
    private string state = AnimationSet.Idle, previousState = AnimationSet.Idle;

    /// <summary>Length of the present fade.</summary>
    private float fadeSeconds;

    /// <summary>Seconds since the present fade began; it is over once they reach its length.</summary>
    private float fadedSeconds;

    /// <summary>Rounds that the clip of standing or moving has run by itself.</summary>
    private float progress;

    /// <summary>Rounds that the clip of the state before has run, from which the fade starts.</summary>
    private float previousProgress;

    /// <summary>Rounds that the present state's clip had run when it was last shown, whether by itself or moved on by the game.</summary>
    private float shownProgress;

    /// <summary>The rate whose gait is shown. It follows the real one, since the legs would jump if that changed at once.</summary>
    private float shownRate;

    /// <summary>Whether the fade starts from a pose that stands still.</summary>
    private bool fadesFromStill;

    /// <summary>Whether the body has been posed at all.</summary>
    private bool hasPose;

    /// <summary>Share of a round by which the body is ahead of others that stop or set out with it.</summary>
    private float lead;

    public BonePose[] Pose { get; } = new BonePose[repertoire.Bones.Count];

    public float Weight { get; set; }

    public void StartAt(float share) => progress = lead = share;

    public void CrossFade(string newState, float seconds)
    {
        // A fade that interrupts another one starts from the pose that is shown, which belongs to no state.
        fadesFromStill = hasPose && fadedSeconds < fadeSeconds;
        if (fadesFromStill) Pose.CopyTo(fadeStart, 0);
        (previousState, previousProgress) = (state, AdvancesItself(state) ? progress : shownProgress);
        // A new body was never seen standing idle, so it has nothing to fade from.
        (state, fadeSeconds, fadedSeconds) = (newState, hasPose ? seconds : 0, 0);
        progress = (previousState, newState) switch
        {
            (AnimationSet.Idle, AnimationSet.Move) => progress + lead,
            // A body that is told to move while it moves goes on with its step.
            (_, AnimationSet.Move) => progress,
            (AnimationSet.Move, AnimationSet.Idle) => lead * MathF.Min(1, MostIdleLead * RoundsPerSecond(AnimationSet.Idle)),
            _ => 0,
        };
    }

    public void Advance(float seconds)
    {
        progress = (progress + seconds * RoundsPerSecond(state)) % MostRounds;
        if (!fadesFromStill && fadedSeconds < fadeSeconds) previousProgress += seconds * RoundsPerSecond(previousState);
        fadedSeconds += seconds;
        if (repertoire.GaitRates is [var slowest, .., var fastest])
            shownRate = Smooth.Toward(
                shownRate, Math.Clamp(MathF.Abs(animator.MoveRate), slowest, fastest), (fastest - slowest) / GaitChangeSeconds * seconds);
        hasPose = true;
        shownProgress = ProgressOf(state);
        Read(state, shownProgress, Pose);
        if (fadedSeconds >= fadeSeconds) return;
        if (!fadesFromStill) Read(previousState, previousProgress, fadeStart);
        var weight = Smooth.Ease(fadedSeconds / fadeSeconds);
        for (var bone = 0; bone < Pose.Length; bone++) Pose[bone] = BonePose.Between(fadeStart[bone], Pose[bone], weight);
    }

    /// <summary>Whether a state's clip runs by itself, so that the game needn't say how far it has come.</summary>
    private static bool AdvancesItself(string state) => state is AnimationSet.Idle or AnimationSet.Move;

    /// <summary>Returns how far a state's clip has run, 1 being a whole round.</summary>
    private float ProgressOf(string name) => AdvancesItself(name) ? progress : animator.ClipTime(name);

    /// <summary>Returns the speed of a state's clip; 0 for a clip that the game moves on.</summary>
    private float RoundsPerSecond(string name)
    {
        if (!AdvancesItself(name)) return 0;
        if (name == AnimationSet.Idle || repertoire.Gaits.Length == 0)
            return repertoire.States.TryGetValue(AnimationSet.Idle, out var idle) ? 1 / idle.Seconds : 0;
        var (slow, fast, fastShare) = FindGaits(animator.MoveRate);
        return animator.MoveRate / float.Lerp(repertoire.CycleSeconds(slow), repertoire.CycleSeconds(fast), fastShare);
    }

    /// <summary>Returns the two gaits between which the body moves now, and the share of the faster one.</summary>
    /// <param name="moveRate">The rate that decides, if the gaits depend on it.</param>
    private (int Slow, int Fast, float FastShare) FindGaits(float moveRate)
    {
        var last = repertoire.Gaits.Length - 1;
        if (repertoire.GaitRates is { Length: > 0 } rates)
        {
            var rate = Math.Clamp(MathF.Abs(moveRate), rates[0], rates[last]);
            var next = 1;
            while (next < last && rates[next] < rate) next++;
            return (next - 1, next, (rate - rates[next - 1]) / (rates[next] - rates[next - 1]));
        }
        var position = Math.Clamp(animator.MoveSpeed * repertoire.StepsBetweenGaits, 0, last);
        return ((int)position, Math.Min((int)position + 1, last), position - (int)position);
    }

    /// <summary>Writes the pose of a state at a moment of its clip. A state without a clip of its own stands idle.</summary>
    private void Read(string name, float moment, BonePose[] into)
    {
        if (name == AnimationSet.Move && repertoire.Gaits.Length > 0)
        {
            var (slow, fast, fastShare) = FindGaits(shownRate);
            repertoire.Gaits[slow].Read(moment, into);
            if (fastShare <= 0) return;
            repertoire.Gaits[fast].Read(moment, fasterPose);
            for (var bone = 0; bone < into.Length; bone++) into[bone] = BonePose.Between(into[bone], fasterPose[bone], fastShare);
        }
        else if (repertoire.States.TryGetValue(name, out var clip) || repertoire.States.TryGetValue(AnimationSet.Idle, out clip))
            clip.Read(moment, into);
    }
}
