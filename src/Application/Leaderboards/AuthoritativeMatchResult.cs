using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>One player's result of a match, as his own game submits it to the leaderboard.</summary>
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

    /// <summary>The match, the same for all its players. A game submits each match only once.</summary>
    public MatchSessionId ResultId { get; }

    public PlayerId Actor { get; }

    public LeaderboardMode Mode { get; }

    public bool Victory { get; }

    public int Score { get; }

    public PvPMatchClassification Classification { get; }
}
