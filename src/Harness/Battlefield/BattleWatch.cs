using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine.Input;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>
/// Plays a battle by a short script and photographs it. BATTLE has its steps, with semicolons between them: "wait SECONDS",
/// "look X,Z[,HEIGHT]" in cells, "send TRADE COUNT tower|camp NUMBER", "gold AMOUNT", "recall", "tap X,Y" in pixels from the lower left, "auto SECONDS", "list", "profile", "shot NAME", and those of <see cref="BattleStage"/>.
/// </summary>
public sealed class BattleWatch : Component
{
    private const float Frame = 1 / 30f;

    private static TowerDefenseController Controller => Find.First<TowerDefenseController>()!;

    /// <summary>Begins when somebody asked for it and a battle has opened.</summary>
    public static void TryLaunch()
    {
        if (HarnessVariable.Text("BATTLE").Length > 0)
            Game.Lasting.Add("Battle watch").Add<BattleWatch>();
    }

    protected override void OnStart()
    {
        Clock.FixedFrame = Frame;
        (Screen.VerticalSync, Screen.FrameRate) = (0, -1);
        Run(Play(HarnessVariable.Text("BATTLE").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)));
    }

    private IEnumerator<Wait> Play(string[] steps)
    {
        foreach (var step in steps)
        {
            var words = step.Split(' ');
            switch (words[0])
            {
                case "wait":
                    Small();
                    yield return Wait.Seconds(Number(words[1]));
                    break;
                case "auto":
                    Small();
                    for (var end = Clock.Now + Number(words[1]); Clock.Now < end && !Controller.SpawnController!.HasEnded;)
                    {
                        Raise();
                        yield return Wait.RealSeconds(.5f);
                    }
                    Tell(Status());
                    break;
                case "list":
                    foreach (var one in Controller.LocalVillage!.OwnedWarriors)
                        Tell($"{one.WarriorType} at {one.Transform.Position / 10}, {one.Fighter.Speed:0.0} m/s, attacking {one.IsAttacking}, "
                            + $"goal {one.Destination.OrNull()?.Name}, cut off {one.Fighter.Walker.IsCutOff}, on ground {one.Fighter.Walker.IsOnGround}, "
                            + $"there {one.Fighter.Walker.IsThere}, target {one.Get<WarriorAI>()!.CurrentTarget.OrNull()?.Name}");
                    break;
                case "profile":
                    (Profiler.TimesComponents, Profiler.TimesStages) = (true, true);
                    _ = Profiler.Take();
                    for (var i = 0; i < 60; i++) yield return Wait.Frame;
                    foreach (var (name, milliseconds) in Profiler.Take().OrderByDescending(static part => part.Milliseconds).Take(24))
                        Tell($"{milliseconds / 60:0.000} ms a frame: {name}");
                    (Profiler.TimesComponents, Profiler.TimesStages) = (false, false);
                    break;
                case "tap":
                    Screen.Resize(Size.Wide, Size.High);
                    yield return Wait.Frame;
                    yield return Wait.Frame;
                    var spot = words[1].Split(',').Select(Number).ToArray();
                    Input.Touch(1, new(spot[0], spot[1]), down: true);
                    yield return Wait.Frame;
                    yield return Wait.Frame;
                    Input.Touch(1, new(spot[0], spot[1]), down: false);
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    break;
                case "look":
                    var at = words[1].Split(',').Select(Number).ToArray();
                    Controller.View.FocusOn(new Vector3(at[0], 0, at[1]) * Battleground.CellSize);
                    if (at.Length > 2) Controller.View.ZoomBy(Controller.View.ZoomLevel - at[2]);
                    break;
                case "send":
                    Send(Enum.Parse<WarriorType>(words[1], ignoreCase: true), int.Parse(words[2]), words[3], int.Parse(words[4]));
                    break;
                case "gold":
                    Controller.LocalVillage!.ResourceManager!.AddResources(Number(words[1]));
                    break;
                case "recall":
                    Controller.RecallWarriors();
                    break;
                case "shot":
                    Screen.Resize(Size.Wide, Size.High);
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    Screenshot.SaveNext(Path.Combine(Directory.CreateDirectory(HarnessVariable.Text("OUT")).FullName, words[1] + ".jpg"));
                    for (var i = 0; i < 2; i++) yield return Wait.Frame;
                    Tell($"{words[1]}: {(Find.First<TowerDefenseController>() is null ? Game.Scene.Name : Status())}");
                    break;
                default:
                    if (!BattleStage.TryPlay(words)) throw new FormatException($"No step \"{step}\" is known.");
                    break;
            }
        }
        Tell("run finished");
        Game.Quit();
    }

    private static (int Wide, int High) Size =>
        HarnessVariable.Text("SIZE").Split('x') is [var wide, var high] ? (int.Parse(wide), int.Parse(high)) : (1280, 720);

    private static void Small() => Screen.Resize(96, 54);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void Tell(string what) => Log.Info($"[BattleWatch] {what}");

    private void Send(WarriorType type, int count, string where, int number)
    {
        Component place = where == "camp" ? Find.All<EnemyCamp>()[number] : Find.All<Tower>()[number];
        Controller.ClearSelection();
        Controller.SelectDestination(place.Get<WarriorDestination>());
        Controller.SpawnWarriors(type, count);
    }

    /// <summary>
    /// Sends whoever is missing most to the lowest tower, the nearest first; with all on their way, swordsmen follow to clear the
    /// road. What is left buys towers' blessings.
    /// </summary>
    private void Raise()
    {
        var village = Controller.LocalVillage!;
        // Who stands is manned before the next one rises, and two of the second level go before one of the third.
        var towers = Find.All<Tower>()
            .OrderBy(static tower => !tower.IsRuin && tower.ArchersCount < tower.MaxArchers ? -1 : tower.TowerLevelController.CurrentLevel / 2)
            .ThenBy(static tower => tower.Transform.SiblingIndex).ToArray();
        foreach (var tower in towers)
        {
            var place = tower.Get<WarriorDestination>()!;
            var (coming, needs) = (village.GetAssignedWarriors(place), tower.Get<WarriorOccupancy>()!);
            (WarriorType Type, float Missing)[] wishes =
            [
                (WarriorType.Swordsman, 1 - (tower.SwordsmenCount + coming.Swordsmen) / (float)needs.MaxSwordsmen),
                (WarriorType.Archer, 1 - (tower.ArchersCount + coming.Archers) / (float)needs.MaxArchers),
                // Builders earn, but it is the others who hold a tower that stands.
                (WarriorType.Builder, (tower.IsRuin ? 1 : .4f) * (1 - (tower.BuildersCount + coming.Builders) / (float)needs.MaxBuilders)),
            ];
            var wish = wishes.MaxBy(static wish => wish.Missing);
            if (wish.Missing <= 0 && coming.Swordsmen < 4) wish = wishes[0];
            else if (wish.Missing <= 0) continue;
            if (village.GetWarriorCost(wish.Type) > village.ResourceManager!.CurrentResources) return;
            Controller.ClearSelection();
            Controller.SelectDestination(place);
            Controller.SpawnWarriors(wish.Type, 1);
            break;
        }
        foreach (var tower in towers)
            if (!tower.IsRuin && tower.Health < .6f * tower.MaxHealth && village.GetAssignedWarriors(tower.Get<WarriorDestination>()).Builders < 3)
            {
                Controller.ClearSelection();
                Controller.SelectDestination(tower.Get<WarriorDestination>());
                Controller.SpawnWarriors(WarriorType.Builder, 1);
                break;
            }
        foreach (var buff in village.BuffSystem!.AvailableBuffs)
            if (buff.TowerDamageMultiplier > 1 && !village.BuffSystem.IsBuffActive(buff)
                && village.BuffSystem.GetCurrentCost(buff) * 4 < village.ResourceManager!.CurrentResources)
                Controller.ActivateBuff(buff);
    }

    private string Status()
    {
        var (village, spawns) = (Controller.LocalVillage!, Controller.SpawnController!);
        var towers = string.Join(' ', Find.All<Tower>().Select(static tower =>
            $"{tower.TowerLevelController.CurrentLevel}:{tower.BuildersCount}/{tower.ArchersCount}/{tower.SwordsmenCount}"));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Clock.SceneNow:0} s, wave {spawns.CurrentWave}/{spawns.TotalWaves}, {spawns.LivingEnemyCount} foes, "
            + $"{village.OwnedWarriors.Count} warriors, {village.ResourceManager!.CurrentResources} gold, "
            + $"village {village.Get<HealthComponent>()!.CurrentHealth:0}, towers {towers}");
    }
}
