using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;

namespace Harness.Match.Proofs;

/// <summary>
/// Tests a match server from within its own process, with simulated players. At its end it logs whether everything held, and ends the
/// program with 0 or 1.
/// </summary>
internal abstract class MatchProof : Component
{
    private readonly List<ProbePeer> peers = [];

    /// <summary>The server to test. It must be set when this component is added.</summary>
    public MatchServer Server { get; set; } = null!;

    protected IReadOnlyList<ProbePeer> Peers => peers;

    protected virtual bool EndsProgram => true;

    /// <summary>Checks everything in turn, and throws if something doesn't hold.</summary>
    protected abstract IEnumerator<Wait> Prove();

    /// <summary>Logs the result. The failure has its stack trace, and is null if everything held.</summary>
    protected abstract void Tell(string? failure);

    protected override void OnStart() => Run(Judge());

    protected override void OnUpdate()
    {
        foreach (var peer in peers) peer.Update();
    }

    protected override void OnDestroy() => Part();

    /// <summary>Waits until a condition is true, and fails with this complaint when that takes too long.</summary>
    protected static Wait Until(Func<bool> done, string complaint, float seconds = 15) =>
        Wait.For(Polling.Until(done, seconds, () => complaint));

    protected static void Check(bool holds, string complaint)
    {
        if (!holds) throw new InvalidOperationException(complaint);
    }

    protected static List<Warrior> WarriorsIn(HostedMatch match) => ArenaState.All<Warrior>(ArenaOf(match));

    protected static ArenaMatch ArenaOf(HostedMatch match) => match.Owner.Scene.First<ArenaMatch>()!;

    /// <summary>Connects a player to one match of the server.</summary>
    /// <param name="title">Title of the challenge that he opens, or null to accept one.</param>
    protected ProbePeer Connect(int place, string? title = null) => Add(new(Server.Port, Server.MatchAt(place)!.MakeOffer()!, title));

    /// <summary>Connects a player again who was in a match before.</summary>
    protected ProbePeer Reconnect(ProbePeer lost) => Add(new(Server.Port, lost.Offer, returns: true));

    private ProbePeer Add(ProbePeer made)
    {
        peers.Add(made);
        return made;
    }

    private IEnumerator<Wait> Judge()
    {
        var proof = Run(Prove());
        yield return Wait.For(proof);
        var failure = proof.Failure;
        try
        {
            Tell(failure?.ToString());
        }
        catch (Exception lack) when (lack is IOException or UnauthorizedAccessException)
        {
            // Without this the program would run on, and whoever started it would wait for ever.
            Log.Error($"The report can't be written: {lack.Message}", this);
            failure ??= lack;
        }
        Part();
        if (EndsProgram) Platform.Current.Quit(failure is null ? 0 : 1);
    }

    private void Part()
    {
        foreach (var peer in peers) peer.Dispose();
        peers.Clear();
    }
}
