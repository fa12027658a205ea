using System.Numerics;
using Battlefield.Battles;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.Armies;
using Content.InterfaceArt.Pieces;
using Content.Strongholds.Camps;
using Content.Strongholds.Towers;
using Content.Strongholds.Village;
using Engine.Canvas;
using Harness.Probes;
using Samples.Scenes;

namespace Harness.Gallery;

// Exhibits that follow the rules of a battle: shots, sizes and loot.
internal static partial class Exhibits
{
    private const int ShotsWanted = 2;

    private static Exhibit[] BattleExhibits =>
        [new("loot", Loot, default, 9) { IsLevel = true }, .. Platform.Current.IsDevelopment ? TestExhibits : []];

    /// <summary>Exhibits that log and photograph all that they do. They are for developers alone.</summary>
    private static Exhibit[] TestExhibits =>
    [
        new("artillery", Artillery, new(10, 0), 26) { IsLevel = true },
        new("cart", Cart, new(4, 0), 24) { IsLevel = true },
        new("sizes", Sizes, new(0, 2), 30) { IsLevel = true },
        new("grounds", static _ => new SceneObject("Comparison").Add<RoadSurfaceComparison>(), new(35, 33), 44) { IsComplete = true },
    ];

    /// <summary>Whether the program runs by itself, without a user who presses buttons.</summary>
    private static bool IsUnattended => Platform.Current.Arguments.Any(static word => word is "-judge" or "-picture");

    private static Village Field(Meadow meadow, Vector3 villagePosition)
    {
        var field = new SceneObject("Field");
        field.Add<BattleArena>().Crowd.Settle(new(new(-60), new(120), meadow.HeightAt));
        field.Add<ArmyView>().Ground = meadow.HeightAt;
        var villageObject = SceneObject.CreateInactive("Village");
        villageObject.Transform.Position = villagePosition;
        villageObject.Add<VillagePurse>();
        villageObject.Add<VillageBuffs>();
        villageObject.Add<Earnings>();
        villageObject.Add<VillageFigure>();
        var result = villageObject.Add<Village>();
        villageObject.SetActive(true);
        return result;
    }

    private static Tower AddTower(Meadow meadow, Vector3 position, int level, Village? owner, float degrees = 0)
    {
        SceneObject site = new("Tower site");
        site.Transform.Place(position, Rotations.About(Vector3.UnitY, degrees));
        var tower = FieldBuilder.Found(site, meadow.HeightAt, BattleTable.Of("Shatoy"));
        tower.Level.SetLevel(level);
        tower.Level.ApplyCurrentLevel();
        tower.SetOwnerVillage(owner);
        return tower;
    }

    /// <summary>Shows a tower for each siege engine, and a man to shoot at.</summary>
    private static void Artillery(Meadow meadow)
    {
        var village = Field(meadow, new(-40, 0, 0));
        var probe = new SceneObject("Probe").Add<ArtilleryAnimationProbe>();
        probe.Towers = [AddTower(meadow, new(0, 0, -20), 3, village, degrees: 180), AddTower(meadow, new(0, 0, 20), 4, village, degrees: 180)];
        probe.BeginsAtOnce = IsUnattended;
        probe.Run(RunAfter(.3f, () =>
        {
            // They shoot faster than in battle, so that two shots of each fit into the film.
            foreach (var tower in probe.Towers) tower.Get<ShotStats>()!.AttackPeriod = .7f;
        }));
        // If all went well, the probe ends the program before that.
        Judge.Await(60, static () => "the engines haven't shot");
    }

    /// <summary>Shows a cannon that rolls to a village, and the tower before it.</summary>
    private static void Cart(Meadow meadow)
    {
        var village = Field(meadow, new(26, 0, 0));
        var tower = AddTower(meadow, default, 2, village);
        var probe = new SceneObject("Probe").Add<EnemyArtilleryProbe>();
        (probe.Village, probe.Tower, probe.ShowsImpacts) = (village, tower, IsUnattended);
        if (IsUnattended) probe.Run(RunAfter(.2f, () => probe.Command("March")));
        Judge.Await(
            60, () => probe.Shots >= ShotsWanted && probe.HasHurt ? null
                : $"the cart shot {probe.Shots} times, the tower has {probe.TowerLeft:0} left");
    }

    /// <summary>Shows every tower, everything that villages and camps build, and all who go on foot, to compare their sizes.</summary>
    private static void Sizes(Meadow meadow)
    {
        // On bare ground no plant hides a fighter.
        meadow.Level(0, 0, 64);
        // The village stands far away from all that is photographed.
        var village = Field(meadow, new(-400, 0, 0));
        var probe = new SceneObject("Probe").Add<RelativeScaleRuntimeProbe>();
        probe.Tower = AddTower(meadow, new(0, 0, 30), 0, village);
        probe.Units = [.. BattleTemplates.Warriors.Select(static trade => trade.Template), .. BattleTemplates.Foes.Values];
        probe.Output = ProbeOutput.Folder("--scale-output=", Path.Combine("Logs", "RelativeScale"));
        probe.Row = (new(-56, 0, -20), new(16, 0, 0));
        SceneObject towers = new("Towers"), strongholds = new("Strongholds");
        for (var level = 0; level < TowerLook.Levels; level++) Put<TowerLook>(towers, level * 15 - 37.5f).Level = level;
        Put<CampLook>(strongholds, -28).Banner = Banner.Foes;
        Put<VillageLook>(strongholds, 0).Banner = Banner.First;
        Put<TowerLook>(strongholds, 28).Level = TowerLook.Levels - 1;
        probe.Views.AddRange([("towers", towers, new(0, 10, 0), 96), ("strongholds", strongholds, new(0, 10, 0), 84)]);

        static T Put<T>(SceneObject root, float x)
            where T : Component, new()
        {
            SceneObject exhibit = new(typeof(T).Name, root.Transform);
            exhibit.Transform.Position = new(x, 0, 0);
            return exhibit.Add<T>();
        }
    }

    /// <summary>Shows loot that falls around a stake, while the camera circles it.</summary>
    private static void Loot(Meadow meadow)
    {
        var stake = new SceneObject("Stake").Add<MeshRenderer>();
        (stake.Mesh, stake.Material) = (Content.Props.RoadsideProps.StrawMan().ToMesh("Straw man"), Content.Places.SharedMaterials.Timber);
        stake.Add<Rotation>().Speed = 30;
        var example = new SceneObject("Loot").Add<LootExample>();
        (example.Loot, example.SpawnRate) = (BattleTemplates.Loot, 2);
        example.SpawnPoints =
        [
            .. Enumerable.Range(0, 6).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
                var point = new SceneObject("Spawn point", example.Transform).Transform;
                point.LocalPosition = new Vector3(sin, 0, cos) * 3.4f;
                return point;
            }),
        ];
        example.Run(RunAfter(0, () =>
        {
            var page = UiFactory.Page("Loot", MathF.Min(Screen.Width, Screen.Height) / 1080f, 1);
            page.Label("Pictures a second", "", TextRole.Heading, 52, StoneBronzeUiTheme.Chalk).Box.At(36, 24, 260, 70).Add<FpsCounter>();
            page.Button("Drop", "Drop loot", PlateKind.Card, 34, example.ManualSpawnLootDrop).Get<Box>()!.At(36, 110, 300, 96);
            page.Button("Wave", "Next wave", PlateKind.Card, 34, example.AdvanceWave).Get<Box>()!.At(36, 222, 300, 96);
            var orbit = Camera.Main!.Add<CameraOrbit>();
            (orbit.Target, orbit.OrbitSpeed, orbit.Distance) = (stake.Transform, .2f, 10);
        }));
    }
}
