using Battlefield.Campaign.Story;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hearing;
using Battlefield.Hud;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Tables;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Armies;
using Content.Strongholds.Camps;
using Content.Strongholds.Towers;
using Content.Strongholds.Village;

namespace Battlefield.Casting;

/// <summary>
/// Puts a battle into its scene: land, village, towers, camps, and whoever runs the match. Objects are made in a fixed order,
/// for commands know them by their places in the scene.
/// </summary>
internal sealed class BattleBuilder(Scene scene, string map)
{
    /// <summary>Before the walls, where people go in and out.</summary>
    private static readonly Vector3 VillageGate = new(0, 0, -12), TowerDoor = new(0, 0, -5.4f), CampMouth = new(0, 0, -6);

    /// <summary>Of the player's village and of those that an arena has beside it.</summary>
    private static readonly CombatTeam[] Sides = [CombatTeam.Team1, CombatTeam.Team2, CombatTeam.Team3, CombatTeam.Team4];

    private readonly BattleTable table = BattleTable.Of(map);
    private readonly Battleground land = Battleground.Raise(scene, map);

    private Site Home => land.Villages[0];

    public void Build()
    {
        RaiseField();
        var village = BuildVillage(Home, Sides[0]);
        for (var rival = 1; rival < land.Villages.Count; rival++) BuildVillage(land.Villages[rival], Sides[rival]);
        foreach (var site in land.Towers) BuildTower(site);
        EnemyCamp[] camps = [.. table.Camps.Select(BuildCamp)];
        RunMatch(village, camps);
    }

    private void RaiseField()
    {
        var field = scene.Add("Field");
        field.Add<BattleArena>().Crowd.Settle(land.WalkGround);
        field.Add<Army>().Ground = land.HeightAt;
    }

    private Village BuildVillage(Site site, CombatTeam team)
    {
        var made = Stand("Village", site);
        TeamMembership.Ensure(made, team);
        made.Add<VillageFigure>();
        var village = made.Add<Village>();
        table.Village.SetUp(village);
        village.WarriorTypes = Troops.Warriors;
        village.ConfigureMetaStatSource(table.CreateMetaStatSource());
        made.Add<BuffSystem>();
        var home = made.Add<WarriorDestination>();
        home.UnitAcceptor = made.Add<RecallWarriorAcceptor>();
        home.SetEntrancePoint(Door(made, VillageGate));
        village.RecallDestination = home;
        made.Add<CombatObjectiveComponent>().SetApproachPoint(home.EntrancePoint);
        DestinationSelectionTarget.Ensure(home).SelectionTarget.EnsureSelectionHitTarget(new(0, 4, 2), 10, 22);
        return village;
    }

    /// <summary>Has a tower stand on a site: a ruin that can be raised, manned and besieged.</summary>
    public static Tower Found(SceneObject site, Func<float, float, float> ground, BattleTable table)
    {
        var place = site.Add<TowerInstantiator>();
        place.AuthoredEntrancePoint = Door(site, TowerDoor);
        place.ConfigureProgression(table.CreateTowerProgression());
        place.TowerPrefab = new("Tower", made =>
        {
            made.Add<TowerFigure>();
            made.Add<StrongholdMarks>().Ground = ground;
            made.Add<RangedAttackProfileComponent>().ProjectileTemplate = Troops.Arrows;
            made.Add<RangedCombatBehaviour>();
            made.Add<Tower>();
            made.Add<BuildersNoise>();
            DestinationSelectionTarget.Ensure(made.Get<WarriorDestination>()!).SelectionTarget
                .EnsureSelectionHitTarget(new(0, 6, 0), 5.5f, 14);
        });
        return place.Tower!;
    }

    private void BuildTower(Site site) => _ = Found(Stand("Tower site", site), land.HeightAt, table);

    private EnemyCamp BuildCamp(CampRow row)
    {
        var made = Stand($"Camp {row.Name}", land.Camps.Single(site => site.Cell == row.Cell));
        made.Add<CampFigure>();
        made.Add<StrongholdMarks>().Ground = land.HeightAt;
        made.Add<RangedAttackProfileComponent>().ProjectileTemplate = Troops.Arrows;
        made.Add<RangedCombatBehaviour>();
        var camp = made.Add<EnemyCamp>();
        row.SetUp(camp);
        var spawner = made.Get<EnemySpawner>()!;
        (spawner.Foes, spawner.Approach) = (Troops.Foes, village =>
            village.Transform.Position + Roads.Arrival(land.Map, row.Cell, SiteOf(village).Cell));
        camp.CampEntrancePoint = Door(made, CampMouth);
        made.Get<WarriorDestination>()!.SetEntrancePoint(camp.CampEntrancePoint);
        var rally = new SceneObject("Rally", made.Transform);
        rally.Transform.LocalPosition = CampMouth;
        camp.RecallDestination = rally.Add<WarriorDestination>();
        camp.RecallDestination.UnitAcceptor = rally.Add<RecallWarriorAcceptor>();
        DestinationSelectionTarget.Ensure(made.Get<WarriorDestination>()!).SelectionTarget
            .EnsureSelectionHitTarget(new(0, 3, 0), 6, 12);
        return camp;
    }

    private void RunMatch(Village village, EnemyCamp[] camps)
    {
        var match = scene.Add("Match");
        match.Add<LootManager>();
        match.Add<Aftermath>();
        var spawns = match.Add<SpawnController>();
        (spawns.Spawners, spawns.PointsPerWaveMultiplier) =
            ([.. camps.Select(static camp => camp.Get<EnemySpawner>()!)], table.PointsPerWaveMultiplier);

        var view = scene.Add("View").Add<CameraMove>();
        view.Ground = land;
        RenderSettings.Quality = BattleLens.Quality;
        var first = view.Add<FirstLook>();
        (first.Goal, first.LeavesRoom) =
            (land.Towers.DefaultIfEmpty(Home).MinBy(site => Vector3.Distance(site.At, Home.At)).At, table.HelpStartsExpanded);
        match.Add<SoundManager>().View = match.Add<GameFeelManager>().View = view;
        var controller = match.Add<TowerDefenseController>();
        controller.SpawnController = spawns;
        controller.View = view;
        (controller.ArtilleryEffect, controller.ThicketRegion) = (Abilities.Artillery, Abilities.Thicket);
        controller.BindVillage(village);
        var battle = match.Add<PvEMatchController>();
        battle.Configure(spawns, controller, camps);
        battle.AdvancesCampaign = table.AdvancesCampaign;
        var hud = scene.Add("HUD").Add<UIController>();
        (hud.Controller, hud.RecruitmentBatches, hud.HelpStartsExpanded) = (controller, table.RecruitmentBatches, table.HelpStartsExpanded);
        if (!CampaignNarrativeCatalog.Knows(map)) return;
        var narrator = hud.Add<CampaignNarrativePresenter>();
        (narrator.Controller, narrator.Camps) = (controller, camps);
        narrator.FlankCamp = table.Camps.Zip(camps).FirstOrDefault(static camp => camp.First.IsFlank).Second;
    }

    private Site SiteOf(Village village) => land.Villages.MinBy(site => Vector3.Distance(site.At, village.Transform.Position));

    private SceneObject Stand(string name, Site site)
    {
        var made = scene.Add(name);
        made.Transform.Place(site.At, Turns.About(Vector3.UnitY, site.Turn));
        return made;
    }

    /// <summary>Where people go in, known before the building stands.</summary>
    private static Transform Door(SceneObject building, Vector3 at)
    {
        var door = new SceneObject("Door", building.Transform);
        door.Transform.LocalPosition = at;
        return door.Transform;
    }
}
