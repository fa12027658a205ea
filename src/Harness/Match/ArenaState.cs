using System.Globalization;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine.Networking;

namespace Harness.Match;

/// <summary>
/// Lists how everything stands in an arena, a line for each thing. While nothing moves, the lines are the same on every machine.
/// </summary>
internal static class ArenaState
{
    public static IEnumerable<string> Take(ArenaMatch match)
    {
        foreach (var village in match.Villages)
            yield return Line($"{village.SceneId} {village.Team} {HealthOf(village)} {village.Purse!.CurrentResources} gold");
        foreach (var tower in All<Tower>(match))
        {
            var garrison = $"{tower.Inside.Builders}/{tower.Inside.Archers}/{tower.Inside.Swordsmen}";
            yield return Line($"{PlaceOf(tower)} {tower.OwnerTeam} level {tower.Level.CurrentLevel} {garrison} {HealthOf(tower)}");
        }
        foreach (var camp in All<EnemyCamp>(match))
            yield return Line(
                $"{camp.SceneId} {camp.OwnerTeam} {(camp.IsCaptured ? "taken" : camp.IsAlarmed ? "alarmed" : "quiet")} {HealthOf(camp)}");
        foreach (var fighter in All<Fighter>(match).Where(static fighter => fighter.IsAlive).OrderBy(NumberOf))
        {
            var position = fighter.Transform.Position;
            var (number, side) = (NumberOf(fighter), fighter.Target.Membership.Value);
            yield return Line($"#{number} {fighter.Name} {side} ({position.X:0.0}, {position.Z:0.0}) {HealthOf(fighter)}");
        }
    }

    public static List<T> All<T>(ArenaMatch match)
        where T : class
    {
        List<T> all = [];
        match.Owner.Scene.Find(all);
        return all;
    }

    public static string Line(FormattableString words) => words.ToString(CultureInfo.InvariantCulture);

    private static string HealthOf(Component component) => Line($"{component.Get<HealthComponent>()!.CurrentHealth:0} health");

    private static string PlaceOf(Component stronghold) => $"{stronghold.Get<WarriorDestination>()!.SceneId}";

    private static uint NumberOf(Fighter fighter) => fighter.Get<NetworkIdentity>().OrNull()?.NetId ?? 0;
}
