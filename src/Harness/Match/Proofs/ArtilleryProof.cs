using System.Numerics;
using Application.Commands;
using Battlefield.Forces;

namespace Harness.Match.Proofs;

/// <summary>
/// Proves that each player of a match has artillery of his own, that both are told once of every shell, and that the server's other
/// match hears of none.
/// </summary>
internal sealed class ArtilleryProof : TwinProof
{
    private const int Barrage = 6;
    private const string Shell = "projectile.shell";

    private readonly List<Vector3> aims = [], impacts = [];

    protected override string SuccessText =>
        "PVP_ARTILLERY_PASS: independent casts; 12 impacts received by both opponents; no sibling-match leakage.\nPVP_ARTILLERY_COMPLETE";

    protected override IEnumerator<Wait> Prove()
    {
        yield return Wait.For(FillBoth());
        BattleArena.Of(Both[0])!.Shot += Follow;
        var target = ArenaOf(Both[0]).Villages[0].Transform.Position;
        First.Strike(target);
        yield return Until(() => First.Answers == 1, "first artillery command did not return");
        Check(First.LastCode == CommandResultCode.Success, $"first artillery failed: {First.Refusals.LastOrDefault()}");
        FirstRival.Strike(target);
        yield return Until(() => FirstRival.Answers == 1, "opponent artillery command did not return");
        Check(
            FirstRival.LastCode == CommandResultCode.Success,
            $"opponent artillery shared the first player's cooldown: {FirstRival.Refusals.LastOrDefault()}");

        yield return Wait.For(Polling.Until(() => impacts.Count >= 2 * Barrage, 25, Complain));
        Check(impacts.Count == 2 * Barrage, Complain());
        foreach (var peer in new[] { First, FirstRival })
        {
            yield return Until(() => ShellsOf(peer).Length >= aims.Count, "a client didn't hear of every shell");
            var receivedShells = ShellsOf(peer);
            Check(receivedShells.Length == aims.Count, $"Each client must receive twelve impact RPCs; received {receivedShells.Length}");
            Check(receivedShells.SequenceEqual(aims), "A client received an incorrect impact position.");
        }
        Check(
            impacts.OrderBy(Key).Zip(aims.OrderBy(Key)).All(static pair => Vector3.Distance(pair.First, pair.Second) < .001f),
            "A shell fell elsewhere than was told.");
        Check(
            ShellsOf(Second).Length + ShellsOf(SecondRival).Length == 0, "Projectile impacts leaked into another match.");

        First.Strike(target);
        yield return Until(() => First.Answers == 2, "repeat artillery command did not return");
        Check(First.LastCode == CommandResultCode.Conflict, "The first player's own cooldown was lost.");

        string Complain() => $"both barrages must produce six authoritative impacts, got {impacts.Count}";

        static (float, float) Key(Vector3 point) => (point.X, point.Z);
    }

    private static bool IsShell(string kind) => kind == Shell;

    private static Vector3[] ShellsOf(ProbePeer peer) =>
        [.. peer.Shots.Where(static shot => IsShell(shot.Kind)).Select(static shot => shot.To)];

    /// <summary>Notes where a shell is to fall, which players are told when it is shot, and later where it fell.</summary>
    private void Follow(Projectile shot)
    {
        if (!IsShell($"{shot.Flight.Id}")) return;
        aims.Add(shot.Goal);
        shot.ImpactOccurred += point => impacts.Add(point.ToVector());
    }
}
