using System.Text.Json;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Harness.Replay;

namespace Harness.Tests.Replay;

public sealed class InboxTests
{
    [Fact]
    public void The_command_folder_is_created_again_after_it_was_deleted() => Serve(folder =>
    {
        Directory.Delete(Path.Combine(folder, "commands"), recursive: true);
        Step(() => Directory.Exists(Path.Combine(folder, "commands")));
        File.WriteAllText(Path.Combine(folder, "commands", "1.json"), """{"op": "capture"}""");
        Await(folder, "1");
    });

    /// <summary>The second command begins as soon as the first is answered, which is late in a frame.</summary>
    [Fact]
    public void The_wheel_also_turns_for_a_command_that_follows_another_at_once() => Serve(folder =>
    {
        File.WriteAllText(Path.Combine(folder, "commands", "2.json"), """{"op": "scroll", "value": 3}""");
        File.WriteAllText(Path.Combine(folder, "commands", "1.json"), """{"op": "capture"}""");
        Await(folder, "1");
        var turned = 0f;
        Step(() =>
        {
            turned += Input.Wheel;
            return File.Exists(AnswerTo(folder, "2"));
        });
        Assert.Equal(3, turned);
    });

    /// <summary>Otherwise the answer would name what lies elsewhere under the scripted mouse.</summary>
    [Fact]
    public void The_state_of_a_tall_screen_has_its_own_size_when_the_picture_is_larger()
    {
        var (width, height) = (Screen.Width, Screen.Height);
        Screen.Resize(360, 640);
        try
        {
            Serve(
                static folder =>
                {
                    using var state = JsonDocument.Parse(File.ReadAllText(AnswerTo(folder, "ready")));
                    Assert.Equal([360, 640, 720, 1280], new[] { "width", "height", "captureWidth", "captureHeight" }
                        .Select(name => state.RootElement.GetProperty(name).GetInt32()));
                },
                "--varrow-gameplay-capture-width=720");
        }
        finally
        {
            Screen.Resize(width, height);
        }
    }

    private static void Serve(Action<string> play, params string[] options)
    {
        var folder = Directory.CreateTempSubdirectory("orvane-replay").FullName;
        var (before, preferences) = (Platform.Current, Preferences.File);
        Platform.Current = new Machine(folder, options);
        GameplayReplayBootstrap.Install();
        try
        {
            // The replay gives a scene three seconds to settle. Most of them pass quickly here.
            Clock.FixedFrameSeconds = .1f;
            for (var frame = 0; frame < 25; frame++) Game.Step();
            // With a fixed frame time, the replay would wait for this test from then on.
            Clock.FixedFrameSeconds = 0;
            Await(folder, "ready");
            play(folder);
        }
        finally
        {
            Game.Lasting.First<GameplayReplayBootstrap>()!.Owner.Destroy();
            Game.Step();
            (Platform.Current, Preferences.File) = (before, preferences);
        }
    }

    private static string AnswerTo(string folder, string command) => Path.Combine(folder, $"{command}.state.json");

    private static void Await(string folder, string command)
    {
        Step(() => File.Exists(AnswerTo(folder, command)));
        Assert.True(File.Exists(AnswerTo(folder, command)), $"Nobody has answered \"{command}\".");
    }

    private static void Step(Func<bool> done)
    {
        for (var i = 0; i < 2000 && !done(); i++)
        {
            Game.Step();
            Thread.Sleep(5);
        }
    }

    private sealed class Machine(string folder, string[] options) : Platform
    {
        public override bool HasGraphics => false;

        public override IReadOnlyList<string> Arguments { get; } = ["game", GameplayReplayBootstrap.Argument + folder, .. options];
    }
}
