using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;

namespace Harness.Match.Proofs;

/// <summary>
/// Tries a server of matches from within its own process, with players who only count. At its end it says whether everything held, and
/// ends the program with 0, or with 1.
/// </summary>
internal abstract class MatchProof : Component
{
    private readonly List<ProbePeer> peers = [];

    /// <summary>Set by whoever adds it.</summary>
    public MatchServer Server { get; set; } = null!;

    protected IReadOnlyList<ProbePeer> Peers => peers;

    protected virtual bool EndsProgram => true;

    /// <summary>Everything in turn that has to hold. What doesn't is thrown.</summary>
    protected abstract IEnumerator<Wait> Prove();

    /// <summary>Says how it has ended; why, when it has failed.</summary>
    protected abstract void Tell(string? failure);

    protected override void OnStart() => Run(Judge());

    protected override void OnUpdate()
    {
        foreach (var peer in peers) peer.Update();
    }

    protected override void OnDestroy() => Part();

    /// <summary>Rests until something is so. It fails when that takes too long.</summary>
    protected static Wait Until(Func<bool> done, string complaint, float seconds = 15) =>
        Wait.For(Patiently.Until(done, seconds, () => complaint));

    protected static void Check(bool holds, string complaint)
    {
        if (!holds) throw new InvalidOperationException(complaint);
    }

    protected static List<Warrior> MenIn(HostedMatch match) => ArenaStock.All<Warrior>(ArenaOf(match));

    protected static ArenaMatch ArenaOf(HostedMatch match) => match.Owner.Scene.First<ArenaMatch>()!;

    /// <summary>Lets somebody come who wants to play at one place of the server.</summary>
    /// <param name="title">What he calls the challenge that he opens; null for whoever takes one up.</param>
    protected ProbePeer Connect(int place, string? title = null) => Add(new(Server.Port, Server.MatchAt(place)!.MakeOffer()!, title));

    /// <summary>Lets a player who was there before come back.</summary>
    protected ProbePeer Return(ProbePeer lost) => Add(new(Server.Port, lost.Offer, returns: true));

    private ProbePeer Add(ProbePeer made)
    {
        peers.Add(made);
        return made;
    }

    private IEnumerator<Wait> Judge()
    {
        var proof = Run(Prove());
        yield return Wait.For(proof);
        Tell(proof.Failure?.Message);
        Part();
        if (EndsProgram) Platform.Current.Quit(proof.Failure is null ? 0 : 1);
    }

    private void Part()
    {
        foreach (var peer in peers) peer.Dispose();
        peers.Clear();
    }
}
