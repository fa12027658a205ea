using System.Globalization;
using System.Numerics;
using Battlefield.Battles;
using Battlefield.Casting;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Content.Armies;
using Content.Skin.Pieces;
using Domain.Forces;
using Engine.Canvas;
using Harness.Battlefield;
using Samples.Scenes;

namespace Harness.Gallery;

// What goes by the rules of a battle: shots, sizes and loot.
internal static partial class Exhibits
{
    private const int ShotsWanted = 2;
    private const float Walks = 8, LeastWalked = 2;

    private static Exhibit[] OfABattle =>
    [
        new("artillery", Artillery, new(10, 0), 26) { IsLevel = true },
        new("cart", Cart, new(4, 0), 24) { IsLevel = true },
        new("sizes", Sizes, new(0, 2), 30) { IsLevel = true },
        new("loot", Loot, default, 9) { IsLevel = true },
    ];

    private static Village Field(Meadow meadow, Vector3 village)
    {
        var field = new SceneObject("Field");
        field.Add<BattleArena>().Crowd.Settle(new(new(-60), new(120), meadow.HeightAt));
        field.Add<Army>().Ground = meadow.HeightAt;
        var home = SceneObject.Asleep("Village");
        home.Transform.Position = village;
        home.Add<VillagePurse>();
        home.Add<VillageBuffs>();
        home.Add<Earnings>();
        home.Add<VillageFigure>();
        var made = home.Add<Village>();
        home.SetActive(true);
        return made;
    }

    private static Tower Stand(Meadow meadow, Vector3 at, int level, Village? owner)
    {
        SceneObject site = new("Tower site");
        site.Transform.Position = at;
        var tower = FieldBuilder.Found(site, meadow.HeightAt, BattleTable.Of("Shatoy"));
        tower.Storeys.SetLevel(level);
        tower.Storeys.ApplyCurrentLevel();
        tower.SetOwnerVillage(owner);
        return tower;
    }

    /// <summary>Both engines of a tower at a man who stands there.</summary>
    private static void Artillery(Meadow meadow)
    {
        var tower = Stand(meadow, default, 4, Field(meadow, new(-40, 0, 0)));
        ShotLog[] engines = [];
        tower.Run(Later(.5f, () =>
        {
            _ = Target.Stand("Target", new(22, 0, 0), CombatTeam.Enemy);
            engines = [.. tower.Owner.GetAllInChildren<DeckWeapon>().Select(static gun => new ShotLog(gun))];
        }));
        Judge.Await(
            40, () => engines.Length == 2 && engines.All(static engine => engine.Count >= ShotsWanted) ? null
                : $"the engines shot {string.Join(" and ", engines.Select(static engine => engine.Count))} times");
    }

    /// <summary>A cannon that rolls to a village, and the tower before it.</summary>
    private static void Cart(Meadow meadow)
    {
        var village = Field(meadow, new(-26, 0, 0));
        var tower = Stand(meadow, new(-4, 0, 0), 2, village);
        var cart = Troops.Foes[RaiderKind.Cannon].Spawn(new(26, 0, 0), Turns.Look(-Vector3.UnitX)).Get<Enemy>()!;
        ShotLog? shots = null;
        var whole = 0f;
        cart.Run(Later(.2f, () =>
        {
            whole = tower.Health;
            cart.SetAttributes(new(3000, 10, 200, 10, 2.5f, 3, 2, 0, 0));
            cart.SetTargetVillage(village);
            shots = new(cart);
        }));
        Judge.Await(
            60, () => shots?.Count >= ShotsWanted && tower.Health < whole ? null
                : $"the cart shot {shots?.Count} times, the tower has {tower.Health:0} of {whole:0}");
    }

    /// <summary>Every tower, and before them everybody on foot, who walk some metres.</summary>
    private static void Sizes(Meadow meadow)
    {
        var village = Field(meadow, new(0, 0, -52));
        Tower[] towers = [.. Enumerable.Range(0, 6).Select(level => Stand(meadow, new(-32.5f + level * 13, 0, 12), level, owner: null))];
        Template[] kinds = [.. Troops.Warriors.Select(static trade => trade.Template), .. Troops.Foes.Values];
        var units = kinds.Select((kind, i) => kind.Spawn(new(-14 + i * 4, 0, -13), Quaternion.Identity).Get<Fighter>()!).ToArray();
        village.Run(Later(.5f, () =>
        {
            foreach (var unit in units)
            {
                if (unit.Get<Enemy>() is { } foe) foe.Enabled = false;
                if (unit.Get<WarriorAI>() is { } mind) mind.Enabled = false;
                unit.TakeTheField();
                unit.Walker.Stopped = false;
                unit.Walker.SendTo(unit.Transform.Position + Vector3.UnitZ * Walks);
            }
        }));
        Judge.Await(12, () =>
        {
            var still = units.Where(static unit => unit.Transform.Position.Z < -13 + LeastWalked).Select(static unit => unit.Name);
            var unseen = towers.Where(static tower => Size(tower) == default).Select(NameOf);
            string[] faults = [.. still, .. unseen];
            if (faults.Length > 0) return $"not seen or not walking: {string.Join(", ", faults)}";
            foreach (var tower in towers) Tell($"{NameOf(tower)}: {Size(tower):0.0} m");
            foreach (var unit in units) Tell($"{unit.Name}: {2 * unit.Walker.Radius:0.0} m wide, {unit.Speed:0.0} m/s");
            return null;
        });

        static void Tell(FormattableString what) => Log.Info($"[Gallery] {what.ToString(CultureInfo.InvariantCulture)}");

        static string NameOf(Tower tower) => $"tower {tower.Storeys.CurrentLevel}";

        static Vector3 Size(Component thing)
        {
            Bounds whole = default;
            foreach (var part in thing.Owner.GetAllInChildren<MeshRenderer>())
                if (part.IsActiveAndEnabled) whole = whole.With(part.Bounds);
            return whole.Size;
        }
    }

    /// <summary>Loot that falls around a stake, seen from somebody who walks around it.</summary>
    private static void Loot(Meadow meadow)
    {
        var stake = new SceneObject("Stake").Add<MeshRenderer>();
        (stake.Mesh, stake.Material) = (Content.Props.Wayside.StrawMan().ToMesh("Straw man"), Content.Places.Surfaces.Timber);
        stake.Add<Rotation>().Speed = 30;
        var example = new SceneObject("Loot").Add<LootExample>();
        (example.Loot, example.SpawnRate) = (Troops.Loot, 2);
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
        example.Run(Later(0, () =>
        {
            var page = UiFactory.Page("Loot", MathF.Min(Screen.Width, Screen.Height) / 1080f, 1);
            page.Label("Pictures a second", "", TextRole.Heading, 52, StoneBronzeUiTheme.Chalk).Box.At(36, 24, 260, 70).Add<FpsCounter>();
            page.Button("Drop", "Drop loot", Surface.Card, 34, example.ManualSpawnLootDrop).Get<Box>()!.At(36, 110, 300, 96);
            page.Button("Wave", "Next wave", Surface.Card, 34, example.AdvanceWave).Get<Box>()!.At(36, 222, 300, 96);
            var orbit = Camera.Main!.Add<CameraOrbit>();
            (orbit.Target, orbit.OrbitSpeed, orbit.Distance) = (stake.Transform, .2f, 10);
        }));
    }
}
