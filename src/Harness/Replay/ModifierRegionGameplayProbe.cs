using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Domain.Combat.ModifierRegions;
using SharedKernel.Teams;

namespace Harness.Replay;

/// <summary>Lists regions of ground that change those who walk over them, and brings about situations in which that can be seen.</summary>
public static class ModifierRegionGameplayProbe
{
    private const int Opponents = 3;

    /// <summary>Metres left to go below which a walker has arrived.</summary>
    private const float NearlyThere = .5f;

    public static RegionView[] Regions() =>
    [
        .. Find.All<ModifierRegionComponent>().Select(static region => new RegionView(
            region.Name, region.SourceTeam.ToString(), region.Transform.Position, (float)region.Definition.Radius,
            region.Get<TimedModifierRegionComponent>().OrNull()?.RemainingSeconds ?? -1, region.Get<ThicketFigure>().OrNull()?.Plants ?? 0)),
    ];

    public static UnitView[] Enemies() =>
    [
        .. Find.All<Enemy>().Where(static foe => !foe.IsDead)
            .Select(static foe => Observe(foe.Fighter, foe.Stats.MovementSpeed, foe.IsStationaryGuard, "camp")),
    ];

    public static UnitView[] Warriors() =>
    [
        .. Find.All<Warrior>().Where(static warrior => warrior.IsAlive)
            .Select(static one => Observe(one.Fighter, one.Stats.MovementSpeed, false, one.OwnerVillage.OrNull()?.Name ?? "")),
    ];

    /// <summary>Lets the nearest hostile village recruit, at the usual price.</summary>
    public static void SpawnOpponents()
    {
        var ownVillage = ReplaySurvey.LocalVillage;
        var opponent = Nearest(
            ownVillage, Find.All<Village>().Where(other => TeamHostilityPolicy.IsHostile(other.TeamId, ownVillage.TeamId)), "hostile village");
        if (!opponent.SpawnWarriors(WarriorType.Swordsman, ownVillage.Get<WarriorDestination>()!, Opponents))
            throw new InvalidOperationException("The opponent's production recruitment path did not spawn warriors.");
    }

    /// <summary>Wakes the nearest camp that still sleeps.</summary>
    public static void ProvokeCamp()
    {
        var ownVillage = ReplaySurvey.LocalVillage;
        var sleeping = Find.All<EnemyCamp>().Where(static camp => !camp.IsCaptured && !camp.Get<EnemySpawner>()!.IsScheduleBegun);
        var camp = Nearest(ownVillage, sleeping, "sleeping camp");
        // A camp keeps its first target. If that is this village already, the camp must forget it to be provoked.
        if (camp.AggroVillage != null) camp.ClearAggroVillage();
        camp.AssignAggroVillage(ownVillage, provoked: true);
        if (!camp.Get<EnemySpawner>()!.IsScheduleBegun)
            throw new InvalidOperationException("Provoking the camp did not begin its production wave schedule.");
    }

    /// <param name="category">"opponent" for warriors of other players; anything else for foes on the march.</param>
    public static void FocusEnemy(string category)
    {
        var (team, cameraPosition) = (ReplaySurvey.LocalVillage.TeamId, Camera.Main!.Transform.Position);
        IEnumerable<Fighter> candidates = category == "opponent"
            ? Find.All<Warrior>().Where(one => one.IsAlive && one.Fighter.Target.IsHostileTo(team)).Select(static one => one.Fighter)
            : Find.All<Enemy>().Where(static foe => !foe.IsDead && foe.Enabled && !foe.IsStationaryGuard).Select(static foe => foe.Fighter);
        var unit = candidates.Where(IsNavigating).MinBy(one => Vector3.DistanceSquared(one.Transform.Position, cameraPosition)).OrNull()
            ?? throw new InvalidOperationException("No live navigating enemy is available for the region checkpoint.");
        ReplaySurvey.Rig.FocusOn(unit.Transform.Position);
    }

    /// <summary>Returns the candidate nearest to an object, or throws if there is none.</summary>
    internal static T Nearest<T>(Component origin, IEnumerable<T> candidates, string kind)
        where T : Component =>
        candidates.MinBy(one => Vector3.DistanceSquared(one.Transform.Position, origin.Transform.Position)).OrNull()
        ?? throw new InvalidOperationException($"There is no {kind} here.");

    private static UnitView Observe(Fighter unit, float baseSpeed, bool stationary, string owner) => new(
        unit.Name, unit.Target.Team.ToString(), owner, unit.Target.RuntimeId.ToString(), unit.Transform.Position, baseSpeed,
        unit.Walker.IsOnGround ? unit.Walker.Speed : 0, ModifierRegionComponent.MultiplierFor(unit.Target, RegionStat.MovementSpeed),
        SceneSimulation.Time(unit), stationary, IsNavigating(unit));

    private static bool IsNavigating(Fighter unit) =>
        unit.Walker.IsOnGround && !unit.Walker.Stopped && unit.Walker.HasGoal && unit.Walker.Remaining > NearlyThere;

    /// <param name="Remaining">Seconds until the region disappears, or -1 for one that stays.</param>
    /// <param name="Foliage">Number of plants that show it.</param>
    public sealed record RegionView(string Name, string Team, Vector3 Position, float Radius, float Remaining, int Foliage);

    /// <param name="Owner">"camp", or the name of the village for which he fights.</param>
    public sealed record UnitView(
        string Name, string Team, string Owner, string Id, Vector3 Position, float BaseSpeed, float NavigationSpeed,
        float MovementMultiplier, double SimulationTime, bool Stationary, bool Navigating);
}
