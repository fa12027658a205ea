using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Match.DayNight;

namespace Battlefield.Match;

/// <summary>
/// Ends matches between villages within half an hour: in the fifth night fire breaks out in all villages, and takes house after house
/// until one side is left.
/// </summary>
[OnlyOne]
public sealed class SuddenDeath : Component, ISimulationBehaviour
{
    /// <summary>Seconds from the match's start to the last night.</summary>
    public const double StartSeconds = 4 * DayNightCycle.CycleSeconds + DayNightCycle.NightAtSeconds;

    /// <summary>Seconds from one burnt house to the next.</summary>
    private const double HouseSeconds = 3;

    private ArenaMatch match = null!;
    private double nextHouse = StartSeconds;

    private IEnumerable<Village> Standing => match.Villages.Where(static village => !village.IsDefeated);

    protected override void OnStart() => match = Get<ArenaMatch>()!;

    protected override void OnUpdate()
    {
        if (!match.IsRunning || match.DayNight.Cycle.Read().ElapsedSeconds < nextHouse) return;
        nextHouse += HouseSeconds;
        // Villages that nobody has attacked would fall together, so the one with the fewest towers burns first, then the poorest. If only
        // gold counted, a player would win who has done nothing but save it.
        foreach (var village in Standing.OrderBy(CountTowers).ThenBy(static village => village.Purse!.CurrentResources).ToArray())
            if (Standing.Any(other => other.Team != village.Team)) village.Get<DamageReceiverComponent>()!.ApplyDamage(new(1));
    }

    private int CountTowers(Village village) => match.Destinations.Count(
        place => place.Get<Tower>().OrNull() is { IsRuin: false } tower && tower.OwnerVillage == village);
}
