using System.Numerics;

namespace Engine.Tests;

public sealed class LifecycleTests
{
    public LifecycleTests()
    {
        Clock.FixedFrameSeconds = .02f;
        Clock.Scale = 1;
        CallRecorder.Lines.Clear();
    }

    [Fact]
    public void An_added_component_is_ready_inside_the_call_and_starts_with_the_next_frame()
    {
        SceneObject hero = new("hero");
        hero.Add<CallRecorder>();
        Assert.Equal(["hero create", "hero enable"], CallRecorder.Lines);
        Game.Step();
        hero.Destroy();
        Assert.True(hero != null);
        Game.Step();
        Assert.Equal(
            ["hero create", "hero enable", "hero start", "hero update", "hero late", "hero update", "hero late",
                "hero disable", "hero destroy"],
            CallRecorder.Lines);
        Assert.True(hero == null);
    }

    [Fact]
    public void A_template_is_complete_before_its_parts_wake_and_all_are_created_before_any_is_enabled()
    {
        Template pair = new("pair", made =>
        {
            made.Add<CallRecorder>();
            new SceneObject("child", made.Transform).Add<CallRecorder>();
            Assert.Empty(CallRecorder.Lines);
        });
        var made = pair.Spawn(new Vector3(1, 2, 3), Quaternion.Identity);
        Assert.Equal(["pair(Clone) create", "child create", "pair(Clone) enable", "child enable"], CallRecorder.Lines);
        made.DestroyNow();
    }

    [Fact]
    public async Task Work_for_later_begins_when_the_scene_has_been_seen()
    {
        Game.Register("Seen", static _ => { });
        Game.Load("Seen");
        Game.Step();
        var work = Game.WhenShown(static () => { });
        Game.Step();   // draws the first picture
        Assert.Equal(TaskStatus.WaitingForActivation, work.Status);
        Game.Step();   // shows it
        await work.WaitAsync(TimeSpan.FromSeconds(20));
    }

    [Fact]
    public void The_window_answers_while_the_main_thread_waits_for_others()
    {
        Game.Step();   // makes this thread the main one
        TaskCompletionSource<string> making = new();
        using Timer giveUp = new(_ => making.TrySetResult("never answered"), null, 20_000, Timeout.Infinite);
        Stages.Answer = () => making.TrySetResult("answered");
        try
        {
            Assert.Equal("answered", Game.Await(making.Task));
        }
        finally
        {
            Stages.Answer = null;
        }
    }

    [Fact]
    public void A_loaded_scene_stands_whole_before_its_components_wake_in_their_order()
    {
        Game.Register("Test", scene =>
        {
            scene.Add("late").Add<CallRecorder>();
            scene.Add("early").Add<EarlyCallRecorder>();
            Assert.DoesNotContain("early create", CallRecorder.Lines);
        });
        Game.Load("Test");
        Game.Step();
        Assert.Equal(["early create", "late create", "early enable", "late enable"], CallRecorder.Lines);
        Game.Register("Next", static _ => { });
        Game.Load("Next");
        Game.Step();
        Assert.Equal(["late disable", "late destroy"], CallRecorder.Lines[^2..]);
        Assert.Equal("Next", Game.Scene.Name);
    }

    [Fact]
    public void An_object_disabled_while_its_scene_is_created_isnt_created_itself()
    {
        Game.Register("Test", static scene =>
        {
            scene.Add("later").Add<CallRecorder>();
            scene.Add("censor").Add<Censor>();
        });
        var scene = Game.LoadBeside("Test")!;
        Assert.Empty(CallRecorder.Lines);
        scene.First<CallRecorder>(includeInactive: true)!.Owner.SetActive(true);
        Assert.Equal(["later create", "later enable"], CallRecorder.Lines);
        Game.Unload(scene);
        Game.Step();
    }

    [Fact]
    public void Scenes_stand_beside_each_other_and_go_alone()
    {
        Game.Register("Test", static _ => new SceneObject("twin").Add<CallRecorder>());
        var active = Game.Scene;
        var (one, other) = (Game.LoadBeside("Test")!, Game.LoadBeside("Test")!);
        Assert.Same(active, Game.Scene);
        Assert.NotEqual(one.First<CallRecorder>(), other.First<CallRecorder>());
        new SceneObject("guest").Destroy();
        Assert.Equal(1, one.Roots.Length);
        Game.Step();
        Game.Unload(one);
        Game.Step();
        Assert.False(one.IsLoaded);
        Assert.Same(other.First<CallRecorder>(), Assert.Single(Find.All<CallRecorder>()));
        Assert.Throws<ArgumentException>(() => Game.Unload(active));
        Assert.Null(Game.LoadBeside("Nowhere"));
        Game.Unload(other);
        Game.Step();
    }

    [Fact]
    public void An_object_added_by_another_scene_starts_before_its_first_update()
    {
        Game.Register("Test", static _ => { });
        SceneObject messenger = new("messenger");
        messenger.Add<Messenger>().Goal = Game.LoadBeside("Test")!;
        Game.Step();
        Assert.Equal(["guest create", "guest enable", "guest start", "guest update", "guest late"], CallRecorder.Lines);
        Game.Unload(messenger.Get<Messenger>()!.Goal);
        messenger.Destroy();
        Game.Step();
    }

    [Fact]
    public void An_object_added_in_an_update_starts_before_its_first_late_call()
    {
        SceneObject messenger = new("messenger");
        messenger.Add<Messenger>().Goal = Game.Scene;
        Game.Step();
        messenger.DestroyNow();
        Game.Step();
        Assert.Equal(["guest create", "guest enable", "guest start", "guest update", "guest late"], CallRecorder.Lines);
        Find.Named("guest")!.DestroyNow();
    }

    [Fact]
    public void An_error_in_one_component_ends_only_its_own_call()
    {
        SceneObject both = new("both");
        both.Add<Stumbling>();
        both.Add<CallRecorder>();
        Game.Step();
        Assert.Contains("both update", CallRecorder.Lines);
        both.DestroyNow();
    }

    [Fact]
    public void Switching_off_a_parent_silences_what_is_below_and_a_destroyed_key_leaves_its_map()
    {
        SceneObject parent = new("parent"), child = new("child", parent.Transform);
        var diary = child.Add<CallRecorder>();
        Dictionary<Component, int> map = new() { [diary] = 1 };
        parent.SetActive(false);
        Game.Step();
        Assert.Equal("child disable", CallRecorder.Lines[^1]);
        Assert.Empty(Find.All<CallRecorder>());
        Assert.Same(diary, Find.All<CallRecorder>(includeInactive: true)[0]);
        parent.DestroyNow();
        Assert.Null(diary.OrNull());
        Assert.True(map.Remove(diary));
    }

    [Fact]
    public void A_moved_parent_carries_its_children_and_a_new_parent_leaves_them_in_place()
    {
        SceneObject a = new("a"), b = new("b", a.Transform), c = new("c");
        a.Transform.Place(new(10, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2));
        b.Transform.LocalPosition = new(0, 0, 1);
        Assert.True(Vector3.Distance(new(11, 0, 0), b.Transform.Position) < 1e-5f);
        c.Transform.Position = new(5, 5, 5);
        b.Transform.SetParent(c.Transform);
        Assert.True(Vector3.Distance(new(11, 0, 0), b.Transform.Position) < 1e-5f);
        Assert.True(Vector3.Distance(Vector3.UnitX, b.Transform.Forward) < 1e-5f);
        a.DestroyNow();
        c.DestroyNow();
    }

    [Fact]
    public void A_frame_in_which_nothing_comes_or_goes_leaves_nothing_on_the_heap()
    {
        SceneObject root = new("root");
        for (var i = 0; i < 500; i++) new SceneObject("one", root.Transform).Add<Turning>();
        for (var i = 0; i < 5; i++) Game.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Game.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        root.DestroyNow();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Memory_that_only_loading_needed_is_returned_once_after_the_first_picture_and_never_by_a_server(bool draws)
    {
        Game.Register("Large", static _ => GC.AllocateUninitializedArray<byte>(300 << 20));
        Stages.Draw = draws ? static () => { } : null;
        Game.Load("Large");
        // While the scene is loaded, .NET may collect by itself.
        Game.Step();
        List<int> collectedIn = [];
        for (var frame = 1; frame < 5; frame++)
        {
            var before = GC.GetGCMemoryInfo(GCKind.FullBlocking).Index;
            Game.Step();
            if (GC.GetGCMemoryInfo(GCKind.FullBlocking).Index != before) collectedIn.Add(frame);
        }
        Stages.Draw = null;
        // The second frame draws the scene.
        Assert.Equal(draws ? [2] : [], collectedIn);
    }

    [Fact]
    public async Task Memory_that_work_after_the_first_picture_needed_is_returned_when_it_is_done()
    {
        Game.Register("Small", static _ => { });
        Stages.Draw = static () => { };
        Game.Load("Small");
        var work = Game.WhenShown(static () => GC.AllocateUninitializedArray<byte>(300 << 20));
        for (var frame = 0; frame < 3; frame++) Game.Step();
        await work.WaitAsync(TimeSpan.FromSeconds(20));
        var before = GC.GetGCMemoryInfo(GCKind.FullBlocking).Index;
        Game.Step();
        Stages.Draw = null;
        Assert.NotEqual(before, GC.GetGCMemoryInfo(GCKind.FullBlocking).Index);
    }

    [Fact]
    public void Awaiting_code_continues_in_a_later_frame_on_the_same_thread()
    {
        SceneObject clerk = new("clerk");
        var asking = clerk.Add<Asking>();
        for (var i = 0; i < 1000 && asking.Answers < 2; i++)
        {
            Game.Step();
            Thread.Sleep(1);
        }
        Assert.Equal((2, true), (asking.Answers, asking.KeptItsThread));
        Game.StepUntil(async () =>
        {
            var thread = Environment.CurrentManagedThreadId;
            await Task.Delay(5);
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
        });
        Assert.Throws<FormatException>(static () => Game.StepUntil(static async () =>
        {
            await Task.Yield();
            throw new FormatException();
        }));
        clerk.DestroyNow();
    }

    [Order(-5)]
    private sealed class Censor : Component
    {
        protected override void OnCreate() => Owner.Scene.First<CallRecorder>()!.Owner.SetActive(false);
    }

    private sealed class Messenger : Component
    {
        public Scene Goal { get; set; } = null!;

        protected override void OnUpdate() => Goal.Add("guest").Add<CallRecorder>();
    }

    private sealed class Asking : Component
    {
        public int Answers { get; private set; }

        public bool KeptItsThread { get; private set; } = true;

        protected override async void OnStart()
        {
            var thread = Environment.CurrentManagedThreadId;
            for (; Answers < 2; Answers++)
            {
                await Task.Delay(2);
                KeptItsThread &= thread == Environment.CurrentManagedThreadId;
            }
        }
    }

    private sealed class Stumbling : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("This stumble belongs to a test.");
    }

    private sealed class Turning : Component
    {
        protected override void OnUpdate() =>
            Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, Clock.Delta);
    }
}
