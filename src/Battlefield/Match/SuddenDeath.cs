using Battlefield.Forces;
using Domain.Match.DayNight;

namespace Battlefield.Match;

/// <summary>
/// Keeps matches between villages from lasting for ever: in the second night fire breaks out in all villages, and takes house after
/// house until one side is left.
/// </summary>
[OnlyOne]
public sealed class SuddenDeath : Component, ISimulationBehaviour
{
    /// <summary>Seconds from the match's start to the last night.</summary>
    public const double StartSeconds = DayNightCycle.CycleSeconds + DayNightCycle.NightAtSeconds;

    /// <summary>Seconds from one burnt house to the next.</summary>
    private const double HouseSeconds = 3;

    private ArenaMatch match = null!;
    private double nextHouse;

    private IEnumerable<Village> Standing => match.Villages.Where(static village => !village.IsDefeated);

    protected override void OnStart() => match = Get<ArenaMatch>()!;

    protected override void OnUpdate()
    {
        var now = match.DayNight.Cycle.Read().ElapsedSeconds;
        if (!match.IsRunning || now < StartSeconds)
        {
            nextHouse = StartSeconds;
            return;
        }
        if (now < nextHouse) return;
        nextHouse += HouseSeconds;
        // If two villages would fall together, the richer one stays.
        foreach (var village in Standing.OrderBy(static village => village.Get<HealthComponent>()!.CurrentHealth)
            .ThenBy(static village => village.Purse!.CurrentResources).ToArray())
        {
            if (!Standing.Any(other => other.Team != village.Team)) continue;
            village.Get<DamageReceiverComponent>()!.ApplyDamage(new(1));
            if (village.IsDefeated) match.SetFate(match.PlaceOf(village), VillageFate.Burnt);
        }
    }
}
