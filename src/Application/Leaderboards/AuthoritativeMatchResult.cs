using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>How a match went for one player, on the word of whoever ran it.</summary>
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

    /// <summary>Every result has its own.</summary>
    public MatchSessionId ResultId { get; }

    public PlayerId Actor { get; }

    public LeaderboardMode Mode { get; }

    public bool Victory { get; }

    public int Score { get; }

    public PvPMatchClassification Classification { get; }
}
