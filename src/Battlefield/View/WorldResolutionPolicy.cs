namespace Battlefield.View;

/// <summary>
/// Chooses the resolution of the world from the time that frames take. It lowers the resolution quickly, notices if that didn't help,
/// and tries a higher one only after a calm stretch. The more often such a trial fails, the longer it waits for another.
/// </summary>
public sealed class WorldResolutionPolicy
{
    /// <summary>The world's share of the screen's width and height, from the finest tier to the coarsest.</summary>
    public static readonly float[] Scales = [1, .85f, .7f, .6f, .5f];

    /// <summary>Most and fewest frames that are judged together.</summary>
    private const int MostSamples = 128, FewestSamples = 4;

    /// <summary>Number of reductions in a row that may be of no use before the policy pauses.</summary>
    private const int FutileReductions = 2;

    /// <summary>Seconds of frames that are judged together, and seconds above which a frame was an interruption and doesn't count.</summary>
    private const float WindowSeconds = 1.25f, LongestFrame = 5;

    /// <summary>Share of the earlier frame time below which a reduction has been of use.</summary>
    private const float UsefulGain = .95f;

    /// <summary>Seconds for which the tier stays after reductions that were of no use.</summary>
    private const float FutilePause = 30;

    /// <summary>Seconds of steady frames before a finer tier is tried, and least seconds since the last reduction.</summary>
    private const float CalmSeconds = 8, MinSecondsSinceReduction = 15;

    /// <summary>
    /// Seconds between a failed trial and another one. They double with each failure, so that the first wait is twice the first value,
    /// and never exceed the second value.
    /// </summary>
    private const float FirstRetryDelay = 15, MaxRetryDelay = 120;

    private readonly float[] samples = new float[MostSamples];
    /// <summary>
    /// Milliseconds of a frame: above which it is slow, up to which it is steady, above which the tier drops by two at once, and up to
    /// which a finer tier may be tried without waiting.
    /// </summary>
    private readonly float slowFrame, stableFrame, severeFrame, recoveredFrame;
    private int count, tier, effectiveTier, tierBeforeTrial, slowWindows, ineffectiveReductions;
    private float windowSeconds, elapsed, stableSeconds, frameBeforeReduction, retryAfter, nextRecoveryAllowed;
    private float lastReduction = -30, recoveryDelay = FirstRetryDelay;
    private bool isTrial;

    public WorldResolutionPolicy(int targetFrameRate)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(targetFrameRate, 1);
        // The limits are those for 30 frames a second. No coarser picture gives more frames than the screen shows.
        var frameTimeFactor = 30 / (Screen.RefreshRate > 0 ? MathF.Min(targetFrameRate, Screen.RefreshRate) : targetFrameRate);
        (slowFrame, stableFrame, severeFrame, recoveredFrame) =
            (41 * frameTimeFactor, 35 * frameTimeFactor, 80 * frameTimeFactor, 20 * frameTimeFactor);
    }

    public float Scale => Scales[tier];

    /// <summary>
    /// The scale for which things should be detailed. A reduction counts only once it has been of use, so that trees don't change their forms
    /// and back each time one is tried in vain. A finer scale counts at once, since its trial must show what it really costs.
    /// </summary>
    public float DetailScale => Scales[Math.Min(tier, effectiveTier)];

    /// <summary>Takes in how long a frame took.</summary>
    public void Observe(float seconds)
    {
        if (!(seconds > 0 && seconds <= LongestFrame)) return;
        (windowSeconds, elapsed) = (windowSeconds + seconds, elapsed + seconds);
        samples[count++] = seconds * 1000;
        if (count < MostSamples && (windowSeconds < WindowSeconds || count < FewestSamples)) return;
        var window = samples.AsSpan(0, count);
        window.Sort();
        // Nine of ten frames were at least as fast as the one that is judged.
        var (frame, length) = (window[9 * (count - 1) / 10], windowSeconds);
        (count, windowSeconds) = (0, 0);
        if (!FailsTrial(frame) && !IsFutile(frame) && elapsed >= retryAfter) Judge(frame, length);
    }

    /// <summary>Forgets the latest frames, which weren't typical. The chosen tier stays.</summary>
    public void DiscardWindow()
    {
        (count, slowWindows, ineffectiveReductions) = (0, 0, 0);
        (windowSeconds, stableSeconds, frameBeforeReduction) = (0, 0, 0);
    }

    /// <summary>Ends a trial of a finer tier. Returns true if it was too slow.</summary>
    private bool FailsTrial(float frame)
    {
        if (!isTrial) return false;
        isTrial = false;
        if (frame <= slowFrame)
        {
            (effectiveTier, recoveryDelay, nextRecoveryAllowed) = (Math.Min(effectiveTier, tier), FirstRetryDelay, 0);
            return false;
        }
        (tier, slowWindows, stableSeconds) = (tierBeforeTrial, 0, 0);
        recoveryDelay = MathF.Min(recoveryDelay * 2, MaxRetryDelay);
        nextRecoveryAllowed = elapsed + recoveryDelay;
        return true;
    }

    /// <summary>Judges the last reduction. Returns true if several in a row were of no use, so that it is better to stop for a while.</summary>
    private bool IsFutile(float frame)
    {
        if (frameBeforeReduction <= 0) return false;
        var helped = frame < UsefulGain * frameBeforeReduction;
        frameBeforeReduction = 0;
        if (helped)
        {
            (ineffectiveReductions, effectiveTier) = (0, tier);
            return false;
        }
        if (++ineffectiveReductions < FutileReductions) return false;
        (tier, slowWindows, ineffectiveReductions, stableSeconds) = (effectiveTier, 0, 0, 0);
        retryAfter = elapsed + FutilePause;
        return true;
    }

    /// <summary>Chooses the tier after some frames.</summary>
    /// <param name="frame">Milliseconds that a slow one of them took.</param>
    /// <param name="length">Seconds that all of them took.</param>
    private void Judge(float frame, float length)
    {
        if (frame > slowFrame)
        {
            stableSeconds = 0;
            if (++slowWindows >= 2 || frame > severeFrame) Reduce(frame);
            return;
        }
        slowWindows = 0;
        stableSeconds = frame <= stableFrame ? stableSeconds + length : 0;
        if (tier == 0 || stableSeconds < CalmSeconds || elapsed - lastReduction < MinSecondsSinceReduction) return;
        if (elapsed < nextRecoveryAllowed && frame > recoveredFrame) return;
        (tierBeforeTrial, tier, isTrial, stableSeconds) = (tier, tier - 1, true, 0);
    }

    private void Reduce(float frame)
    {
        slowWindows = 0;
        if (tier == Scales.Length - 1) return;
        (frameBeforeReduction, lastReduction) = (frame, elapsed);
        tier = Math.Min(tier + (frame > severeFrame ? 2 : 1), Scales.Length - 1);
    }
}
