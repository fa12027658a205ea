namespace Application.Match.Status;

/// <summary>A battle is won when every camp is taken, or when nobody comes any more.</summary>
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
