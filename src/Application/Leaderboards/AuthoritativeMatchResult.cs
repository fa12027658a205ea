using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>The result of a match for one player, as reported by the machine that simulated it.</summary>
public sealed class AuthoritativeMatchResult
{
    public AuthoritativeMatchResult(
        MatchSessionId resultId,
        PlayerId actor,
        LeaderboardMode mode,
        bool victory,
        int score,
        PvPMatchClassification classification)
    {
        if (resultId.IsEmpty) throw new ArgumentException("Result identity cannot be empty.", nameof(resultId));
        if (actor.IsEmpty) throw new ArgumentException("Result actor cannot be empty.", nameof(actor));
        if (!Enum.IsDefined(mode)) throw new ArgumentOutOfRangeException(nameof(mode));
        if (!Enum.IsDefined(classification)) throw new ArgumentOutOfRangeException(nameof(classification));
        (ResultId, Actor, Mode, Victory, Score, Classification) = (resultId, actor, mode, victory, score, classification);
    }

    /// <summary>Unique for each result, so that none is counted twice.</summary>
    public MatchSessionId ResultId { get; }

    public PlayerId Actor { get; }

    public LeaderboardMode Mode { get; }

    public bool Victory { get; }

    public int Score { get; }

    public PvPMatchClassification Classification { get; }
}
