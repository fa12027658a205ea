namespace Domain.Strongholds.Camps;

/// <summary>Whether a camp that is aimed at a village may send its waves, and how near it is to that, from 0 to 1.</summary>
public readonly record struct CampActivationDecision
{
    public CampActivationDecision(bool mayBeginWaves, double progress) =>
        (MayBeginWaves, Progress) = (mayBeginWaves, Math.Clamp(progress, 0, 1));

    public static CampActivationDecision Ready => new(true, 1);

    public bool MayBeginWaves { get; }

    public double Progress { get; }
}
