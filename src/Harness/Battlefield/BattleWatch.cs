using System.Globalization;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine.Input;
using Harness.Match;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>
/// Plays a battle by a short script and photographs it. BATTLE has the steps, separated by semicolons. For the game: "wait|rest
/// SECONDS" in game time or real time, "look X,Z[,HEIGHT]" in cells, "send TRADE COUNT tower|camp NUMBER", "gold AMOUNT", "recall",
/// "loot", "hit TOWER DAMAGE", "auto SECONDS" to let a bot play, "speak LANGUAGE". For reports: "list" for all fighters, "profile",
/// "memory", "draws", "open SCENE" for how long a scene takes to open, "measure FRAMES [SCALE]" for what a frame costs, "without
/// plants|people|effects|clouds|shadows FRAMES" for what these cost of it, "impacts" for how long the first shell delays the game. For
/// pictures and sound: "shot NAME", "strip SECONDS NAME" for twelve pictures side by side, "record SECONDS NAME [auto]", "sync" for how
/// far apart a blow, an arrow and a falling tower are seen and heard. By simulated pointers alone: "tap X,Y" in pixels from the lower
/// left, "press BUTTON", "play mouse|thumb SECONDS", "lose mouse|thumb SECONDS". <see cref="BattleStage"/> has more.
/// </summary>
public sealed partial class BattleWatch : Component, IHarnessReportPort
{
    private const float Frame = 1 / 30f;

    private readonly BattleCosts costs = new(Tell);
    private PointerCommander? commander;
    private Routine? play;

    private static Commander Controller => Find.First<Commander>()!;

    /// <summary>Starts the script if BATTLE has one.</summary>
    public static void TryLaunch()
    {
        if (Switches.Battle.IsSet)
            Game.Lasting.Add("Battle watch").Add<BattleWatch>();
    }

    protected override void OnStart()
    {
        (Clock.FixedFrameSeconds, Input.IgnoresDevices) = (Frame, true);
        (Screen.VerticalSync, Screen.FrameRate) = (0, -1);
        Shader.Compiled += static form => Tell($"a shader was compiled in the middle of play: \"{form}\"");
        play = Run(Play(Switches.Battle.Text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)));
    }

    protected override void OnUpdate()
    {
        if (play?.Failure is not { } failure) return;
        Tell($"FAILED: {failure.Message}");
        Game.Quit(1);
    }

    void IHarnessReportPort.Write(MatchHarnessReport report) => Tell($"{report.Outcome}: {report.Reason}");

    private IEnumerator<Wait> Play(string[] steps)
    {
        foreach (var step in steps)
            yield return Wait.For(StepOf(step.Split(' ')) ?? throw new FormatException($"There is no step \"{step}\"."));
        if (Switches.Out.IsSet) costs.Save(FileOf("report.json"));
        Tell("run finished");
        Game.Quit();
    }

    private static (int Wide, int High) Size =>
        Switches.BattleSize.Text.Split('x') is [var wide, var high] ? (int.Parse(wide), int.Parse(high)) : (1280, 720);

    /// <summary>Returns the path of a file in the run's folder, or throws if the name leads elsewhere.</summary>
    private static string FileOf(string name) => Path.GetFileName(name) == name
        ? Path.Combine(Directory.CreateDirectory(Switches.Out.Text).FullName, name)
        : throw new FormatException($"\"{name}\" must be a file name without a folder.");

    /// <summary>Shrinks the picture while no step looks at it. It keeps its shape.</summary>
    private static void ShrinkPicture() => Screen.Resize(Size.Wide / 20, Size.High / 20);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void Tell(string what) => Log.Info($"[BattleWatch] {what}");

    private static string Status()
    {
        var (village, spawns) = (Controller.LocalVillage!, Controller.BattleWaves!);
        var towers = string.Join(' ', Find.All<Tower>().Select(static tower =>
            $"{tower.Level.CurrentLevel}:{tower.Inside.Builders}/{tower.Inside.Archers}/{tower.Inside.Swordsmen}"));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Clock.SceneNow:0} s, wave {spawns.CurrentWave}/{spawns.TotalWaves}, {spawns.LivingEnemyCount} foes, "
            + $"{village.OwnedWarriors.Count} warriors, {village.Purse!.CurrentResources} gold, "
            + $"village {village.Get<HealthComponent>()!.CurrentHealth:0}, towers {towers}");
    }
}
