using System.Diagnostics;

namespace Engine;

/// <summary>The loaded scenes and the frame that advances them.</summary>
public static class Game
{
    /// <summary>Bytes allocated since the last collection below which <see cref="CollectLoadingGarbage"/> isn't worth its pause.</summary>
    private const long LeastGarbage = 200 << 20;

    private static readonly Dictionary<string, Action<Scene>> Builders = [];
    private static readonly List<Scene> Loaded = [];
    private static readonly List<(EngineObject Thing, double Due)> Leaving = [];
    private static readonly List<Action> Posted = [];
    private static int mainThread = Environment.CurrentManagedThreadId;
    private static readonly List<Scene> Closing = [];
    private static string? nextScene;
    private static int? loadedInFrame;
    private static long allocatedBefore;
    private static Scene? sceneInMaking;

    /// <summary>Completed when the first picture of the active scene is on the screen.</summary>
    private static TaskCompletionSource shown = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Number of things that wait for that picture or are being made since then.</summary>
    private static int deferredWork;

    /// <summary>Raised when all objects of a scene have been created, before their first frame.</summary>
    public static event Action<Scene>? SceneLoaded;

    /// <summary>Raised once when the program is asked to end, while all scenes still exist.</summary>
    public static event Action? Quitting;

    public static Scene Scene { get; private set; } = Open("Empty");

    public static IReadOnlyList<Scene> Scenes => Loaded;

    /// <summary>The scene of objects that outlive a change of scene.</summary>
    public static Scene Lasting { get; } = Open("Lasting");

    /// <summary>The exit code given to <see cref="Quit"/>, after which the program ends with the frame; null until then.</summary>
    public static int? ExitCode { get; private set; }

    /// <summary>Whether the active scene's first picture has yet to be drawn, so that nothing has been seen of it.</summary>
    public static bool BeginsScene => Clock.Frame <= loadedInFrame + 1;

    /// <summary>
    /// Whether another scene replaces the active one at the end of this frame. The frame's picture stays on the screen until that scene is
    /// built.
    /// </summary>
    public static bool EndsScene => nextScene is not null;

    /// <summary>Whether the calling thread is the one that runs the frames.</summary>
    internal static bool IsMainThread => Environment.CurrentManagedThreadId == mainThread;

    internal static ComponentIndex Census { get; } = new();

    /// <summary>The scene that new objects are added to by default: the one being built, else the active one.</summary>
    internal static Scene Home => sceneInMaking ?? Scene;

    /// <summary>Registers how the scene of that name is built.</summary>
    public static void Register(string scene, Action<Scene> build) => Builders[scene] = build;

    public static bool HasScene(string scene) => Builders.ContainsKey(scene);

    /// <summary>Replaces the active scene at the end of this frame; its own name starts it afresh.</summary>
    public static void Load(string scene)
    {
        if (Builders.ContainsKey(scene)) nextScene = scene;
        else Log.Error($"There is no scene \"{scene}\".");
    }

    /// <summary>
    /// Opens a new copy of a scene beside the active one; null when no scene has that name. While it is being built, new objects are
    /// added to it.
    /// </summary>
    public static Scene? LoadBeside(string scene)
    {
        if (Builders.ContainsKey(scene)) return Build(Open(scene));
        Log.Error($"There is no scene \"{scene}\".");
        return null;
    }

    /// <summary>Closes a scene that was opened beside the active one, at the end of this frame.</summary>
    public static void Unload(Scene scene)
    {
        if (ReferenceEquals(scene, Scene) || ReferenceEquals(scene, Lasting))
            throw new ArgumentException($"\"{scene.Name}\" doesn't stand beside the active scene.", nameof(scene));
        if (scene.IsLoaded && !Closing.Contains(scene)) Closing.Add(scene);
    }

    /// <summary>Moves an object to <see cref="Lasting"/>, so that it survives a change of scene.</summary>
    public static void KeepAcrossScenes(SceneObject thing)
    {
        thing.Transform.SetParent(null);
        thing.Transform.Leave();
        thing.MoveTo(Lasting);
        thing.Transform.Enter(null);
    }

    public static void Quit(int exitCode = 0)
    {
        if (ExitCode is not null) return;
        ExitCode = exitCode;
        Quitting?.Invoke();
    }

    /// <summary>Runs an action on the main thread at the start of the next frame; may be called from any thread.</summary>
    public static void Post(Action action)
    {
        lock (Posted) Posted.Add(action);
    }

    /// <summary>
    /// Runs work on another thread once the first picture of the active scene, or of the one that is about to open, is on the screen. Until
    /// then all processors work for that picture. Without graphics the work begins at once.
    /// </summary>
    public static Task WhenShown(Action work)
    {
        if (!Platform.Current.HasGraphics) return Task.Run(work);
        Interlocked.Increment(ref deferredWork);
        return shown.Task.ContinueWith(_ =>
        {
            try
            {
                work();
            }
            finally
            {
                if (Interlocked.Decrement(ref deferredWork) == 0) Post(CollectLoadingGarbage);
            }
        }, TaskScheduler.Default);
    }

    /// <summary>Returns what other threads are making once it is there. While the main thread waits, the window answers the desktop.</summary>
    public static T Await<T>(Task<T> making)
    {
        const int answerMilliseconds = 250;
        while (Task.WaitAny([making], answerMilliseconds) < 0)
            if (IsMainThread) Stages.Answer?.Invoke();
        return making.GetAwaiter().GetResult();
    }

    /// <summary>Runs frames until asynchronous work has ended; for tests and tools without a loop of their own.</summary>
    /// <param name="seconds">Timeout, counted as 1,000 frames a second, so that a busy machine gets more time.</param>
    public static void StepUntil(Func<Task> work, float seconds = 60)
    {
        using var stay = FrameContext.Enter();
        var task = work();
        for (var frames = 0; !task.IsCompleted; frames++)
        {
            if (frames > 1000 * seconds) throw new TimeoutException($"It hadn't ended after {seconds} s.");
            Step();
            // The work continues on other threads, which need time as well.
            Thread.Sleep(1);
        }
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs one whole frame. Code after an <c>await</c> in it continues in a later frame.</summary>
    public static void Step()
    {
        using var stay = FrameContext.Enter();
        mainThread = Environment.CurrentManagedThreadId;
        var frameStart = Stopwatch.GetTimestamp();
        Clock.Advance();
        Input.Input.Advance();
        Run(Stages.Input);
        RunPosted();
        while (Clock.TakeFixedStep())
        {
            CallStarts();
            using (Profiler.Stage("fixed"))
                for (var i = 0; i < Loaded.Count; i++) Loaded[i].Calls.Fixed.Run();
            using (Profiler.Stage("physics")) Run(Stages.Physics);
        }
        CallStarts();
        var updateStart = Stopwatch.GetTimestamp();
        using (Profiler.Stage("update"))
            for (var i = 0; i < Loaded.Count; i++)
            {
                // Updates in earlier scenes may have added components to this one.
                Loaded[i].Calls.Start();
                Loaded[i].Calls.Update.Run();
            }
        using (Profiler.Stage("routines")) Routine.RunDue();
        Clock.UpdateMilliseconds = (float)Stopwatch.GetElapsedTime(updateStart).TotalMilliseconds;
        using (Profiler.Stage("animation")) Run(Stages.Animation);
        using (Profiler.Stage("late update"))
            for (var i = 0; i < Loaded.Count; i++) Loaded[i].Calls.Late.Run();
        using (Profiler.Stage("effects")) Run(Stages.Effects);
        var showStart = Stopwatch.GetTimestamp();
        using (Profiler.Stage("show")) Run(Stages.Show);
        var showTime = Stopwatch.GetElapsedTime(showStart);
        // By now the scene's first picture is on the screen, and nothing moves yet.
        if (Clock.Frame == loadedInFrame + 2)
        {
            CollectLoadingGarbage();
            shown.TrySetResult();
        }
        using (Profiler.Stage("layout")) Run(Stages.Layout);
        using (Profiler.Stage("sound")) Run(Stages.Sound);
        var drawStart = Stopwatch.GetTimestamp();
        using (Profiler.Stage("draw"))
            if (Graphics.Screen.IsDrawn) Run(Stages.Draw);
        Clock.DrawMilliseconds = (float)(Stopwatch.GetElapsedTime(drawStart) + showTime).TotalMilliseconds;
        Routine.RunEndOfFrame();
        DestroyDue();
        foreach (var scene in Closing) Close(scene);
        Closing.Clear();
        if (nextScene is { } name) Change(name);
        Clock.FrameMilliseconds = (float)Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds;
    }

    internal static void DestroyLater(EngineObject thing, float after) =>
        Leaving.Add((thing, after > 0 ? Clock.Now + after : double.NegativeInfinity));

    private static Scene Open(string name)
    {
        Scene scene = new(name) { IsLoaded = true };
        Loaded.Add(scene);
        return scene;
    }

    /// <summary>Lets one of the larger systems take its turn. What it calls may be a game's own code, such as the answer to a click.</summary>
    private static void Run(Action? stage)
    {
        if (stage is not null) Guard.Call(stage, static stage => stage());
    }

    private static void CallStarts()
    {
        for (var i = 0; i < Loaded.Count; i++) Loaded[i].Calls.Start();
    }

    private static void RunPosted()
    {
        Action[] due;
        lock (Posted)
        {
            if (Posted.Count == 0) return;
            due = [.. Posted];
            Posted.Clear();
        }
        foreach (var action in due) Guard.Call(action, static action => action());
    }

    private static void DestroyDue()
    {
        var kept = 0;
        for (var i = 0; i < Leaving.Count; i++)
        {
            var (thing, due) = Leaving[i];
            if (due > Clock.Now && !thing.IsDestroyed) Leaving[kept++] = (thing, due);
            else if (thing is SceneObject whole) whole.DestroyNow();
            else ((Component)thing).DestroyNow();
        }
        Leaving.RemoveRange(kept, Leaving.Count - kept);
    }

    private static void Change(string name)
    {
        nextScene = null;
        Close(Scene);
        Scene = Open(name);
        Clock.BeginScene();
        loadedInFrame = Clock.Frame;
        if (shown.Task.IsCompleted) shown = new(TaskCreationOptions.RunContinuationsAsynchronously);
        Build(Scene);
    }

    /// <summary>Returns the memory that was only needed for loading to the system. By itself, the collector would keep it.</summary>
    private static void CollectLoadingGarbage()
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (Stages.Draw is null || allocated - allocatedBefore < LeastGarbage) return;
        allocatedBefore = allocated;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    private static void Close(Scene scene)
    {
        scene.Clear();
        Loaded.Remove(scene);
    }

    private static Scene Build(Scene scene)
    {
        var before = sceneInMaking;
        sceneInMaking = scene;
        scene.Building = true;
        Guard.Call(scene, Builders[scene.Name]);
        scene.Building = false;
        scene.Activate();
        sceneInMaking = before;
        SceneLoaded?.Invoke(scene);
        return scene;
    }
}
