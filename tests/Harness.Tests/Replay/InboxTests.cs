using Engine;
using Harness.Replay;

namespace Harness.Tests.Replay;

public sealed class InboxTests
{
    [Fact]
    public void Commands_are_served_again_when_somebody_has_tidied_their_folder_away()
    {
        var folder = Directory.CreateTempSubdirectory("orvane-replay").FullName;
        var (before, preferences) = (Platform.Current, Preferences.File);
        Platform.Current = new Machine(folder);
        // In steps it would wait for this test.
        Clock.FixedFrame = 0;
        GameplayReplayBootstrap.Install();
        try
        {
            Until("ready");
            Directory.Delete(Path.Combine(folder, "commands"), recursive: true);
            Step(() => Directory.Exists(Path.Combine(folder, "commands")));
            File.WriteAllText(Path.Combine(folder, "commands", "1.json"), """{"op": "capture"}""");
            Until("1");
        }
        finally
        {
            Game.Lasting.First<GameplayReplayBootstrap>()!.Owner.Destroy();
            Game.Step();
            (Platform.Current, Preferences.File) = (before, preferences);
        }

        void Until(string answer)
        {
            var path = Path.Combine(folder, $"{answer}.state.json");
            Step(() => File.Exists(path));
            Assert.True(File.Exists(path), $"Nobody has answered \"{answer}\".");
        }

        static void Step(Func<bool> done)
        {
            for (var i = 0; i < 2000 && !done(); i++)
            {
                Game.Step();
                Thread.Sleep(5);
            }
        }
    }

    private sealed class Machine(string folder) : Platform
    {
        public override bool HasGraphics => false;

        public override IReadOnlyList<string> Arguments { get; } = ["game", GameplayReplayBootstrap.Argument + folder];
    }
}
