using Battlefield.Match;
using Battlefield.Match.Waves;

namespace Harness.Replay;

/// <summary>The hour of a battle, and when its camps send their next waves.</summary>
public static class NightPressureGameplayProbe
{
    /// <summary>Nothing where no battle goes on.</summary>
    public static MatchView? Read()
    {
        if (Find.First<MatchDayNightRuntime>() is not { } runtime) return null;
        var now = runtime.Hours.Read();
        return new()
        {
            Stage = $"{now.Stage}", Elapsed = now.ElapsedSeconds, Phase = now.NormalizedPhase, Running = runtime.Cycle.IsRunning,
            Camps =
            [
                .. Find.All<EnemySpawner>(includeInactive: true).Select(static camp => new CampView(
                    camp.Name, camp.CurrentWave, camp.CurrentWaveIntervalSeconds, camp.TimeUntilNextWave,
                    camp.IsActiveAndEnabled && camp.IsScheduleBegun, camp.IsAlarmed)),
            ],
        };
    }

    public sealed record MatchView
    {
        public string Stage { get; init; } = "";

        /// <summary>Seconds since the battle began.</summary>
        public double Elapsed { get; init; }

        /// <summary>How far the day has gone, from 0 to 1.</summary>
        public double Phase { get; init; }

        public bool Running { get; init; }

        public CampView[] Camps { get; init; } = [];
    }

    /// <param name="Interval">Seconds from the last wave to the next, of which so many remain.</param>
    public sealed record CampView(string Name, int Wave, double Interval, double Remaining, bool Active, bool Alarmed);
}
