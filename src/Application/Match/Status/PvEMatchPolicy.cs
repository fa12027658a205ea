namespace Application.Match.Status;

/// <summary>Decides when a battle is won: once every camp is captured, or once no more enemies come.</summary>
public static class PvEMatchPolicy
{
    public static PvEMatchDecision Evaluate(PvEMatchSnapshot snapshot)
    {
        var allTaken = snapshot.CapturableCampCount > 0 && snapshot.CapturedCampCount == snapshot.CapturableCampCount;
        return snapshot.IsAuthority && !snapshot.HasEnded && (allTaken || snapshot.AllSpawnersComplete)
            ? PvEMatchDecision.EndWithVictory
            : PvEMatchDecision.None;
    }
}

/// <summary>The state of a battle that is fought against the game instead of players.</summary>
public readonly record struct PvEMatchSnapshot
{
    public PvEMatchSnapshot(
        bool isAuthority, bool hasEnded, bool allSpawnersComplete, int capturableCampCount, int capturedCampCount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(capturableCampCount);
        if (capturedCampCount < 0 || capturedCampCount > capturableCampCount)
            throw new ArgumentOutOfRangeException(nameof(capturedCampCount));
        (IsAuthority, HasEnded, AllSpawnersComplete) = (isAuthority, hasEnded, allSpawnersComplete);
        (CapturableCampCount, CapturedCampCount) = (capturableCampCount, capturedCampCount);
    }

    /// <summary>Whether this machine decides the match.</summary>
    public bool IsAuthority { get; }

    public bool HasEnded { get; }

    public bool AllSpawnersComplete { get; }

    public int CapturableCampCount { get; }

    public int CapturedCampCount { get; }
}

public enum PvEMatchDecision
{
    None = 0,
    EndWithVictory = 1,
}
