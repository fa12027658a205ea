namespace Engine.Animation;

/// <summary>Plays a state on a whole body or on its upper half, and fades to it from the state before.</summary>
internal sealed class AnimationLayer(Animator animator, AnimationSet repertoire)
{
    /// <summary>Rounds of standing or moving after which they are counted anew, before single precision gets too coarse for them.</summary>
    private const float MostRounds = 4096;

    private readonly BonePose[] fadeStart = new BonePose[repertoire.Bones.Count], fasterPose = new BonePose[repertoire.Bones.Count];
    private string state = AnimationSet.Idle, previousState = AnimationSet.Idle;
    private float fadeSeconds, fadedSeconds, progress, previousProgress, shownProgress;
    private bool fadesFromPose, hasPose;

    public BonePose[] Pose { get; } = new BonePose[repertoire.Bones.Count];

    public float Weight { get; set; }

    public void StartAt(float share) => progress = share;

    public void CrossFade(string newState, float seconds)
    {
        // A fade that interrupts another one starts from the pose that is shown, which belongs to no state.
        fadesFromPose = hasPose && fadedSeconds < fadeSeconds;
        if (fadesFromPose) Pose.CopyTo(fadeStart, 0);
        (previousState, previousProgress) = (state, AdvancesItself(state) ? progress : shownProgress);
        // A new body was never seen standing idle, so it has nothing to fade from.
        (state, fadeSeconds, fadedSeconds) = (newState, hasPose ? seconds : 0, 0);
        if (newState != AnimationSet.Move) progress = 0;
    }

    public void Advance(float seconds)
    {
        progress = (progress + seconds * RoundsPerSecond(state)) % MostRounds;
        if (!fadesFromPose && fadedSeconds < fadeSeconds) previousProgress += seconds * RoundsPerSecond(previousState);
        fadedSeconds += seconds;
        hasPose = true;
        Read(state, shownProgress = ProgressOf(state), Pose);
        if (fadedSeconds >= fadeSeconds) return;
        if (!fadesFromPose) Read(previousState, previousProgress, fadeStart);
        var weight = fadedSeconds / fadeSeconds;
        weight = weight * weight * (3 - 2 * weight);
        for (var bone = 0; bone < Pose.Length; bone++) Pose[bone] = BonePose.Between(fadeStart[bone], Pose[bone], weight);
    }

    private static bool AdvancesItself(string state) => state is AnimationSet.Idle or AnimationSet.Move;

    /// <summary>Returns how far a state's clip has run. Standing and moving run by themselves; the game sets all other states.</summary>
    private float ProgressOf(string name) => AdvancesItself(name) ? progress : animator.ClipTime(name);

    private float RoundsPerSecond(string name)
    {
        if (!AdvancesItself(name)) return 0;
        if (name == AnimationSet.Idle || repertoire.Gaits.Length == 0)
            return repertoire.States.TryGetValue(AnimationSet.Idle, out var idle) ? 1 / idle.Seconds : 0;
        var (slow, fast, fastShare) = MixGaits();
        return animator.MoveRate / float.Lerp(repertoire.CycleSeconds(slow), repertoire.CycleSeconds(fast), fastShare);
    }

    private (int Slow, int Fast, float Share) MixGaits()
    {
        var last = repertoire.Gaits.Length - 1;
        if (repertoire.GaitRates is { Length: > 0 } rates)
        {
            var rate = Math.Clamp(MathF.Abs(animator.MoveRate), rates[0], rates[last]);
            var next = 1;
            while (next < last && rates[next] < rate) next++;
            return (next - 1, next, (rate - rates[next - 1]) / (rates[next] - rates[next - 1]));
        }
        var position = Math.Clamp(animator.MoveSpeed * repertoire.StepsBetweenGaits, 0, last);
        return ((int)position, Math.Min((int)position + 1, last), position - (int)position);
    }

    private void Read(string name, float moment, BonePose[] into)
    {
        if (name == AnimationSet.Move && repertoire.Gaits.Length > 0)
        {
            var (slow, fast, fastShare) = MixGaits();
            repertoire.Gaits[slow].Read(moment, into);
            if (fastShare <= 0) return;
            repertoire.Gaits[fast].Read(moment, fasterPose);
            for (var bone = 0; bone < into.Length; bone++) into[bone] = BonePose.Between(into[bone], fasterPose[bone], fastShare);
        }
        else if (repertoire.States.TryGetValue(name, out var clip) || repertoire.States.TryGetValue(AnimationSet.Idle, out clip))
            clip.Read(moment, into);
    }
}
