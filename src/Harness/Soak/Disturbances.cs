using Engine.Numerics;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>All that players of a soak run do at random.</summary>
internal static class Disturbances
{
    public static readonly Disturbance[] All =
    [
        new("pauses the run", static () => Find.First<RoguelikeGameController>() is { State: RunState.Playing }, PauseRun),
        .. BattleDisturbances.All,
        .. CampaignDisturbances.All,
        .. MatchDisturbances.All,
    ];

    private static IEnumerator<Wait> PauseRun(Dice dice)
    {
        var run = Find.First<RoguelikeGameController>()!;
        run.Pause();
        yield return Wait.RealSeconds(dice.Between(.1f, 3));
        if (run != null && run.State == RunState.Paused) run.Resume();
    }
}
