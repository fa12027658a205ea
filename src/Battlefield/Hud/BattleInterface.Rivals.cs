using Battlefield.Match;

namespace Battlefield.Hud;

// Warnings for matches between villages.
public sealed partial class BattleInterface
{
    /// <summary>Seconds of the match at which a warning comes, and its words.</summary>
    private static readonly (double At, string Words)[] NightWarnings =
    [
        (SuddenDeath.StartSeconds - 60, "At nightfall fire comes to every village"),
        (SuddenDeath.StartSeconds, "The last night: houses burn until one side is left"),
        // A player who was busy elsewhere still wonders why his houses burn.
        (SuddenDeath.StartSeconds + 45, "The last night: houses burn until one side is left"),
    ];

    private int nightWarningsGiven;

    private void WatchForTheLastNight()
    {
        if (nightWarningsGiven >= NightWarnings.Length || Commander.Get<SuddenDeath>() == null) return;
        if (Commander.Get<MatchDayNightRuntime>().OrNull() is not { } days
            || days.TimeOfDay.Read().ElapsedSeconds < NightWarnings[nightWarningsGiven].At) return;
        hud.Tell(NightWarnings[nightWarningsGiven++].Words, AimSeconds);
        Sound("waveSpawnSounds");
    }
}
