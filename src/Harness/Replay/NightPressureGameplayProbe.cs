using Battlefield.Match;
using Battlefield.Match.Waves;

namespace Harness.Replay;

/// <summary>Reads the time of day in a battle, and when its camps send their next waves.</summary>
public static class NightPressureGameplayProbe
{
    /// <summary>Returns null where no battle goes on.</summary>
    public static MatchView? Read()
    {
        if (Find.First<MatchDayNightRuntime>() is not { } runtime) return null;
        var timeOfDay = runtime.TimeOfDay.Read();
        return new()
        {
            Stage = $"{timeOfDay.Stage}", Elapsed = timeOfDay.ElapsedSeconds, Phase = timeOfDay.NormalizedPhase, Running = runtime.Cycle.IsRunning,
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

        /// <summary>Share of the day that has passed.</summary>
        public double Phase { get; init; }

        public bool Running { get; init; }

        public CampView[] Camps { get; init; } = [];
    }

    /// <param name="Interval">Seconds from one wave to the next.</param>
    /// <param name="Remaining">Seconds until the next wave.</param>
    public sealed record CampView(string Name, int Wave, double Interval, double Remaining, bool Active, bool Alarmed);
}
