using Battlefield.Network;
using Domain.Match.Session;

namespace Harness.Match.Proofs;

/// <summary>A proof that needs two matches side by side, with both players of each.</summary>
internal abstract class TwinProof : MatchProof
{
    /// <summary>The player who opened the first match. <see cref="FirstRival"/> accepted his challenge.</summary>
    protected ProbePeer First { get; set; } = null!;

    protected ProbePeer FirstRival { get; set; } = null!;

    protected ProbePeer Second { get; private set; } = null!;

    protected ProbePeer SecondRival { get; private set; } = null!;

    protected HostedMatch[] Both { get; private set; } = [];

    /// <summary>Text to log when everything held.</summary>
    protected abstract string SuccessText { get; }

    protected override void Tell(string? failure)
    {
        if (failure is null) Log.Info(SuccessText);
        else Log.Error($"PVP_DENSITY_FAIL: {failure}");
    }

    /// <summary>Connects all four players. Afterwards both matches run, and no player has seen anything of the other match.</summary>
    protected IEnumerator<Wait> FillBoth()
    {
        yield return Until(() => Server.Options.Matches == 2 && Server.Matches.Count() == 2, "two arenas did not load", seconds: 60);
        First = Connect(0, "Density");
        yield return Until(() => First.HasVillage, "first creator was not admitted");
        Second = Connect(1, "Density");
        yield return Until(() => Second.HasVillage, "second creator was not admitted");
        (FirstRival, SecondRival) = (Connect(0), Connect(1));
        yield return Until(() => FirstRival.HasVillage && SecondRival.HasVillage, "opponents were not admitted");
        yield return Until(() => First.Seen.Count > 2 && Second.Seen.Count > 2, "world did not replicate");
        Check(!First.Seen.Overlaps(Second.Seen), "a connection observed objects from the other match");
        Check(
            First.Seen.Overlaps(FirstRival.Seen) && Second.Seen.Overlaps(SecondRival.Seen), "same-match players did not share a world");
        Both = [.. Server.Matches];
        Check(!ReferenceEquals(Both[0].Owner.Scene, Both[1].Owner.Scene), "wrong instance placement");
        Check(Both.All(static match => match.Report.State == MatchWorkerState.MatchInProgress), "both matches must run");
    }

    /// <summary>Lets the player who opened the first match give up. Then the server must make room for another match.</summary>
    protected IEnumerator<Wait> EndFirst(string complaint)
    {
        var ended = Both[0].Session;
        First.Withdraw();
        yield return Until(() => Both[0].Report.State == MatchWorkerState.Resetting, complaint);
        yield return Until(
            () =>
            {
                var nextMatch = Server.MatchAt(0);
                return nextMatch != null && nextMatch.Session != ended && nextMatch.Report.State == MatchWorkerState.Idle;
            },
            complaint, seconds: 40);
    }

    /// <summary>Waits until half a second of game time has passed in the second match, however long that takes.</summary>
    protected Wait Rest(string complaint)
    {
        var until = SceneSimulation.Time(Both[1]) + .5;
        return Until(() => SceneSimulation.Time(Both[1]) >= until, complaint);
    }

    /// <summary>Fails unless the second match still runs with both of its players.</summary>
    protected void CheckSecond(string complaint) => Check(
        Second.IsConnected && SecondRival.IsConnected
        && Both[1].Report is { State: MatchWorkerState.MatchInProgress, ConnectedPlayers: 2 }, complaint);
}
