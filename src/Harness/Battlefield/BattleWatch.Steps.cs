using System.Diagnostics;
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
using static Harness.Steps;

namespace Harness.Battlefield;

/// <content>The steps of the script.</content>
public sealed partial class BattleWatch
{
    private IEnumerator<Wait>? StepOf(string[] words) => words[0] switch
    {
        "wait" => WaitFor(Number(words[1])),
        "rest" => Rest(Wait.RealSeconds(Number(words[1]))),   // which also pass behind the end of a battle
        "look" => Do(() => Look(words[1].Split(',').Select(Number).ToArray())),
        "send" => Do(() => Send(Enum.Parse<WarriorType>(words[1], ignoreCase: true), int.Parse(words[2]), words[3], int.Parse(words[4]))),
        "gold" => Do(() => Controller.LocalVillage!.Purse!.AddResources(Number(words[1]))),
        "recall" => Do(Controller.RecallWarriors),
        "loot" => Do(static () => new SceneObject("Loot").Add<LootDrop>().Open()),
        "hit" => Do(() => Hit(Find.All<Tower>()[int.Parse(words[1])], Number(words[2]))),
        "auto" => LeadAlone(Number(words[1])),
        "record" => Record(Number(words[1]), words[2], leads: words.Length > 3),
        "sync" => Sync(),
        "list" => Do(LogFighters),
        "profile" => Profile(),
        "memory" => Do(LogMemory),
        "draws" => CountDraws(),
        "open" => Open(words[1]),
        "measure" => Measure(int.Parse(words[1]), words.Length > 2 ? Number(words[2]) : 1),
        "without" => AtFullSize(8, costs.Compare(words[1], int.Parse(words[2]))),
        "impacts" => AtFullSize(8, costs.Impacts(Controller.LocalVillage!.Transform.Position)),
        "speak" => Do(() => SetLanguage(words[1])),
        "shot" => Shoot(words[1]),
        "strip" => Strip(Number(words[1]), words[2]),
        "tap" => AtFullSize(2, Tap(words[1].Split(',').Select(Number).ToArray())),
        "press" => Press(string.Join(' ', words[1..])),
        "play" or "lose" => AtFullSize(2, Play(hasMouse: words[1] == "mouse", Number(words[2]), idly: words[0] == "lose")),
        _ => BattleStage.TryPlay(words) ? Do(static () => { }) : null,
    };

    /// <summary>Runs steps with a picture large enough to be looked at and tapped, after waiting some frames for it.</summary>
    private static IEnumerator<Wait> AtFullSize(int frames, IEnumerator<Wait> steps)
    {
        Screen.Resize(Size.Wide, Size.High);
        yield return Wait.Frames(frames);
        yield return Wait.For(steps);
    }

    private static IEnumerator<Wait> WaitFor(float seconds)
    {
        ShrinkPicture();
        // Game time stands still while a question is open and after the battle, so real time counts there.
        yield return Clock.Scale > 0 ? Wait.Seconds(seconds) : Wait.RealSeconds(seconds);
    }

    private static void Look(float[] view)
    {
        Controller.View.FocusOn(new Vector3(view[0], 0, view[1]) * Battleground.CellSize);
        if (view.Length > 2) Controller.View.ZoomBy(Controller.View.ZoomLevel - view[2]);
    }

    private static void Send(WarriorType type, int count, string kind, int number)
    {
        Component place = kind == "camp" ? Find.All<EnemyCamp>()[number] : Find.All<Tower>()[number];
        Controller.ClearSelection();
        Controller.SelectDestination(place.Get<WarriorDestination>());
        Controller.SpawnWarriors(type, count);
    }

    private static void Hit(Tower tower, float damage)
    {
        if (tower.IsRuin) tower.Level.SetLevel(1);
        tower.Level.ApplyCurrentLevel();
        tower.TakeDamage(damage);
    }

    private IEnumerator<Wait> LeadAlone(float seconds)
    {
        ShrinkPicture();
        yield return Wait.For(LetBotPlay(seconds));
        Tell(Status());
    }

    private IEnumerator<Wait> Record(float seconds, string name, bool leads)
    {
        ShrinkPicture();
        using SoundRecorder take = new();
        if (leads) Run(LetBotPlay(seconds));
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end; take.Record(Clock.RealDelta)) yield return Wait.Frame;
        take.Save(FileOf(name + ".wav"));
        Tell($"{name}: {take.Measure()}; {take.SoundCounts}; {Status()}");
    }

    private static IEnumerator<Wait> Sync()
    {
        Screen.Resize(Size.Wide, Size.High);
        yield return Wait.For(SoundSyncFilms.Shoot(Directory.CreateDirectory(Switches.Out.Text).FullName, Tell));
    }

    private static void LogFighters()
    {
        foreach (var fighter in Find.All<Fighter>().Where(static fighter => fighter.IsAlive))
            Tell($"{fighter.Name} at {(fighter.Transform.Position / Battleground.CellSize).Format(1)}, {fighter.Health.CurrentHealth:0} health, "
                + $"{fighter.Speed:0.0} m/s, attacking {fighter.IsAttacking}, cut off {fighter.Walker.IsCutOff}, "
                + $"on ground {fighter.Walker.IsOnGround}, there {fighter.Walker.HasArrived}, "
                + $"goal {fighter.Get<Warrior>()?.Destination.OrNull()?.Name}, target {fighter.Get<WarriorAI>()?.CurrentTarget.OrNull()?.Name}");
    }

    private static IEnumerator<Wait> Profile()
    {
        const int frames = 60, most = 24;
        (Profiler.TimesComponents, Profiler.TimesStages) = (true, true);
        _ = Profiler.Take();
        yield return Wait.Frames(frames);
        foreach (var (name, milliseconds) in Profiler.Take().OrderByDescending(static part => part.Milliseconds).Take(most))
            Tell($"{milliseconds / frames:0.000} ms a frame: {name}");
        (Profiler.TimesComponents, Profiler.TimesStages) = (false, false);
    }

    /// <summary>Reports how much memory is still in use after a full garbage collection.</summary>
    private static void LogMemory()
    {
        var heldBytes = GC.GetTotalMemory(forceFullCollection: true);
        using var process = Process.GetCurrentProcess();
        Tell($"{heldBytes >> 20} MB held, {process.WorkingSet64 >> 20} MB in all, {Find.All<Component>().Length} components, {Status()}");
    }

    /// <summary>Counts the draw calls of a battle, and how many of them disappear when its marks are hidden.</summary>
    private static IEnumerator<Wait> CountDraws()
    {
        Screen.Resize(Size.Wide, Size.High);
        yield return Wait.Frames(3);
        var allDraws = RenderStatistics.LastFrame.Draws;
        foreach (var mark in Find.All<Renderer>())
            mark.Enabled &= !(mark is HealthBars or Bloodstains
                || mark.Material?.Name is "Range" or "Scorch" or "Chosen" or "Glimmer" or "Foundation status");
        yield return Wait.Frames(3);
        Tell($"{allDraws} draws, {allDraws - RenderStatistics.LastFrame.Draws} of them health bars, rings and marks; {Status()}");
    }

    /// <summary>
    /// Opens a scene as if it had been chosen on the map, and reports how long that took. Work that was done ahead of time isn't
    /// counted.
    /// </summary>
    private static IEnumerator<Wait> Open(string scene)
    {
        var (startedAt, processorTimeBefore) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        Game.Load(scene);
        yield return Wait.Frames(3);
        Tell($"{scene} stood after {Stopwatch.GetElapsedTime(startedAt).TotalSeconds:0.00} s, for which all cores together worked "
            + $"{(Environment.CpuUsage.TotalTime - processorTimeBefore).TotalSeconds:0.00} s");
    }

    /// <param name="scale">
    /// Resolution at which the world is drawn, as a share of the full one. The game lowers it by itself where drawing takes too long.
    /// </param>
    private IEnumerator<Wait> Measure(int frames, float scale)
    {
        Screen.Resize(Size.Wide, Size.High);
        Find.First<MobileWorldResolution>()!.OverrideScale = scale;
        yield return Wait.Frames(8);
        yield return Wait.For(costs.Measure(frames));
    }

    private static void SetLanguage(string language) =>
        UiLocalization.Select(UiLanguages.WithCode(language) ?? throw new FormatException(
            $"There is no language \"{language}\". Choose from {string.Join(", ", UiLanguages.All.Select(static one => one.Code()))}."));

    private static IEnumerator<Wait> Shoot(string name)
    {
        Screen.Resize(Size.Wide, Size.High);
        yield return Wait.Frames(3);
        Screenshot.SaveNext(FileOf(name + ".jpg"));
        yield return Wait.Frames(2);
        Tell($"{name}: {(Find.First<Commander>() is null ? Game.Scene.Name : Status())}");
    }

    private static IEnumerator<Wait> Strip(float seconds, string name)
    {
        Screen.Resize(Size.Wide / 2, Size.High / 2);
        yield return Wait.Frames(2);
        yield return Wait.For(MomentStrip.Shoot(FileOf(name + ".jpg"), seconds));
        Tell(name);
    }

    private static IEnumerator<Wait> Tap(float[] at) => new SimulatedPointer(hasMouse: false).Tap(new(at[0], at[1]));

    private IEnumerator<Wait> Press(string button)
    {
        commander ??= new(new(hasMouse: false), Tell);
        return commander.Press(button);
    }

    private IEnumerator<Wait> Play(bool hasMouse, float seconds, bool idly)
    {
        commander = new(new(hasMouse), Tell);
        yield return Wait.For(commander.Play(seconds, idly));
        Tell($"{Status()}, faults {commander.Faults.Values.Sum()}");
    }

    /// <summary>Lets <see cref="CommanderHarnessBot"/> play the battle for a while.</summary>
    private IEnumerator<Wait> LetBotPlay(float seconds)
    {
        // Behind an open question and after the battle, its time would never pass.
        if (Clock.Scale == 0) yield break;
        using MatchHarnessGameplaySnapshotSource snapshots = new(Controller);
        MatchHarnessRunner runner = new(
            new() { MaxSimSeconds = seconds }, new MatchHarnessCommandAdapter(Controller, snapshots),
            new CommanderHarnessBot(0, new CommanderSurvey(Controller)), this);
        for (var startedAt = Clock.Now; !runner.IsFinished;)
        {
            var tick = runner.TickAsync(snapshots.CaptureFrame(0, Clock.Now - startedAt), snapshots.CaptureBotSnapshot).AsTask();
            do yield return Wait.Frame;
            while (!tick.IsCompleted);
            tick.GetAwaiter().GetResult();
        }
    }
}
