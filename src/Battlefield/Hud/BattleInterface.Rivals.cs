using Battlefield.Match;

namespace Battlefield.Hud;

// Warnings for matches between villages.
public sealed partial class BattleInterface
{
    private bool hasToldOfFire;

    private void WatchForTheLastNight()
    {
        if (hasToldOfFire || match.OrNull() is not { AwaitsPlayers: true } arena
            || arena.DayNight.TimeOfDay.Read().ElapsedSeconds < SuddenDeath.StartSeconds) return;
        hasToldOfFire = true;
        hud.Tell("The last night: houses burn until one side is left", AimSeconds);
    }
}
