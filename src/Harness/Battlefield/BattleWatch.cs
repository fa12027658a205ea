using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Strongholds;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>
/// Plays a battle by a short script and photographs it. BATTLE has its steps, with semicolons between them: "wait SECONDS",
/// "look X,Z[,HEIGHT]" in cells, "send TRADE COUNT tower|camp NUMBER", "gold AMOUNT", "recall", "shot NAME".
/// </summary>
public sealed class BattleWatch : Component
{
    private const float Frame = 1 / 30f;

    private TowerDefenseController controller = null!;

    /// <summary>Begins when somebody asked for it and a battle has opened.</summary>
    public static void TryLaunch()
    {
        if (HarnessVariable.Text("BATTLE").Length > 0 && Find.First<TowerDefenseController>() is not null)
            Game.Lasting.Add("Battle watch").Add<BattleWatch>();
    }

    protected override void OnStart()
    {
        controller = Find.First<TowerDefenseController>()!;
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
                case "look":
                    var at = words[1].Split(',').Select(Number).ToArray();
                    controller.View.FocusOn(new Vector3(at[0], 0, at[1]) * Battleground.CellSize);
                    if (at.Length > 2) controller.View.ZoomBy(controller.View.ZoomLevel - at[2]);
                    break;
                case "send":
                    Send(Enum.Parse<WarriorType>(words[1], ignoreCase: true), int.Parse(words[2]), words[3], int.Parse(words[4]));
                    break;
                case "gold":
                    controller.LocalVillage!.ResourceManager!.AddResources(Number(words[1]));
                    break;
                case "recall":
                    controller.RecallWarriors();
                    break;
                case "shot":
                    var size = (HarnessVariable.Text("SIZE") is { Length: > 0 } given ? given : "1280x720").Split('x');
                    Screen.Resize(int.Parse(size[0]), int.Parse(size[1]));
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    Screenshot.SaveNext(Path.Combine(Directory.CreateDirectory(HarnessVariable.Text("OUT")).FullName, words[1] + ".jpg"));
                    for (var i = 0; i < 2; i++) yield return Wait.Frame;
                    Tell($"{words[1]}: {Status()}");
                    break;
                default:
                    throw new FormatException($"No step \"{step}\" is known.");
            }
        }
        Tell("run finished");
        Game.Quit();
    }

    private static void Small() => Screen.Resize(96, 54);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void Tell(string what) => Log.Info($"[BattleWatch] {what}");

    private void Send(WarriorType type, int count, string where, int number)
    {
        Component place = where == "camp" ? Find.All<EnemyCamp>()[number] : Find.All<Tower>()[number];
        controller.ClearSelection();
        controller.SelectDestination(place.Get<WarriorDestination>());
        controller.SpawnWarriors(type, count);
    }

    private string Status()
    {
        var (village, spawns) = (controller.LocalVillage!, controller.SpawnController!);
        var towers = string.Join(' ', Find.All<Tower>().Select(static tower =>
            $"{tower.TowerLevelController.CurrentLevel}:{tower.BuildersCount}/{tower.ArchersCount}/{tower.SwordsmenCount}"));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Clock.SceneNow:0} s, wave {spawns.CurrentWave}/{spawns.TotalWaves}, {spawns.LivingEnemyCount} foes, "
            + $"{village.OwnedWarriors.Count} warriors, {village.ResourceManager!.CurrentResources} gold, "
            + $"village {village.Get<HealthComponent>()!.CurrentHealth:0}, towers {towers}");
    }
}
