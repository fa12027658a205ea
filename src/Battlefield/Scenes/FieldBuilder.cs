using Battlefield.Battles;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Content.Armies;

namespace Battlefield.Scenes;

/// <summary>
/// Puts all objects of a battle onto its land: the crowd, villages, towers and camps. They are always made in the same order, with or
/// without graphics, since commands refer to them by their places in the scene.
/// </summary>
internal sealed class FieldBuilder(Scene scene, BattleTable table, Battleground land)
{
    /// <summary>Positions of the entrances, outside the walls.</summary>
    private static readonly Vector3 VillageGate = new(0, 0, -12), TowerDoor = new(0, 0, -5.4f),
        CampMouth = new(0, 0, -Battleground.CampMouthDistance);

    /// <summary>All villages. The first one is the local player's, unless he is given another.</summary>
    public IReadOnlyList<Village> Villages { get; private set; } = [];

    public IReadOnlyList<EnemyCamp> Camps { get; private set; } = [];

    /// <param name="sideOf">Returns the side of a village from its number on the land.</param>
    public void Build(Func<int, CombatTeam> sideOf)
    {
        var field = scene.Add("Field");
        field.Add<BattleArena>().Crowd.Settle(land.WalkGround);
        field.Wear<ArmyView>(army =>
            (army.Ground, army.ShowsSides, army.Pace) = (land.HeightAt, land.Villages.Count > 1, () => SceneSimulation.PaceOf(army)));
        Villages = [.. land.Villages.Select((site, place) => BuildVillage(site, sideOf(place)))];
        foreach (var site in land.Towers) BuildRuin(site);
        Camps = [.. table.Camps.Select(BuildCamp)];
    }

    /// <summary>Adds a tower to a site. It begins as a ruin that can be built up, manned and besieged.</summary>
    public static Tower Found(SceneObject site, Func<float, float, float> ground, BattleTable table)
    {
        var place = site.Add<TowerSite>();
        place.AuthoredEntrancePoint = AddEntrance(site, TowerDoor);
        place.ConfigureProgression(table.CreateTowerProgression());
        place.TowerTemplate = new("Tower", made =>
        {
            made.Wear<TowerFigure>();
            made.Add<TowerArms>();
            made.Wear<StrongholdMarks>(marks => marks.Ground = ground);
            made.Add<ShotStats>().ProjectileTemplate = BattleTemplates.Arrows;
            made.Add<RangedCombatBehaviour>();
            made.Add<Tower>();
            made.Add<TowerResourceProducer>().BaseGoldPerSecond *= table.TowerYield;
            made.Wear<ConstructionSounds>();
            DestinationSelectionTarget.Ensure(made.Get<WarriorDestination>()!).SelectionTarget
                .EnsureSelectionHitTarget(new(0, 6, 0), radius: 5.5f, height: 14);
        });
        return place.Tower!;
    }

    /// <summary>
    /// Adds a ruin. In matches between villages each ruin belongs to the nearest one, since a single builder in it could otherwise shut
    /// all others out.
    /// </summary>
    private void BuildRuin(BuildingSite site)
    {
        var made = CreateObject("Tower site", site);
        Found(made, land.HeightAt, table);
        if (Villages.Count > 1)
            made.Get<TowerSite>()!.SetInitialOwnerVillage(Villages.MinBy(village => Vector3.Distance(village.Transform.Position, site.At))!);
    }

    private Village BuildVillage(BuildingSite site, CombatTeam team)
    {
        var made = CreateObject("Village", site);
        TeamMembership.Ensure(made, team);
        made.Wear<VillageFigure>();
        var village = made.Add<Village>();
        table.Village.SetUp(village);
        village.WarriorTypes = BattleTemplates.Warriors;
        village.ConfigureMetaStatSource(table.CreateMetaStatSource());
        made.Add<VillageBuffs>();
        var home = made.Add<WarriorDestination>();
        home.UnitAcceptor = made.Add<RecallWarriorAcceptor>();
        home.SetEntrancePoint(AddEntrance(made, VillageGate));
        village.RecallDestination = home;
        // In matches between villages houses can't be shot at: attackers must get in to burn them.
        if (land.Villages.Count == 1) made.Add<CombatObjectiveComponent>();
        made.Add<CombatTargetComponent>().SetApproachPoint(home.EntrancePoint);
        var target = DestinationSelectionTarget.Ensure(home).SelectionTarget;
        target.EnsureSelectionHitTarget(new(0, 4, 2), radius: 10, height: 22);
        // The village's tap area reaches above its roofs, so it gives way to the ruins behind it.
        target.ConfigurePriority(DestinationSelectionTarget.LowestPriority - 1);
        return village;
    }

    private EnemyCamp BuildCamp(CampRow row)
    {
        var made = CreateObject($"Camp {row.Name}", land.Camps.Single(site => site.Cell == row.Cell));
        made.Wear<CampFigure>();
        made.Wear<StrongholdMarks>(marks => marks.Ground = land.HeightAt);
        made.Add<ShotStats>().ProjectileTemplate = BattleTemplates.Arrows;
        made.Add<RangedCombatBehaviour>();
        var camp = made.Add<EnemyCamp>();
        row.SetUp(camp);
        var spawner = made.Get<EnemySpawner>()!;
        (spawner.Foes, spawner.Approach) = (BattleTemplates.Foes, village =>
            village.Transform.Position + VillageApproach.Arrival(land.Map, row.Cell, SiteOf(village).Cell));
        var mouth = AddEntrance(made, CampMouth);
        MoveOntoLand(mouth);
        camp.SetEntrancePoint(mouth);
        var rally = new SceneObject("Rally", made.Transform);
        rally.Transform.LocalPosition = mouth.LocalPosition;
        camp.RecallDestination = rally.Add<WarriorDestination>();
        camp.RecallDestination.UnitAcceptor = rally.Add<RecallWarriorAcceptor>();
        DestinationSelectionTarget.Ensure(made.Get<WarriorDestination>()!).SelectionTarget
            .EnsureSelectionHitTarget(new(0, 3, 0), radius: 6, height: 12);
        return camp;
    }

    /// <summary>
    /// Moves the entrance of a camp onto the land if it opens outwards at the edge, where people could neither enter nor leave.
    /// </summary>
    private void MoveOntoLand(Transform mouth)
    {
        // Metres within which the entrance is on the land already, and within which the land is searched for.
        const float near = 6, far = 20;
        var (at, ground) = (mouth.Position, land.WalkGround);
        if (!ground.TryNearest(new(at.X, at.Z), near, out _) && ground.TryNearest(new(at.X, at.Z), far, out var found))
            mouth.Position = new(found.X, at.Y, found.Y);
    }

    private BuildingSite SiteOf(Village village) => land.Villages.MinBy(site => Vector3.Distance(site.At, village.Transform.Position));

    private SceneObject CreateObject(string name, BuildingSite site)
    {
        var made = scene.Add(name);
        made.Transform.Place(site.At, Rotations.About(Vector3.UnitY, site.Turn));
        return made;
    }

    /// <summary>Adds the entrance of a building, which is needed before the building itself is made.</summary>
    private static Transform AddEntrance(SceneObject building, Vector3 at)
    {
        var door = new SceneObject("Door", building.Transform);
        door.Transform.LocalPosition = at;
        return door.Transform;
    }
}
