namespace Engine.Animation;

/// <summary>Plays a state on a whole body or on its upper half, and fades to it from the state before.</summary>
internal sealed class AnimationLayer(Animator animator, AnimationSet repertoire)
{
    /// <summary>Rounds of standing or moving after which they are counted anew, before single precision gets too coarse for them.</summary>
    private const float MostRounds = 4096;

    private readonly BonePose[] before = new BonePose[repertoire.Bones.Count], gait = new BonePose[repertoire.Bones.Count];
    private string state = AnimationSet.Idle, previous = AnimationSet.Idle;
    private float fade, faded, own, previousOwn, last;
    private bool frozen, shown;

    public BonePose[] Pose { get; } = new BonePose[repertoire.Bones.Count];

    public float Weight { get; set; }

    public void StartAt(float share) => own = share;

    public void CrossFade(string to, float seconds)
    {
        // A fade that interrupts another one starts from the pose that is shown, which belongs to no state.
        frozen = shown && faded < fade;
        if (frozen) Pose.CopyTo(before, 0);
        (previous, previousOwn) = (state, RunsAlone(state) ? own : last);
        // A new body was never seen standing idle, so it has nothing to fade from.
        (state, fade, faded) = (to, shown ? seconds : 0, 0);
        if (to != AnimationSet.Move) own = 0;
    }

    public void Advance(float seconds)
    {
        own = (own + seconds * PaceOf(state)) % MostRounds;
        if (!frozen && faded < fade) previousOwn += seconds * PaceOf(previous);
        faded += seconds;
        shown = true;
        Read(state, last = TimeOf(state), Pose);
        if (faded >= fade) return;
        if (!frozen) Read(previous, previousOwn, before);
        var share = faded / fade;
        share = share * share * (3 - 2 * share);
        for (var bone = 0; bone < Pose.Length; bone++) Pose[bone] = BonePose.Between(before[bone], Pose[bone], share);
    }

    private static bool RunsAlone(string state) => state is AnimationSet.Idle or AnimationSet.Move;

    /// <summary>Returns how far a state's clip has run. Standing and moving run by themselves; the game sets all other states.</summary>
    private float TimeOf(string of) => RunsAlone(of) ? own : animator.ClipTime(of);

    private float PaceOf(string of)
    {
        if (!RunsAlone(of)) return 0;
        if (of == AnimationSet.Idle || repertoire.Gaits.Length == 0)
            return repertoire.States.TryGetValue(AnimationSet.Idle, out var idle) ? 1 / idle.Seconds : 0;
        var (slow, fast, share) = Gaits();
        return animator.MoveRate / float.Lerp(repertoire.CycleSeconds(slow), repertoire.CycleSeconds(fast), share);
    }

    private (int Slow, int Fast, float Share) Gaits()
    {
        var last = repertoire.Gaits.Length - 1;
        if (repertoire.GaitRates is { Length: > 0 } rates)
        {
            var rate = Math.Clamp(MathF.Abs(animator.MoveRate), rates[0], rates[last]);
            var next = 1;
            while (next < last && rates[next] < rate) next++;
            return (next - 1, next, (rate - rates[next - 1]) / (rates[next] - rates[next - 1]));
        }
        var place = Math.Clamp(animator.MoveSpeed * repertoire.StepsBetweenGaits, 0, last);
        return ((int)place, Math.Min((int)place + 1, last), place - (int)place);
    }

    private void Read(string of, float share, BonePose[] into)
    {
        if (of == AnimationSet.Move && repertoire.Gaits.Length > 0)
        {
            var (slow, fast, part) = Gaits();
            repertoire.Gaits[slow].Read(share, into);
            if (part <= 0) return;
            repertoire.Gaits[fast].Read(share, gait);
            for (var bone = 0; bone < into.Length; bone++) into[bone] = BonePose.Between(into[bone], gait[bone], part);
        }
        else if (repertoire.States.TryGetValue(of, out var clip) || repertoire.States.TryGetValue(AnimationSet.Idle, out clip))
            clip.Read(share, into);
    }
}
