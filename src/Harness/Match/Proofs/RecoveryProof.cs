using Application.Commands;
using Domain.Match.Session;

namespace Harness.Match.Proofs;

/// <summary>
/// Proves that a player who loses his connection gets his village back, even before the old connection is known to be dead; that a
/// match waits for both of its players; and that a player who returns too late is told so.
/// </summary>
internal sealed class RecoveryProof : TwinProof
{
    private const int Attempts = 3;

    protected override string SuccessText =>
        "PVP_RECOVERY_PASS: immediate replacement, repeated reconnects, authenticated commands, both-player return, ended-session rejection "
        + "and sibling isolation.\nPVP_ARTILLERY_COMPLETE";

    protected override IEnumerator<Wait> Prove()
    {
        yield return Wait.For(FillBoth());
        First.Recruit(1);
        yield return Until(() => First.Answers == 1, "initial recovery command did not complete");
        Check(First.LastCode == CommandResultCode.Success, "initial recovery command was rejected");
        for (var attempt = 0; attempt < Attempts; attempt++) yield return Wait.For(Replace());
        yield return Wait.For(LoseBoth());
        yield return Wait.For(ReconnectTooLate());
    }

    /// <summary>Lets the first player return through a new connection while his old one still stands.</summary>
    private IEnumerator<Wait> Replace()
    {
        var (session, old) = (Both[0].Session, First);
        First = Reconnect(old);
        yield return Until(() => First.HasVillage, "immediate reconnect was rejected while the old transport was still alive", seconds: 5);
        yield return Until(() => !old.IsConnected, "superseded transport retained control", seconds: 5);
        Check(First.Offer.Session == session, "reconnect changed match identity");
        Check(Both[0].Report.State == MatchWorkerState.MatchInProgress, "recovery disturbed the running match or sibling arena");
        CheckSecond("recovery disturbed the running match or sibling arena");
        First.Recruit(1);
        yield return Until(() => First.Answers == 1, "reconnected player could not issue a command");
        Check(First.LastCode == CommandResultCode.Success, $"reconnected player command was rejected: {First.Refusals.LastOrDefault()}");
    }

    private IEnumerator<Wait> LoseBoth()
    {
        First.Dispose();
        FirstRival.Dispose();
        yield return Until(() => Both[0].Report.ConnectedPlayers == 0, "both disconnected match did not release connections");
        Check(SceneSimulation.IsPaused(Both[0]), "both disconnected match kept simulating");
        First = Reconnect(First);
        yield return Until(() => First.HasVillage, "first returning player could not recover");
        Check(Both[0].Report.ConnectedPlayers == 1, "one returning player did not retain its reserved slot");
        Check(SceneSimulation.IsPaused(Both[0]), "one player resumed without the opponent");
        FirstRival = Reconnect(FirstRival);
        yield return Until(
            () => FirstRival.HasVillage && Both[0].Report.ConnectedPlayers == 2, "both returning players did not resume the same match");
        Check(!SceneSimulation.IsPaused(Both[0]), "both returning players left simulation paused");
    }

    private IEnumerator<Wait> ReconnectTooLate()
    {
        yield return Wait.For(EndFirst("ended recovery match did not reset"));
        var late = Reconnect(First);
        yield return Until(
            () => late.LeaveReason.Length > 0, "ended match silently disconnected instead of explaining that recovery is unavailable", seconds: 5);
        Check(late.LeaveReason.Contains("ended", StringComparison.Ordinal), "ended match rejection did not explain the outcome");
        CheckSecond("ended-match rejection affected sibling players");
    }
}
