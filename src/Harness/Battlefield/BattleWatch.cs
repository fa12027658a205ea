using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Armies.Effects;
using Engine.Input;
using Harness.Capture;
using Harness.Match;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>
/// Plays a battle by a short script and photographs it. BATTLE has its steps, with semicolons between them: "wait|rest SECONDS",
/// "look X,Z[,HEIGHT]" in cells, "send TRADE COUNT tower|camp NUMBER", "gold AMOUNT", "recall", "loot", "hit TOWER DAMAGE",
/// "auto SECONDS", "record SECONDS NAME [auto]" for the sound, "sync" for how far apart a blow, an arrow and a falling tower are seen
/// and heard, "list", "profile", "memory", "draws", "open SCENE" for how long that takes,
/// "measure FRAMES [SCALE]" for what a picture costs, "without plants|people|effects|clouds|shadows FRAMES" for what these cost of it,
/// "impacts" for how long the first shell holds the game up, "speak LANGUAGE", "shot NAME", "strip SECONDS NAME" for twelve pictures side by
/// side; and by pointers alone: "tap X,Y" in pixels from the lower left, "press BUTTON", "play mouse|thumb SECONDS",
/// "lose mouse|thumb SECONDS". <see cref="BattleStage"/> has more.
/// </summary>
public sealed class BattleWatch : Component, IHarnessReportPort
{
    private const float Frame = 1 / 30f;

    private readonly BattleCosts costs = new(Tell);
    private PointerCommander? commander;
    private Routine? play;

    private static Commander Controller => Find.First<Commander>()!;

    /// <summary>Begins when somebody asked for it and a battle has opened.</summary>
    public static void TryLaunch()
    {
        if (Switches.Battle.IsSet)
            Game.Lasting.Add("Battle watch").Add<BattleWatch>();
    }

    protected override void OnStart()
    {
        Clock.FixedFrame = Frame;
        (Screen.VerticalSync, Screen.FrameRate) = (0, -1);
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
        {
            var words = step.Split(' ');
            switch (words[0])
            {
                case "wait":
                    Small();
                    // Behind a question and after the end, game time stands still.
                    yield return Clock.Scale > 0 ? Wait.Seconds(Number(words[1])) : Wait.RealSeconds(Number(words[1]));
                    break;
                case "rest":
                    // By the wall's clock, which also goes on behind the end of a battle.
                    yield return Wait.RealSeconds(Number(words[1]));
                    break;
                case "auto":
                    Small();
                    yield return Wait.For(Lead(Number(words[1])));
                    Tell(Status());
                    break;
                case "record":
                    Small();
                    using (SoundTake take = new())
                    {
                        if (words.Length > 3) Run(Lead(Number(words[1])));
                        for (var end = Clock.RealNow + Number(words[1]); Clock.RealNow < end; take.Listen(Clock.RealDelta)) yield return Wait.Frame;
                        take.Save(FileOf(words[2] + ".wav"));
                        Tell($"{words[2]}: {take.Measure()}; {take.Heard}; {Status()}");
                    }
                    break;
                case "sync":
                    Screen.Resize(Size.Wide, Size.High);
                    yield return Wait.For(HeardMoments.Shoot(Directory.CreateDirectory(Switches.Out.Text).FullName, Tell));
                    break;
                case "list":
                    foreach (var one in Find.All<Fighter>().Where(static one => one.IsAlive))
                        Tell($"{one.Name} at {one.Transform.Position / Battleground.CellSize}, {one.Health.CurrentHealth:0} health, "
                            + $"{one.Speed:0.0} m/s, attacking {one.IsAttacking}, cut off {one.Walker.IsCutOff}, on ground {one.Walker.IsOnGround}, "
                            + $"there {one.Walker.IsThere}, goal {one.Get<Warrior>()?.Destination.OrNull()?.Name}, "
                            + $"target {one.Get<WarriorAI>()?.CurrentTarget.OrNull()?.Name}");
                    break;
                case "profile":
                    (Profiler.TimesComponents, Profiler.TimesStages) = (true, true);
                    _ = Profiler.Take();
                    for (var i = 0; i < 60; i++) yield return Wait.Frame;
                    foreach (var (name, milliseconds) in Profiler.Take().OrderByDescending(static part => part.Milliseconds).Take(24))
                        Tell($"{milliseconds / 60:0.000} ms a frame: {name}");
                    (Profiler.TimesComponents, Profiler.TimesStages) = (false, false);
                    break;
                case "measure":
                    // At the full size, or at the share of it to which a battle goes down where pictures take too long.
                    Screen.Resize(Size.Wide, Size.High);
                    Find.First<MobileWorldResolution>()!.OverrideScale = words.Length > 2 ? Number(words[2]) : 1;
                    for (var i = 0; i < 8; i++) yield return Wait.Frame;
                    yield return Wait.For(costs.Measure(int.Parse(words[1])));
                    break;
                case "without" or "impacts":
                    Screen.Resize(Size.Wide, Size.High);
                    for (var i = 0; i < 8; i++) yield return Wait.Frame;
                    yield return Wait.For(words[0] == "without"
                        ? costs.Compare(words[1], int.Parse(words[2]))
                        : costs.Impacts(Controller.LocalVillage!.Transform.Position));
                    break;
                case "open":
                    // As if it had been chosen on the map: what was made ready meanwhile counts.
                    var (chosen, worked) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
                    Game.Load(words[1]);
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    Tell($"{words[1]} stood after {Stopwatch.GetElapsedTime(chosen).TotalSeconds:0.00} s, for which all cores together worked "
                        + $"{(Environment.CpuUsage.TotalTime - worked).TotalSeconds:0.00} s");
                    break;
                case "memory":
                    // What is still held once all that nobody needs is gone.
                    var held = GC.GetTotalMemory(forceFullCollection: true);
                    using (var program = Process.GetCurrentProcess())
                        Tell($"{held >> 20} MB held, {program.WorkingSet64 >> 20} MB in all, {Find.All<Component>().Length} components, {Status()}");
                    break;
                case "draws":
                    // What the marks over a battle cost is what is missing without them.
                    Screen.Resize(Size.Wide, Size.High);
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    var whole = PictureWork.LastFrame.Draws;
                    foreach (var mark in Find.All<Renderer>())
                        mark.Enabled &= !(mark is HealthBars or Stains
                            || mark.Material?.Name is "Range" or "Scorch" or "Chosen" or "Glimmer" or "Foundation status");
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    Tell($"{whole} draws, {whole - PictureWork.LastFrame.Draws} of them health bars, rings and marks; {Status()}");
                    break;
                case "tap":
                    Screen.Resize(Size.Wide, Size.High);
                    yield return Wait.Frame;
                    yield return Wait.Frame;
                    var spot = words[1].Split(',').Select(Number).ToArray();
                    yield return Wait.For(new Hand(hasMouse: false).Tap(new(spot[0], spot[1])));
                    break;
                case "play" or "lose":
                    Screen.Resize(Size.Wide, Size.High);
                    yield return Wait.Frame;
                    yield return Wait.Frame;
                    Input.IgnoresDevices = true;
                    commander = new(new(hasMouse: words[1] == "mouse"), Tell);
                    yield return Wait.For(commander.Play(Number(words[2]), idly: words[0] == "lose"));
                    Tell($"{Status()}, faults {commander.Faults.Values.Sum()}");
                    break;
                case "hit":
                    var tower = Find.All<Tower>()[int.Parse(words[1])];
                    if (tower.IsRuin) tower.Storeys.SetLevel(1);
                    tower.Storeys.ApplyCurrentLevel();
                    tower.TakeDamage(Number(words[2]));
                    break;
                case "loot":
                    new SceneObject("Loot").Add<LootDrop>().Open();
                    break;
                case "speak":
                    UiLocalization.Select(UiLanguages.WithCode(words[1]) ?? throw new FormatException($"Nobody speaks \"{words[1]}\"."));
                    break;
                case "press":
                    commander ??= new(new(hasMouse: false), Tell);
                    yield return Wait.For(commander.Press(string.Join(' ', words[1..])));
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
                    Controller.LocalVillage!.Purse!.AddResources(Number(words[1]));
                    break;
                case "recall":
                    Controller.RecallWarriors();
                    break;
                case "shot":
                    Screen.Resize(Size.Wide, Size.High);
                    for (var i = 0; i < 3; i++) yield return Wait.Frame;
                    Screenshot.SaveNext(FileOf(words[1] + ".jpg"));
                    for (var i = 0; i < 2; i++) yield return Wait.Frame;
                    Tell($"{words[1]}: {(Find.First<Commander>() is null ? Game.Scene.Name : Status())}");
                    break;
                case "strip":
                    Screen.Resize(Size.Wide / 2, Size.High / 2);
                    for (var i = 0; i < 2; i++) yield return Wait.Frame;
                    yield return Wait.For(MomentStrip.Shoot(FileOf(words[2] + ".jpg"), Number(words[1])));
                    Tell(words[2]);
                    break;
                default:
                    if (!BattleStage.TryPlay(words)) throw new FormatException($"No step \"{step}\" is known.");
                    break;
            }
        }
        if (Switches.Out.IsSet) costs.Save(FileOf("report.json"));
        Tell("run finished");
        Game.Quit();
    }

    private static (int Wide, int High) Size =>
        Switches.BattleSize.Text.Split('x') is [var wide, var high] ? (int.Parse(wide), int.Parse(high)) : (1280, 720);

    /// <summary>A file in the run's folder; whoever names one elsewhere is refused.</summary>
    private static string FileOf(string name) => Path.GetFileName(name) == name
        ? Path.Combine(Directory.CreateDirectory(Switches.Out.Text).FullName, name)
        : throw new FormatException($"\"{name}\" is no plain name.");

    /// <summary>Nobody looks: a small picture of the same shape is enough.</summary>
    private static void Small() => Screen.Resize(Size.Wide / 20, Size.High / 20);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void Tell(string what) => Log.Info($"[BattleWatch] {what}");

    private void Send(WarriorType type, int count, string where, int number)
    {
        Component place = where == "camp" ? Find.All<EnemyCamp>()[number] : Find.All<Tower>()[number];
        Controller.ClearSelection();
        Controller.SelectDestination(place.Get<WarriorDestination>());
        Controller.SpawnWarriors(type, count);
    }

    /// <summary>Leaves the battle to the commander for a while.</summary>
    private IEnumerator<Wait> Lead(float seconds)
    {
        using MatchHarnessGameplaySnapshotSource snapshots = new(Controller);
        MatchHarnessRunner runner = new(
            new() { MaxSimSeconds = seconds }, new MatchHarnessCommandAdapter(Controller, snapshots),
            new CommanderHarnessBot(0, new CommanderSurvey(Controller)), this);
        for (var began = Clock.Now; !runner.IsFinished;)
        {
            var tick = runner.TickAsync(snapshots.CaptureFrame(0, Clock.Now - began), snapshots.CaptureBotSnapshot).AsTask();
            do yield return Wait.Frame;
            while (!tick.IsCompleted);
            tick.GetAwaiter().GetResult();
        }
    }

    private string Status()
    {
        var (village, spawns) = (Controller.LocalVillage!, Controller.BattleWaves!);
        var towers = string.Join(' ', Find.All<Tower>().Select(static tower =>
            $"{tower.Storeys.CurrentLevel}:{tower.Inside.Builders}/{tower.Inside.Archers}/{tower.Inside.Swordsmen}"));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Clock.SceneNow:0} s, wave {spawns.CurrentWave}/{spawns.TotalWaves}, {spawns.LivingEnemyCount} foes, "
            + $"{village.OwnedWarriors.Count} warriors, {village.Purse!.CurrentResources} gold, "
            + $"village {village.Get<HealthComponent>()!.CurrentHealth:0}, towers {towers}");
    }
}
