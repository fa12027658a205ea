using System.Numerics;
using Application.Commands;
using Battlefield.Forces;
using Battlefield.Network;
using Engine.Navigation;
using Harness.Probes;

namespace Harness.Match.Proofs;

/// <summary>
/// Proves that two matches of one server neither see, control nor delay each other, and that a finished one makes room for the next.
/// </summary>
internal sealed class DensityProof : TwinProof
{
    private const string Nowhere = "latency.missing-destination";

    /// <summary>Metres from which on a warrior has walked, and below which he has stood still.</summary>
    private const float Step = .1f, Still = .01f;

    /// <summary>Whether to begin with an order that can't be carried out, so that no later one is slow because it is the first.</summary>
    public bool WarmsUp { get; set; }

    protected override string SuccessText => "PVP_DENSITY_PASS: four clients, two isolated matches, pause, reconnect and reuse.";

    protected override IEnumerator<Wait> Prove()
    {
        yield return Wait.For(FillBoth());
        if (WarmsUp) yield return Wait.For(WarmUp());
        yield return Wait.For(Recruit());
        yield return Wait.For(PauseOne());
        yield return Wait.For(ReplaceOne());
    }

    private static Dictionary<Warrior, Vector3> PlacesIn(HostedMatch match) =>
        WarriorsIn(match).ToDictionary(static man => man, static man => man.Transform.Position);

    private static float DistanceWalked(KeyValuePair<Warrior, Vector3> startOfWarrior) =>
        startOfWarrior.Key == null ? float.NaN : Vector3.Distance(startOfWarrior.Key.Transform.Position, startOfWarrior.Value);

    private static string Describe(KeyValuePair<Warrior, Vector3> startOfWarrior)
    {
        if (startOfWarrior.Key == null) return "destroyed";
        var (walker, position) = (startOfWarrior.Key.Get<Walker>()!, startOfWarrior.Key.Transform.Position);
        return ArenaState.Line($"delta={DistanceWalked(startOfWarrior):F4}, stopped={walker.Stopped}, velocity={walker.Velocity.Format(2)}, ")
            + $"before={startOfWarrior.Value.Format(2)}, after={position.Format(2)}";
    }

    private IEnumerator<Wait> WarmUp()
    {
        First.Recruit(1, Nowhere);
        yield return Until(() => First.Answers == 1, "diagnostic priming command did not return");
        Check(First.LastCode == CommandResultCode.NotFound, "diagnostic priming must reject its absent destination without spawning");
        Log.Info("PVP_PRIMING_REJECTED_DESTINATION: routing exercised before the first real spawn.");
    }

    private IEnumerator<Wait> Recruit()
    {
        var (firstAnswers, secondAnswers) = (First.Answers, Second.Answers);
        First.Recruit(1);
        Second.Recruit(1);
        yield return Until(() => First.Answers > firstAnswers && Second.Answers > secondAnswers, "recruitment commands did not return");
        Check(
            First.LastCode == CommandResultCode.Success && Second.LastCode == CommandResultCode.Success,
            $"recruitment failed: {string.Join(" / ", First.Refusals.Concat(Second.Refusals))}");
        yield return Rest("recruitment stopped the second match");
        List<CombatTargetComponent> targets = [];
        foreach (var (match, place) in Both.Select(static (match, place) => (match, place)))
        {
            var warriors = WarriorsIn(match);
            Check(warriors.Count == 1, "recruitment spawned outside its match scene");
            Check(warriors[0].Get<Walker>()!.IsOnGround, $"recruited units could not navigate in slot {place}");
            BattleArena.Of(match)!.Find(warriors[0].Transform.Position, 30, targets);
            Check(targets.Count > 0, "an ability could not target its own navigation surface");
            Check(
                targets.TrueForAll(one => ReferenceEquals(one.Owner.Scene, match.Owner.Scene)),
                "an ability could target navigation belonging to another match");
        }

        // An order that names another match must be refused.
        secondAnswers = Second.Answers;
        Second.Recruit(1, match: First.Offer.Session);
        yield return Until(() => Second.Answers > secondAnswers, "cross-match command did not return");
        Check(Second.LastCode == CommandResultCode.Forbidden, "a client routed a command into another match");
    }

    private IEnumerator<Wait> PauseOne()
    {
        First.Dispose();
        yield return Until(() => Both[0].Report.ConnectedPlayers == 1, "disconnect did not reach match zero");
        var pausedAt = SceneSimulation.Time(Both[0]);
        var (pausedWarriors, runningWarriors) = (PlacesIn(Both[0]), PlacesIn(Both[1]));
        yield return Rest("pausing one match stopped the other");
        Check(SceneSimulation.Time(Both[0]) == pausedAt, "paused match clock advanced");
        Check(
            pausedWarriors.Count > 0 && pausedWarriors.All(static man => DistanceWalked(man) < Still),
            $"paused match units kept moving: {string.Join("; ", pausedWarriors.Select(Describe))}");
        Check(runningWarriors.Any(static man => DistanceWalked(man) > Step), "sibling match units stopped moving");

        First = Reconnect(First);
        yield return Until(() => First.HasVillage, "reconnect did not restore original match");
        Check(Both[0].Report.ConnectedPlayers == 2, "reconnect assigned the wrong match");
        CheckSecond("reconnect changed another match");
        yield return Until(() => pausedWarriors.Any(static man => DistanceWalked(man) > Step), "reconnected match units did not resume movement");
    }

    private IEnumerator<Wait> ReplaceOne()
    {
        yield return Wait.For(EndFirst("finished match was not replaced"));
        CheckSecond("recycling match zero affected match one");
        var creator = Connect(0, "Density");
        yield return Until(() => creator.HasVillage, "recycled arena did not accept a new creator");
        var answersBefore = Second.Answers;
        Second.Recruit(1);
        yield return Until(() => Second.Answers > answersBefore, "recycling another match removed command routing");
        Check(
            Second.LastCode == CommandResultCode.Success,
            $"sibling commands stopped working after arena reuse: {Second.Refusals.LastOrDefault()}");
    }
}
