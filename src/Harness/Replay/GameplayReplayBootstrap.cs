using System.Diagnostics;
using System.Globalization;
using Application;

namespace Harness.Replay;

/// <summary>
/// Lets another program play: commands come as files into a folder, are carried out one after the other, and each is answered with a
/// picture and the state of the game. Without its option none of this exists.
/// </summary>
[Order(-31000)]
public sealed partial class GameplayReplayBootstrap : Component
{
    public const string Argument = "--varrow-gameplay-replay=";

    private const string NativeInput = "--varrow-gameplay-native-input", CaptureWidth = "--varrow-gameplay-capture-width=";
    private const int WidestCapture = 2160, IdleExitCode = 2;
    private const float WarmUp = 3, Pause = .1f, Heartbeat = 15, LongestIdle = 900;

    private readonly HashSet<string> completed = new(StringComparer.Ordinal);
    private readonly ReplaySnapshot health = new();
    private readonly ReplayHands hands = new();
    private string directory = "";
    private int minimumCaptureWidth;
    private ReplayPointerInput? pointer;
    private Routine service = null!;
    private long lastCommand;
    private double nextHeartbeat;

    private bool IsAbandoned => Stopwatch.GetElapsedTime(lastCommand).TotalSeconds > LongestIdle;

    private string Inbox => Path.Combine(directory, "commands");

    /// <summary>Must be called before the first scene, and before anything reads the preferences.</summary>
    public static void Install()
    {
        LaunchOptions told = new(Platform.Current.Arguments);
        if (!Platform.Current.IsDevelopment || told.ValueAfter(Argument) is not { } folder) return;
        var driver = Game.Lasting.Add("GameplayReplayBootstrap").Add<GameplayReplayBootstrap>();
        driver.directory = Path.GetFullPath(folder);
        Directory.CreateDirectory(driver.Inbox);
        // Experiments mustn't change the player's own data.
        Preferences.File = Path.Combine(driver.directory, "preferences.json");
        if (int.TryParse(told.ValueAfter(CaptureWidth), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var width))
            driver.minimumCaptureWidth = Math.Clamp(width, 0, WidestCapture);
        if (!told.Has(NativeInput)) driver.pointer = driver.Add<ReplayPointerInput>();
    }

    protected override void OnCreate() => Log.Written += ObserveLog;

    protected override void OnStart()
    {
        lastCommand = Stopwatch.GetTimestamp();
        service = Run(Serve());
    }

    protected override void OnUpdate()
    {
        // The game goes on while whoever writes the commands has another window in front.
        Screen.HasFocus = true;
        if (Clock.RealNow >= nextHeartbeat)
        {
            nextHeartbeat = Clock.RealNow + Heartbeat;
            Log.Info($"Gameplay replay active: {Game.Scene.Name}");
        }
        if (IsAbandoned || service.IsDone) Platform.Current.Quit(IdleExitCode);
    }

    protected override void OnDestroy() => Log.Written -= ObserveLog;

    private IEnumerator<Wait> Serve()
    {
        yield return Wait.RealSeconds(WarmUp);
        yield return Wait.For(Save("ready", ""));
        while (true)
        {
            foreach (var path in FindCommands())
            {
                // The answer before this ended late in its frame, when input for the next frame could no longer be planned.
                yield return Wait.Frame;
                completed.Add(path);
                lastCommand = Stopwatch.GetTimestamp();
                recruitments.Clear();
                ranges = null;
                var (command, error) = Begin(path);
                if (command is not null)
                {
                    yield return Wait.For(command);
                    error = command.Failure?.ToString() ?? "";
                }
                yield return Wait.Frame;
                yield return Wait.For(Save(Path.GetFileNameWithoutExtension(path), error));
            }
            // With a fixed frame time everything stands still until the next command, however long its writer thinks.
            if (Clock.FixedFrameSeconds > 0)
                while (!IsAbandoned && FindCommands().Length == 0) Thread.Sleep(5);
            else yield return Wait.RealSeconds(Pause);
        }
    }

    /// <summary>Returns the commands that wait, in order. If their folder was deleted, it is created anew.</summary>
    private string[] FindCommands()
    {
        try
        {
            return [.. Directory.GetFiles(Inbox, "*.json").Where(path => !completed.Contains(path)).Order(StringComparer.Ordinal)];
        }
        catch (DirectoryNotFoundException)
        {
            Log.Warning($"The folder for commands was gone: {Inbox}", this);
            Directory.CreateDirectory(Inbox);
            return [];
        }
    }

    private (Routine? Command, string Error) Begin(string path)
    {
        try
        {
            return (Run(Execute(ReplayCommandFile.Read(path))), "");
        }
        catch (Exception error)
        {
            return (null, error.ToString());
        }
    }

    /// <summary>
    /// Answers a command once its frame is finished. The state is read before the screen grows for the picture, so that its places are
    /// those that players and the scripted mouse see.
    /// </summary>
    private IEnumerator<Wait> Save(string id, string error)
    {
        yield return Wait.For(ReplayFrameCapture.Draw());
        var size = ReplayFrameCapture.Dimensions(minimumCaptureWidth);
        ReplaySnapshot state = new()
        {
            RuntimeErrorCount = health.RuntimeErrorCount, FirstRuntimeError = health.FirstRuntimeError, Error = error,
            CaptureWidth = size.Width, CaptureHeight = size.Height, RecruitmentTiming = recruitments.LastOrDefault(),
            RecruitmentTimings = [.. recruitments], RangeProjection = ranges,
        };
        ReplaySurvey.Fill(state, pointer.OrNull()?.Position);
        var (width, height) = (Screen.Width, Screen.Height);
        var isEnlarged = size != (width, height);
        if (isEnlarged)
        {
            Screen.Resize(size.Width, size.Height);
            yield return Wait.Frame;
            yield return Wait.For(ReplayFrameCapture.Draw());
        }
        try
        {
            ReplayFrameCapture.Capture(Path.Combine(directory, id + ".png"));
        }
        catch (Exception failure)
        {
            state.Error += $" Capture: {failure.Message}";
        }
        Directory.CreateDirectory(directory);
        File.WriteAllText(Path.Combine(directory, id + ".state.json"), Json.Write(state, pretty: true));
        Log.Info($"Gameplay replay checkpoint: {id}{(state.Error.Length > 0 ? $" ERROR {state.Error}" : "")}");
        if (isEnlarged) Screen.Resize(width, height);
    }

    /// <summary>Counts the errors of the game. A command's own failure stands in its answer, and is no fault of the game.</summary>
    private void ObserveLog(LogLine line)
    {
        if (line.Kind is not (LogKind.Error or LogKind.Exception) || ReferenceEquals(line.About, this)) return;
        if (health.RuntimeErrorCount++ == 0) health.FirstRuntimeError = line.Message;
    }
}
