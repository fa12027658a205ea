namespace Application.Match.Status;

/// <summary>As much of a match's status as is shown to players.</summary>
public readonly record struct MatchStatusPresentationReadModel(MatchStatusPhase Phase, bool HasOutcome, bool Victory)
{
    public static MatchStatusPresentationReadModel From(MatchStatusReadModel status) =>
        new(status.SessionPhase, status.HasOutcome, status.Victory);
}
