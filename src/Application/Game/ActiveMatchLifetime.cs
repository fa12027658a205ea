using Application.Game.Scenes;
using Application.Match;

namespace Application.Game;

/// <summary>
/// The place for the one match that a game runs at a time. A match is made under the lock and disposed outside it, since on
/// its way out it gives the place free again.
/// </summary>
internal sealed class ActiveMatchLifetime : IActiveMatchLifetime
{
    private readonly Lock gate = new();
    private MatchScope? activeMatch;
    private bool closed;

    public bool HasActiveMatch
    {
        get
        {
            lock (gate) return activeMatch is not null;
        }
    }

    public MatchScope Create(MatchScopeDependencies dependencies, CancellationToken parentToken)
    {
        ArgumentNullException.ThrowIfNull(dependencies);
        lock (gate)
        {
            if (closed) throw new ObjectDisposedException(nameof(GameScope));
            if (activeMatch is not null) throw new InvalidOperationException("A match is already active.");
            return activeMatch = new(dependencies, parentToken, Detach);
        }
    }

    public void EndActiveMatch() => End(close: false);

    /// <summary>Ends the match and takes no other one.</summary>
    public void CloseAndEndActiveMatch() => End(close: true);

    private void End(bool close)
    {
        MatchScope? ended;
        lock (gate)
        {
            closed |= close;
            (ended, activeMatch) = (activeMatch, null);
        }
        ended?.Dispose();
    }

    /// <summary>A match that ended by itself makes room, unless another one has taken its place.</summary>
    private void Detach(MatchScope match)
    {
        lock (gate)
        {
            if (ReferenceEquals(activeMatch, match)) activeMatch = null;
        }
    }
}
